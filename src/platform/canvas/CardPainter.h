// Draws with the graphics card, through SDL.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "base/Math.h"
#include "platform/canvas/Painter.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Vertex;

namespace Engine {

class CardPainter : public Painter {
public:
    explicit CardPainter(SDL_Renderer* renderer);
    ~CardPainter() override;

    int Width() const override { return _width; }
    int Height() const override { return _height; }
    void Move(PixelWay way) override { _origin = _origin + way; }
    void Clear(const PixelRect& area) override;
    void SetClip(const PixelRect& area) override;
    void Draw(std::span<const PixelVertex> vertices, std::span<const uint32_t> corners, const Bitmap* bitmap) override;
    void BeginLayer(const PixelRect& area) override;
    void EndLayer(const PixelRect& area, std::span<const PixelVertex> vertices,
                  std::span<const uint32_t> corners) override;

    // Brings everything drawn so far to the window.
    void Show();

private:
    struct Texture {
        std::weak_ptr<const Bitmap> Source;
        SDL_Texture* Points;
    };
    SDL_Texture* MakeSheet();
    void DrawTriangles(std::span<const PixelVertex> vertices, std::span<const uint32_t> corners, Vector2 textureStart,
                       Vector2 textureSize, SDL_Texture* texture);
    SDL_Texture* TextureOf(const Bitmap& bitmap);
    void ForgetUnused();

    SDL_Renderer* _renderer;
    int _width = 0;
    int _height = 0;
    PixelWay _origin;
    std::vector<SDL_Texture*> _sheets;  // what is on the screen, kept from frame to frame, and layers that lie on it
    size_t _sheet = 0;                  // the one that is drawn on
    std::map<const Bitmap*, Texture> _textures;
    std::vector<SDL_Vertex> _vertices;
    std::vector<int> _corners;
};

}  // namespace Engine
