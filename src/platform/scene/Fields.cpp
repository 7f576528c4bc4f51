/*
 * Keeps the registry through which scene files reach component classes, their fields and methods
 * by name, and turns text into field values. Registration fills the registry; afterwards text is
 * matched by class name and live components by their type. The readings build on the parsers in
 * Detail, which throw FieldError for text that doesn't fit. Copying a tree and firing a SceneEvent
 * rely on the same descriptions: one walks the fields, the other looks up methods.
 */
#include "platform/scene/Fields.h"

#include <charconv>
#include <typeindex>

#include "base/Guard.h"

namespace Engine {

namespace {

// ByType points into ByName. That holds because the nodes of a std::map stay in place when others
// are added.
struct Classes {
    std::map<std::string, ComponentClass, std::less<>> ByName;
    std::map<std::type_index, const ComponentClass*> ByType;
    std::map<std::string, SharedAttribute::Set, std::less<>> SharedAttributes;
};

// Filled before main, read only afterwards.
Classes& AllClasses() {
    // Created on first use, so registrations from static initialisers work in whatever order the
    // .cpp files come. It is never deleted, so it also outlasts other statics at exit.
    static auto* classes = new Classes;
    return *classes;
}

std::string_view Trim(std::string_view text) {
    const auto first = text.find_first_not_of(" \t\r\n");
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

template <class Number>
Number ParseNumber(std::string_view text) {
    text = Trim(text);
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Both tests are needed: from_chars stops without an error at the first character that doesn't
    // fit, so "12px" would pass as 12.
    if (error != std::errc() || end != text.data() + text.size())
        throw FieldError("\"" + std::string(text) + "\" is no such number");
    return number;
}

}  // namespace

const ComponentClass::Field* ComponentClass::FindField(std::string_view name) const {
    // From the end: a class may have a field of the same name as its base.
    const auto found =
        std::find_if(Fields.rbegin(), Fields.rend(), [&](const Field& field) { return field.Name == name; });
    return found == Fields.rend() ? nullptr : &*found;
}

void ComponentClass::AddField(const std::string& path, const char* member, const FieldType& type,
                              void* (*in)(Component&)) {
    // The path "constraints." and the member "_width" make "constraints.width".
    Fields.push_back({path + Detail::FieldName(member), &type, in});
}

// The last method added under a name wins, which matches FindField's search from the end.
void ComponentClass::AddMethod(const char* name, void (*call)(Component&)) { Methods[name] = call; }

const ComponentClass* ComponentClass::Find(std::string_view name) {
    const auto& classes = AllClasses().ByName;
    const auto found = classes.find(name);
    return found == classes.end() ? nullptr : &found->second;
}

const ComponentClass* ComponentClass::Find(const Component& component) {
    const auto& classes = AllClasses().ByType;
    // typeid gives the object's actual class, so a class that isn't registered itself isn't found
    // through its registered base.
    const auto found = classes.find(typeid(component));
    return found == classes.end() ? nullptr : found->second;
}

void ComponentClass::Register(const std::type_info& type, ComponentClass description) {
    auto& classes = AllClasses();
    // Copied because the description is moved away in the call that also takes the name as key.
    const std::string name = description.Name;
    classes.ByType[type] = &classes.ByName.insert_or_assign(name, std::move(description)).first->second;
}

// A name that is already taken keeps its first setter, as emplace doesn't overwrite.
SharedAttribute::SharedAttribute(std::string_view name, Set set) { AllClasses().SharedAttributes.emplace(name, set); }

SharedAttribute::Set SharedAttribute::Find(std::string_view name) {
    const auto& attributes = AllClasses().SharedAttributes;
    const auto found = attributes.find(name);
    return found == attributes.end() ? nullptr : found->second;
}

// Needs the pairs of the whole tree added beforehand: a reference to something without a pair
// stays on the original.
void CopiedObjects::CopyFields() const {
    for (const auto& [original, copy] : _components)
        for (const auto& field : ComponentClass::Find(*original)->Fields)
            field.Type->Copy(field.In(const_cast<Component&>(*original)), field.In(*copy), *this);
}

void SceneEvent::operator()() const {
    // Goes through a copy, because a called method may change this very event and so invalidate
    // the iteration.
    for (const auto& call : std::vector(_calls)) {
        Component* target = call.Target.Get();
        if (!target) continue;
        Guarded("event " + call.Method,
                [&] { ComponentClass::Find(*target)->Methods.find(call.Method)->second(*target); });
    }
}

// Throws for a missing target or an unregistered method before the event is changed, so a bad call
// is found when it is added, not when the event fires.
void SceneEvent::Add(Handle<Component> target, std::string method) {
    const auto* description = target ? ComponentClass::Find(*target) : nullptr;
    if (!description || !description->Methods.contains(method))
        throw FieldError("there is no method \"" + method + "\"");
    _calls.push_back({std::move(target), std::move(method)});
}

void FieldOf<SceneEvent>::Read(std::string_view text, SceneEvent& value, const Elements& elements) {
    for (const auto call : Detail::SplitList(text)) {
        const auto dot = call.find('.');
        const Element element = elements.Find(call.substr(0, dot));
        if (!element || dot == std::string_view::npos)
            throw FieldError("no such element: \"" + std::string(call) + "\"");
        const std::string method(call.substr(dot + 1));
        const auto& components = element.Object->Components();
        // For "_panel.Show" the id is "_panel" and the method "Show". An id of a whole element
        // leaves the choice to the first component whose class has the method; an id of a further
        // component allows that one alone.
        const auto owner = std::find_if(components.begin(), components.end(), [&](const auto& component) {
            const bool isMeant = !element.Further || element.Further == component.get();
            const auto* description = ComponentClass::Find(*component);
            return isMeant && description && description->Methods.contains(method);
        });
        if (owner == components.end()) throw FieldError("there is no method \"" + std::string(call) + "\"");
        value.Add(Handle<Component>(owner->get()), method);
    }
}

void FieldOf<SceneEvent>::Copy(const SceneEvent& from, SceneEvent& to, const CopiedObjects& copied) {
    to = from;
    // Calls within the copied tree move to the copies; targets outside it stay shared with the
    // original.
    for (auto& call : to._calls) call.Target = Handle<Component>(copied.Turn(call.Target.Get()));
}

void FieldOf<Vector2>::Read(std::string_view text, Vector2& value, const Elements&) {
    const auto numbers = Detail::ParseNumbers(text, 1, 2);
    // With a single number front and back are the same item, so "5" gives 5 for both.
    value = {numbers.front(), numbers.back()};
}

void FieldOf<Vector3>::Read(std::string_view text, Vector3& value, const Elements&) {
    const auto numbers = Detail::ParseNumbers(text, 2, 3);
    value = {numbers[0], numbers[1], numbers.size() == 3 ? numbers[2] : 0};
}

void FieldOf<Margins>::Read(std::string_view text, Margins& value, const Elements&) {
    const auto numbers = Detail::ParseNumbers(text, 1, 4);
    const float left = numbers[0];
    const float top = numbers.size() > 1 ? numbers[1] : left;
    // A side left out takes the value of the opposite one: "10, 20" gives 10, 20, 10, 20, and "1,
    // 2, 3" gives 1, 2, 3, 2.
    value = {left, top, numbers.size() > 2 ? numbers[2] : left, numbers.size() > 3 ? numbers[3] : top};
}

void FieldOf<Color>::Read(std::string_view text, Color& value, const Elements&) { value = ParseColor(text); }

Color ParseColor(std::string_view text) {
    text = Trim(text);
    const bool hasAlpha = text.size() == 9;
    const bool isLongEnough = text.size() == 7 || hasAlpha;
    uint32_t number = 0;
    const auto* end = text.data() + text.size();
    // The length test leaves at most eight digits, which fit into 32 bits, so overflow can't
    // occur. A character that is no hex digit makes the parse stop before the end.
    const bool isColor = isLongEnough && text[0] == '#' && std::from_chars(text.data() + 1, end, number, 16).ptr == end;
    if (!isColor) throw FieldError("\"" + std::string(text) + "\" is no colour such as #20A040 or #20A04080");
    // For #20A04080 the shift leaves 20A040 as the colour, and the low byte, 128, becomes an alpha
    // of about 0.5.
    return hasAlpha ? Color::FromHex(number >> 8, float(number & 255) / 255) : Color::FromHex(number);
}

namespace Detail {

int64_t ParseWhole(std::string_view text, int64_t least, int64_t greatest) {
    const auto number = ParseNumber<int64_t>(text);
    // The limits are tested before the caller narrows the number, so "300" for a uint8_t field
    // throws instead of wrapping to 44.
    if (number < least || number > greatest) throw FieldError("\"" + std::string(text) + "\" is out of range");
    return number;
}

float ParseFloat(std::string_view text) {
    constexpr float Greatest = 1e6f;  // for sizes, places and times; what lies beyond is a slip
    const auto number = ParseNumber<float>(text);
    // Written as a negation so that NaN, which from_chars accepts, fails as well.
    if (!(std::abs(number) <= Greatest)) throw FieldError("\"" + std::string(text) + "\" is out of range");
    return number;
}

bool ParseBool(std::string_view text) {
    text = Trim(text);
    if (text == "true") return true;
    if (text == "false") return false;
    throw FieldError("\"" + std::string(text) + "\" is neither true nor false");
}

std::vector<float> ParseNumbers(std::string_view text, size_t least, size_t most, char separator) {
    std::vector<float> numbers;
    for (const auto item : SplitList(text, separator)) numbers.push_back(ParseFloat(item));
    if (numbers.size() < least || numbers.size() > most)
        throw FieldError("\"" + std::string(text) + "\" has the wrong count of numbers");
    return numbers;
}

// The items are views into the text, which must outlive them. An empty item between separators is
// kept, but a trailing separator adds none: "a,,b" gives three items, "a," gives one.
std::vector<std::string_view> SplitList(std::string_view text, char separator) {
    std::vector<std::string_view> items;
    for (text = Trim(text); !text.empty(); text = Trim(text)) {
        const auto end = text.find(separator);
        items.push_back(Trim(text.substr(0, end)));
        text = end == std::string_view::npos ? std::string_view() : text.substr(end + 1);
    }
    return items;
}

std::string FieldName(std::string_view member) {
    if (member.starts_with("m_")) member.remove_prefix(2);
    if (member.starts_with('_')) member.remove_prefix(1);
    std::string name(member);
    if (!name.empty()) name[0] = char(std::tolower(name[0]));
    return name;
}

}  // namespace Detail

}  // namespace Engine
