#include "platform/canvas/CardPainter.h"

#include <SDL_render.h>

#include "base/Math.h"
#include "platform/canvas/Bitmap.h"

namespace Engine {

namespace {

// For colours that are multiplied with their opacity already.
SDL_BlendMode OverWhatIsThere() {
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                      SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

SDL_Rect ToSdl(const PixelRect& area) {
    return {area.Left, area.Top, std::max(0, area.Right - area.Left), std::max(0, area.Bottom - area.Top)};
}

Uint8 ToByte(float value) { return Uint8(std::clamp(value + 0.5f, 0.0f, 255.0f)); }

}  // namespace

CardPainter::CardPainter(SDL_Renderer* renderer) : _renderer(renderer) {
    SDL_GetRendererOutputSize(renderer, &_width, &_height);
    _sheets.push_back(MakeSheet());
    SDL_SetRenderTarget(renderer, _sheets.front());
    SDL_SetRenderDrawBlendMode(renderer, OverWhatIsThere());
}

CardPainter::~CardPainter() {
    for (const auto& [bitmap, texture] : _textures) SDL_DestroyTexture(texture.Points);
    for (SDL_Texture* sheet : _sheets) SDL_DestroyTexture(sheet);
}

SDL_Texture* CardPainter::MakeSheet() {
    SDL_Texture* sheet =
        SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, _width, _height);
    if (!sheet) throw std::runtime_error(std::string("can't draw with this graphics card: ") + SDL_GetError());
    SDL_SetTextureBlendMode(sheet, OverWhatIsThere());
    return sheet;
}

void CardPainter::Clear(const PixelRect& area) {
    const SDL_Rect rect = ToSdl(Moved(area, _origin));
    SDL_RenderSetClipRect(_renderer, nullptr);
    SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 255);
    SDL_RenderFillRect(_renderer, &rect);
}

void CardPainter::SetClip(const PixelRect& area) {
    const SDL_Rect rect = ToSdl(Moved(area, _origin));
    SDL_RenderSetClipRect(_renderer, &rect);
}

void CardPainter::Draw(std::span<const PixelVertex> vertices, std::span<const uint32_t> corners, const Bitmap* bitmap) {
    if (bitmap)
        DrawTriangles(vertices, corners, {}, {float(bitmap->Width()), float(bitmap->Height())}, TextureOf(*bitmap));
    else
        DrawTriangles(vertices, corners, {}, {1, 1}, nullptr);
}

void CardPainter::BeginLayer(const PixelRect& area) {
    if (++_sheet == _sheets.size()) _sheets.push_back(MakeSheet());
    SDL_SetRenderTarget(_renderer, _sheets[_sheet]);
    const SDL_Rect rect = ToSdl(Moved(area, _origin));
    SDL_RenderSetClipRect(_renderer, nullptr);
    SDL_SetRenderDrawBlendMode(_renderer, SDL_BLENDMODE_NONE);
    SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 0);
    SDL_RenderFillRect(_renderer, &rect);
    SDL_SetRenderDrawBlendMode(_renderer, OverWhatIsThere());
}

void CardPainter::EndLayer(const PixelRect& area, std::span<const PixelVertex> vertices,
                           std::span<const uint32_t> corners) {
    SDL_Texture* finished = _sheets[_sheet--];
    SDL_SetRenderTarget(_renderer, _sheets[_sheet]);
    SetClip(area);
    DrawTriangles(vertices, corners, {float(-_origin.X), float(-_origin.Y)}, {float(_width), float(_height)}, finished);
}

void CardPainter::DrawTriangles(std::span<const PixelVertex> vertices, std::span<const uint32_t> corners,
                                Vector2 textureStart, Vector2 textureSize, SDL_Texture* texture) {
    _vertices.clear();
    for (const auto& vertex : vertices)
        _vertices.push_back({{vertex.X + float(_origin.X), vertex.Y + float(_origin.Y)},
                             {ToByte(vertex.R), ToByte(vertex.G), ToByte(vertex.B), ToByte(vertex.A)},
                             {Clamp01((vertex.U - textureStart.X) / textureSize.X),
                              Clamp01((vertex.V - textureStart.Y) / textureSize.Y)}});
    _corners.assign(corners.begin(), corners.end());
    SDL_RenderGeometry(_renderer, texture, _vertices.data(), int(_vertices.size()), _corners.data(),
                       int(_corners.size()));
}

void CardPainter::Show() {
    SDL_SetRenderTarget(_renderer, nullptr);
    SDL_RenderSetClipRect(_renderer, nullptr);
    SDL_RenderCopy(_renderer, _sheets.front(), nullptr, nullptr);
    SDL_RenderPresent(_renderer);
    SDL_SetRenderTarget(_renderer, _sheets.front());
    ForgetUnused();
}

SDL_Texture* CardPainter::TextureOf(const Bitmap& bitmap) {
    auto& texture = _textures[&bitmap];
    if (texture.Points && !texture.Source.expired()) return texture.Points;
    SDL_DestroyTexture(texture.Points);  // of an older bitmap that lay in the same place
    texture = {bitmap.weak_from_this(), SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                                          bitmap.Width(), bitmap.Height())};
    SDL_UpdateTexture(texture.Points, nullptr, bitmap.Pixels(), bitmap.Width() * 4);
    SDL_SetTextureBlendMode(texture.Points, OverWhatIsThere());
    SDL_SetTextureScaleMode(texture.Points, SDL_ScaleModeLinear);
    return texture.Points;
}

void CardPainter::ForgetUnused() {
    std::erase_if(_textures, [](const auto& entry) {
        const bool isUnused = entry.second.Source.expired();
        if (isUnused) SDL_DestroyTexture(entry.second.Points);
        return isUnused;
    });
}

}  // namespace Engine
