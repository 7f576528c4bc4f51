#include "platform/canvas/Drawings.h"

#include <SDL_image.h>

#include "base/Log.h"
#include "base/SideWork.h"
#include "base/Singletons.h"
#include "platform/canvas/Bitmap.h"

namespace Engine {

namespace {

constexpr int64_t MostPixels = 16'000'000;  // that are kept: eight whole screens

// The first element, up to its closing bracket.
std::string_view OpeningOf(std::string_view svg) {
    const auto start = std::min(svg.find("<svg"), svg.size());
    const auto end = svg.find('>', start);
    return end == std::string_view::npos ? std::string_view() : svg.substr(start, end - start);
}

// The whole attribute, with a blank in front: ` width="24"`; empty when there is none.
std::string_view Attribute(std::string_view opening, const std::string& name) {
    const auto start = opening.find(' ' + name + "=\"");
    if (start == std::string_view::npos) return {};
    const auto end = opening.find('"', start + name.size() + 3);
    return opening.substr(start, end == std::string_view::npos ? end : end + 1 - start);
}

int Length(std::string_view opening, const std::string& name) {
    const auto attribute = Attribute(opening, name);
    return attribute.empty() ? 0 : std::atoi(std::string(attribute.substr(name.size() + 3)).c_str());
}

}  // namespace

std::shared_ptr<const Drawing> Drawing::Read(std::string_view file) {
    const auto opening = OpeningOf(file.substr(0, 1000));
    const int width = Length(opening, "width");
    const int height = Length(opening, "height");
    if (width <= 0 || height <= 0) return nullptr;
    return std::make_shared<Drawing>(std::string(file), width, height);
}

std::shared_ptr<const Bitmap> Drawing::Draw(int width, int height, const std::string& name) const {
    const std::string_view before = OpeningOf(Svg);
    std::string opening(before);
    if (Attribute(opening, "viewBox").empty()) opening += fmt::format(" viewBox=\"0 0 {} {}\"", Width, Height);
    for (const char* attribute : {"width", "height", "preserveAspectRatio"}) {
        const std::string old(Attribute(opening, attribute));
        if (!old.empty()) opening.erase(opening.find(old), old.size());
    }
    opening += fmt::format(" width=\"{}\" height=\"{}\" preserveAspectRatio=\"none\"", width, height);
    const std::string resized = Svg.substr(0, size_t(before.data() - Svg.data())) + opening +
                                std::string(before.end(), std::string_view(Svg).end());

    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> source(
        SDL_RWFromConstMem(resized.data(), int(resized.size())), SDL_RWclose);
    const auto drawn = Bitmap::From(IMG_LoadSVG_RW(source.get()), name);
    if (drawn) return drawn;
    WriteLog(LogLevel::Error, "the drawing \"" + name + "\" can't be read");
    return std::make_shared<Bitmap>(1, 1, std::vector<uint32_t>{0}, name);
}

Drawings& Drawings::Instance() { return Singletons::Get<Drawings>(); }

std::shared_ptr<const Bitmap> Drawings::Find(const std::shared_ptr<const Drawing>& drawing, int width, int height,
                                             const std::string& name) {
    auto entry = std::ranges::find_if(_entries, [&](const Entry& known) {
        return known.Width == width && known.Height == height && known.Shows(drawing);
    });
    const auto draw = [=] { return drawing->Draw(width, height, name); };
    if (entry == _entries.end()) {
        _entries.push_front({drawing, width, height, _drawsBeside ? WorkBeside(draw) : TaskFromResult(draw())});
        ForgetOldest();
    } else {
        _entries.splice(_entries.begin(), _entries, entry);
        if (!_drawsBeside && !entry->Drawn.IsCompleted()) entry->Drawn = TaskFromResult(draw());
    }
    const auto& drawn = _entries.front().Drawn;
    return drawn.IsCompletedSuccessfully() ? drawn.Result() : nullptr;
}

std::shared_ptr<const Bitmap> Drawings::FindInAnySize(const std::shared_ptr<const Drawing>& drawing) const {
    const auto ready = std::ranges::find_if(
        _entries, [&](const Entry& known) { return known.Drawn.IsCompletedSuccessfully() && known.Shows(drawing); });
    return ready == _entries.end() ? nullptr : ready->Drawn.Result();
}

bool Drawings::Entry::Shows(const std::shared_ptr<const Drawing>& drawing) const {
    return What == drawing || What->Svg == drawing->Svg;
}

void Drawings::ForgetOldest() {
    int64_t pixels = 0;
    std::erase_if(_entries, [&](const Entry& entry) {
        pixels += int64_t(entry.Width) * entry.Height;
        return pixels > MostPixels && &entry != &_entries.front();
    });
}

}  // namespace Engine
