/*
 * Lets graphics in scene files take their look from the theme and follow its changes. The
 * attributes "theme" and "artwork" are checked here and then attach a component to the painted
 * object. That component paints once when it is created and again when EnvironmentSystem reports a
 * change that concerns it. ThemedGraphic writes a property's value into a field found by name,
 * while ThemedArtwork sets the picture of an image.
 */
#include "app/themes/ThemedGraphic.h"

#include "app/themes/EnvironmentSystem.h"
#include "platform/scene/Resources.h"

namespace Tavrinomek::Core {

ENGINE_COMPONENT(ThemedGraphic)
ENGINE_COMPONENT(ThemedArtwork)

namespace {

// What a graphic can show: the usual field for it, and its type.
struct Kind {
    const char* Field = nullptr;
    const FieldType* Type = nullptr;
};

// The constants bear the names of the kinds in the list, so the macro below returns the one that a
// property's kind names. Number, Pictures and AudioClips have no type, and Paint refuses them.
Kind KindOf(EnvironmentPropertyId id) {
    constexpr Kind Color{"color", &Detail::TypeOfField<Engine::Color>};
    constexpr Kind Gradient{"gradient", &Detail::TypeOfField<Engine::Gradient>};
    constexpr Kind Picture{"picture", &Detail::TypeOfField<Engine::Picture>};
    constexpr Kind Number, Pictures, AudioClips;
    switch (id) {
#define ENVIRONMENT_PROPERTY(Kind, Name, Id) \
    case EnvironmentPropertyId::Name: return Kind;
#include "app/themes/EnvironmentProperties.inc"
#undef ENVIRONMENT_PROPERTY
    }
    return {};
}

// Multiplies with the alpha that the theme gives: 0.5 at 78% becomes 0.39.
Color Faded(Color color, float opacity) { return color.WithAlpha(color.A * opacity); }
Gradient Faded(const Gradient& gradient, float opacity) { return gradient.Faded(opacity); }
template <class T>
const T& Faded(const T& value, float /*opacity*/) {
    return value;
}

template <class T>
T* FindPainted(const Element& element) {
    // A Further of another type gives null; the object isn't searched instead.
    return element.Further ? dynamic_cast<T*>(element.Further) : element.Object->Find<T>();
}

// theme="HeaderViewTextColor 78%"
void ReadTheme(const Element& element, std::string_view field, std::string_view value) {
    auto* graphic = FindPainted<Graphic>(element);
    if (!graphic) throw FieldError("only a graphic takes its look from the theme");
    const auto blank = std::min(value.find(' '), value.size());
    const auto property = ParseField<EnvironmentPropertyId>(value.substr(0, blank));
    // Keeps its leading blank, so it is empty only when nothing follows the name, which means full
    // opacity. "HeaderViewTextColor 78%" leaves " 78%" here and ends as 0.78.
    auto share = value.substr(blank);
    const bool hasShare = share.ends_with('%');
    if (!share.empty() && !hasShare) throw FieldError("behind the name stands a share, as in 78%");
    if (hasShare) share.remove_suffix(1);
    ThemedGraphic::Paint(*graphic, field, property, hasShare ? ParseField<float>(share) / 100 : 1);
}
const SharedAttribute s_theme("theme", ReadTheme);

// artwork="ShopBag"
void ReadArtwork(const Element& element, std::string_view, std::string_view value) {
    auto* image = FindPainted<Image>(element);
    if (!image) throw FieldError("only an image shows an artwork");
    const std::string name(value);
    // The whole value counts as the file's name, so an ink behind it isn't split off as in a
    // style. Checked now, since a drawing that fails later only leaves an empty picture.
    if (!Resources::Instance().Has(ResourceKind::Theme, "Artwork/" + name))
        throw FieldError("there is no artwork \"" + name + "\"");
    ThemedArtwork::Show(*image, name);
}
const SharedAttribute s_artwork("artwork", ReadArtwork);

// Buttons keep the colours in which they were made.
bool IsKept(EnvironmentPropertyId property) {
    // Goes by the beginning of the name, so new properties that begin this way are kept too.
    const auto name = NameOf(property);
    return name.starts_with("PositiveButton") || name.starts_with("NegativeButton");
}

}  // namespace

void ThemedGraphic::Paint(Graphic& graphic, std::string_view fieldName, EnvironmentPropertyId property, float opacity) {
    const Kind kind = KindOf(property);
    // An empty name means the usual field of the kind, such as "color" for a colour.
    if (fieldName.empty() && kind.Field) fieldName = kind.Field;
    const auto* field = ComponentClass::Find(graphic)->FindField(fieldName);
    const bool fits = field && field->Type == kind.Type;
    // Refused before any component is touched, so a wrong pair changes nothing.
    if (!fits) throw FieldError(fmt::format("{} is nothing for \"{}\"", NameOf(property), fieldName));

    const auto set = [&](ThemedGraphic& themed) {
        themed._paintedGraphic = graphic;
        themed._paintedField = fieldName;
        themed._property = property;
        themed._opacity = opacity;
    };
    // A second call for the same graphic and field changes the existing component; two of them
    // would both write the field at each change. Different fields of one graphic have separate
    // components.
    for (const auto& component : graphic.Object().Components()) {
        auto* known = dynamic_cast<ThemedGraphic*>(component.get());
        if (!known || !(known->_paintedGraphic == &graphic) || known->_paintedField != fieldName) continue;
        set(*known);
        return known->Repaint();
    }
    // The values go in through the callback because OnCreate already paints with them.
    graphic.Object().AddComponent<ThemedGraphic>(set);
}

void ThemedGraphic::OnCreate() {
    Repaint();
    EnvironmentSystem::Instance().OnEnvironmentChanged().Subscribe(
        Bind(this, [this](const EnvironmentChangedEventArgs& change) {
            // Kept properties are still painted once by the call above; only later changes pass
            // them by.
            if (!IsKept(_property) && std::ranges::count(change.PropertyIds, _property) > 0) Repaint();
        }));
}

void ThemedGraphic::Repaint() {
    if (!_paintedGraphic) return;
    const auto* field = ComponentClass::Find(*_paintedGraphic)->FindField(_paintedField);
    const auto& property = EnvironmentSystem::Instance().GetEnvironmentProperty(_property);
    // The visitor is compiled for each kind of value and asks the field for a place of that type.
    // The get() may draw a picture here, if nobody has needed it before.
    std::visit(
        [&]<class T>(const T& value) {
            if (T* place = field->As<T>(*_paintedGraphic)) *place = Faded(value, _opacity);
        },
        property.Value.get());
    _paintedGraphic->MarkChanged();
}

void ThemedArtwork::Show(Image& image, const std::string& artwork) {
    image.Object().AddComponent<ThemedArtwork>([&](ThemedArtwork& themed) {
        themed._paintedImage = image;
        themed._artwork = artwork;
    });
}

void ThemedArtwork::OnCreate() {
    const auto repaint = [this] {
        if (_paintedImage) _paintedImage->SetPicture(EnvironmentSystem::Instance().GetArtwork(_artwork));
    };
    repaint();
    EnvironmentSystem::Instance().OnEnvironmentChanged().Subscribe(
        Bind(this, [repaint](const EnvironmentChangedEventArgs& change) {
            // Artworks depend on the words of the style and not on single properties, so the group
            // alone decides. The old drawings are gone from the cache by the time this runs.
            if (change.GroupId == StyleGroupId::Application) repaint();
        }));
}

}  // namespace Tavrinomek::Core
