/*
 * Turns the JSON texts of a style into typed property values. Style::Find goes through the
 * resource cache to ReadStyle, which merges the texts of the style, its target and its group's
 * table, replaces the words in them and hands each text to the reader for its kind. Plain values
 * are parsed at once, while pictures wait until somebody asks for them and share the table of
 * words until then.
 */
#include "app/themes/Style.h"

#include <fmt/args.h>

#include "base/EnumName.h"
#include "base/Guard.h"
#include "base/Json.h"
#include "platform/canvas/Bitmap.h"
#include "platform/scene/Resources.h"

namespace Tavrinomek::Core {
namespace {

using Texts = std::map<std::string, std::string>;

Texts ReadTexts(const std::string& file) {
    return FromJson<Texts>(Resources::Instance().Read(ResourceKind::Theme, file));
}

// What the words of a style stand for.
class Words {
public:
    // The store copies words and texts, so it doesn't depend on the map afterwards.
    explicit Words(const Texts& texts) {
        for (const auto& [word, text] : texts) _texts.push_back(fmt::arg(word.c_str(), text));
    }

    // A word may stand for others. Throws when there is no such word.
    std::string PutInto(const std::string& text) const { return fmt::vformat(fmt::vformat(text, _texts), _texts); }

private:
    // PutInto formats twice against this store: if "onBar" is "{light}" and "light" is "#FFF3D6",
    // "{onBar}" becomes "{light}" and then "#FFF3D6". A third level would stay in braces, and a
    // literal brace has to be written four times to survive both passes.
    fmt::dynamic_format_arg_store<fmt::format_context> _texts;
};

// "Felt" is assets/themes/Artwork/Felt.svg, drawn in the words of the style. What follows the name, as in
// "Pip #FF0000", is the {ink} of the artwork.
Picture DrawArtwork(const std::string& text, Texts words) {
    const auto blank = std::min(text.find(' '), text.size());
    const std::string name = text.substr(0, blank);
    // Without a blank the ink is empty, and it replaces a word "ink" of the style in either case.
    // That is why the words come in as a copy.
    words["ink"] = text.substr(std::min(blank + 1, text.size()));
    Picture picture;
    Guarded("the artwork " + name, [&] {
        const auto drawing = Resources::Instance().Read(ResourceKind::Theme, "Artwork/" + name);
        picture = Picture(Bitmap::Decode(Words(words).PutInto(drawing), name));
        if (picture.IsNone()) throw ResourceError("it can't be drawn");
    });
    return picture;
}

using Value = std::shared_future<EnvironmentValue>;

// Runs when the value is first asked for.
template <class Make>
Value Later(Make make) {
    // Runs in the thread that calls get() first. All copies share the result, or the exception,
    // which each get() throws again.
    return std::async(std::launch::deferred, [make] { return EnvironmentValue(make()); }).share();
}

template <class T>
Value ReadValue(const std::string& text, const std::shared_ptr<const Texts>&) {
    // Parsed outside the deferred call, so that a malformed text fails while the style is read and
    // not when a widget asks.
    return Later([value = ParseField<T>(text)] { return value; });
}

template <>
Value ReadValue<Picture>(const std::string& text, const std::shared_ptr<const Texts>& words) {
    // Captures the text and the shared pointer by value, for the drawing may happen long after
    // ReadStyle has returned.
    return Later([=] { return DrawArtwork(text, *words); });
}

template <>
Value ReadValue<std::vector<Picture>>(const std::string& text, const std::shared_ptr<const Texts>& words) {
    return Later([=] {
        std::vector<Picture> pictures;
        // Each item is an artwork text of its own and may bring its own ink.
        for (const auto item : Detail::SplitList(text)) pictures.push_back(DrawArtwork(std::string(item), *words));
        return pictures;
    });
}

// The kinds of EnvironmentProperties.inc.
using Number = float;
using Color = Color;
using Gradient = Gradient;
using Picture = Picture;
using Pictures = std::vector<Picture>;
using AudioClips = std::vector<AudioClip>;

// The kind in the list selects the reader by the aliases above, so a new kind needs an alias here
// and a place in EnvironmentValue.
constexpr struct {
    const char* Name;
    EnvironmentPropertyId Id;
    Value (*Read)(const std::string& text, const std::shared_ptr<const Texts>& words);
} Properties[] = {
#define ENVIRONMENT_PROPERTY(Kind, Name, Number) {#Name, EnvironmentPropertyId::Name, ReadValue<Kind>},
#include "app/themes/EnvironmentProperties.inc"
#undef ENVIRONMENT_PROPERTY
};

// What a style says itself, then what the one says that it names as its target, then the table of its group.
Texts ReadStyleTexts(StyleGroupId groupId, const std::string& file) {
    Texts texts = ReadTexts(file);
    // merge() keeps keys that are there already, so whoever is merged first wins. A target named
    // by the target isn't followed.
    if (const auto target = texts.find("Target"); target != texts.end()) texts.merge(ReadTexts(target->second));
    const std::string table = EnumName(groupId);
    if (Resources::Instance().Has(ResourceKind::Theme, table)) texts.merge(ReadTexts(table));
    return texts;
}

std::shared_ptr<const Style> ReadStyle(StyleGroupId groupId, const std::string& file) {
    const auto texts = std::make_shared<const Texts>(ReadStyleTexts(groupId, file));
    const Words words(*texts);
    auto style = std::make_shared<Style>(Style{groupId, {}, texts});
    for (const auto& [name, id, read] : Properties) {
        const auto text = texts->find(name);
        // A property without a text is left out, and ApplyStyle then keeps its earlier value.
        if (text == texts->end()) continue;
        Guarded(file + ": " + name,
                [&] { style->Properties.push_back({id, read(words.PutInto(text->second), texts)}); });
    }
    return style;
}

}  // namespace

std::shared_ptr<const Style> Style::Find(StyleGroupId groupId, const std::string& styleId) {
    const std::string file = EnumName(groupId) + '/' + styleId;
    auto& resources = Resources::Instance();
    if (!resources.Has(ResourceKind::Theme, file)) return nullptr;
    return resources.Cached<Style>(file, [&] {
        std::shared_ptr<const Style> style;
        Guarded(file, [&] { style = ReadStyle(groupId, file); });
        return style;
    });
}

Picture Style::DrawArtwork(const std::string& name) const { return Core::DrawArtwork(name, *Words); }

std::vector<std::string> Style::Ids(StyleGroupId groupId) {
    // The slash keeps out the table "Application" and the files of "ApplicationPreview/";
    // "Application/DefaultGreen" gives "DefaultGreen".
    const std::string folder = EnumName(groupId) + '/';
    std::vector<std::string> ids;
    for (const auto& file : Resources::Instance().Names(ResourceKind::Theme))
        if (file.starts_with(folder)) ids.push_back(file.substr(folder.size()));
    return ids;
}

}  // namespace Tavrinomek::Core

void Engine::FieldOf<std::shared_ptr<const Tavrinomek::Core::Style>>::Read(
    std::string_view text, std::shared_ptr<const Tavrinomek::Core::Style>& value, const Elements&) {
    // Without a slash the whole text is the group and the style id is empty.
    const auto slash = std::min(text.find('/'), text.size());
    const auto group = ParseField<Tavrinomek::Core::StyleGroupId>(text.substr(0, slash));
    value = Tavrinomek::Core::Style::Find(group, std::string(text.substr(std::min(slash + 1, text.size()))));
    if (!value) throw FieldError("there is no style \"" + std::string(text) + "\"");
}
