// Draws SVG files at the sizes at which they are shown, and keeps what was shown lately. In a window this happens
// beside the game: a drawing appears as soon as it is ready, and until then what it replaces stays, or another size of
// it stands in.
#pragma once

#include <list>
#include <memory>
#include <string>

#include "base/Task.h"

namespace Engine {

class Bitmap;

// A file of assets/pictures or themes, not yet drawn in any size.
struct Drawing {
    std::string Svg;
    int Width;  // its natural size
    int Height;

    static std::shared_ptr<const Drawing> Read(std::string_view file);  // null when it is none

    // It fills the whole size, whatever its proportions are.
    std::shared_ptr<const Bitmap> Draw(int width, int height, const std::string& name) const;
};

class Drawings {
public:
    static Drawings& Instance();

    // Drawn once for all who ask; null as long as it isn't ready.
    std::shared_ptr<const Bitmap> Find(const std::shared_ptr<const Drawing>& drawing, int width, int height,
                                       const std::string& name);

    // In the size that it was shown in last; null when it wasn't.
    std::shared_ptr<const Bitmap> FindInAnySize(const std::shared_ptr<const Drawing>& drawing) const;

    void SetDrawsBeside(bool drawsBeside) { _drawsBeside = drawsBeside; }

    // As long as it exists, everything is drawn at once: for a picture that is taken only this time.
    struct AtOnce {
        AtOnce() : DrewBeside(std::exchange(Instance()._drawsBeside, false)) {}
        ~AtOnce() { Instance()._drawsBeside = DrewBeside; }
        bool DrewBeside;
    };

private:
    struct Entry {
        std::shared_ptr<const Drawing> What;
        int Width;
        int Height;
        Task<std::shared_ptr<const Bitmap>> Drawn;

        bool Shows(const std::shared_ptr<const Drawing>& drawing) const;
    };

    void ForgetOldest();

    std::list<Entry> _entries;  // the one asked for last comes first
    bool _drawsBeside = false;
};

}  // namespace Engine
