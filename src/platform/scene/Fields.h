// How scene files reach the fields of components. A class names its fields once, inside its body, and registers itself
// once, in its .cpp file:
//
//     class RoundButton : public Component {
//         Color _color;
//         Handle<Label> _caption;
//         void Press();
//         BOOST_DESCRIBE_CLASS(RoundButton, (Component), (), (), (_color, _caption, Press))
//     };
//     ENGINE_COMPONENT(RoundButton)
//
// A scene file then writes <RoundButton color="#FF0000" caption="_lblCaption"/>: the field's name without underscore,
// the first letter small. A Handle takes the id of another element; parts of a described record are reached with a dot.
// A type that other code brings (text ids, pictures) gets its own reading by specialising FieldOf.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include <boost/describe.hpp>

#include "base/Math.h"
#include "platform/scene/SceneObject.h"

namespace Engine {

struct FieldError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// What an id of a file stands at: an element, or one of the further components of an element.
struct Element {
    SceneObject* Object = nullptr;
    Component* Further = nullptr;

    explicit operator bool() const { return Object; }
};

// Finds what a file refers to by ids. This one knows none.
class Elements {
public:
    virtual ~Elements() = default;
    virtual Element Find(std::string_view /*id*/) const { return {}; }
};

// The original objects and components of a copied tree with their copies.
class CopiedObjects {
public:
    void Add(const SceneObject& original, SceneObject& copy) { _objects[&original] = &copy; }
    void Add(const Component& original, Component& copy) { _components[&original] = &copy; }

    // The copy, or the original where that lies outside the tree.
    SceneObject* Turn(SceneObject* original) const {
        const auto found = _objects.find(original);
        return found == _objects.end() ? original : found->second;
    }
    template <class T>
    T* Turn(T* original) const {
        const auto found = _components.find(original);
        return found == _components.end() ? original : dynamic_cast<T*>(found->second);
    }

    void CopyFields() const;

private:
    std::map<const SceneObject*, SceneObject*> _objects;
    std::map<const Component*, Component*> _components;
};

// A field for an element that a scene file may leave out.
template <class T>
struct OptionalHandle : Handle<T> {
    using Handle<T>::Handle;
    OptionalHandle(const Handle<T>& handle) : Handle<T>(handle) {}
};

// A callback that a scene file sets: event="_panel.Show" calls that method of that element.
class SceneEvent {
public:
    void operator()() const;
    void Add(Handle<Component> target, std::string method);

private:
    template <class T>
    friend struct FieldOf;
    struct Call {
        Handle<Component> Target;
        std::string Method;
    };
    std::vector<Call> _calls;
};

// What can be done with fields of one type, wherever they stand.
struct FieldType {
    void (*Read)(void* field, std::string_view text, const Elements& elements);
    void (*Copy)(const void* from, void* to, const CopiedObjects& copied);
    void (*Refer)(void* field, const Element& element);  // null when the field takes no element
    bool (*IsMissing)(const void* field);                // null when the field isn't one handle
};

// What the engine knows of a registered component class.
struct ComponentClass {
    struct Field {
        std::string Name;  // in scene files
        const FieldType* Type;
        void* (*In)(Component&);

        template <class T>
        T* As(Component& component) const;  // null when the field is of another type
    };

    std::string Name;
    std::shared_ptr<Component> (*Make)();
    std::vector<Field> Fields;
    std::map<std::string, void (*)(Component&), std::less<>> Methods;

    const Field* FindField(std::string_view name) const;  // null when there is none
    void AddField(const std::string& path, const char* member, const FieldType& type, void* (*in)(Component&));
    void AddMethod(const char* name, void (*call)(Component&));

    // Null when no class of that name is registered.
    static const ComponentClass* Find(std::string_view name);
    static const ComponentClass* Find(const Component& component);
    static void Register(const std::type_info& type, ComponentClass description);
};

// An attribute that all elements of scene files may have, whatever their class. The code that knows what it means
// registers it once: theme="HeaderViewTextColor". Behind a dot it may name a field: theme.shadowColor="…".
struct SharedAttribute {
    using Set = void (*)(const Element& element, std::string_view field, std::string_view value);

    SharedAttribute(std::string_view name, Set set);

    static Set Find(std::string_view name);  // null when there is none
};

// Reads a field from its text, and copies it with references turned to the copied objects.
template <class T>
struct FieldOf;

namespace Detail {

int64_t ParseWhole(std::string_view text, int64_t least, int64_t greatest);
float ParseFloat(std::string_view text);
bool ParseBool(std::string_view text);
std::vector<float> ParseNumbers(std::string_view text, size_t least, size_t most, char separator = ',');
std::vector<std::string_view> SplitList(std::string_view text, char separator = ',');  // blanks cut off
std::string FieldName(std::string_view member);                                        // "_btnClose" -> "btnClose"

template <class T>
concept Record = boost::describe::has_describe_members<T>::value && !std::is_base_of_v<Component, T>;

template <class T>
using AllFields =
    boost::describe::describe_members<T, boost::describe::mod_public | boost::describe::mod_private |
                                             boost::describe::mod_protected | boost::describe::mod_inherited>;

template <class T>
using AllMethods =
    boost::describe::describe_members<T, boost::describe::mod_public | boost::describe::mod_private |
                                             boost::describe::mod_protected | boost::describe::mod_inherited |
                                             boost::describe::mod_function>;

template <class T>
struct IsHandle : std::false_type {};
template <class T>
struct IsHandle<Handle<T>> : std::true_type {};
template <class T>
struct IsHandle<OptionalHandle<T>> : std::true_type {};
template <class T>
struct IsRequired : IsHandle<T> {};
template <class T>
struct IsRequired<OptionalHandle<T>> : std::false_type {};
template <class T>
struct IsHandleList : std::false_type {};
template <class T>
struct IsHandleList<std::vector<Handle<T>>> : std::true_type {};

template <class T>
Handle<T> HandleTo(const Element& element) {
    if constexpr (std::is_same_v<T, SceneObject>)
        return Handle<T>(element.Object);
    else
        return Handle<T>(element.Further ? dynamic_cast<T*>(element.Further) : element.Object->Find<T>());
}

}  // namespace Detail

template <class T>
struct FieldOf {
    static void Read(std::string_view text, T& value, const Elements& elements) {
        if constexpr (std::is_same_v<T, bool>) {
            value = Detail::ParseBool(text);
        } else if constexpr (std::is_enum_v<T>) {
            if (!boost::describe::enum_from_string(std::string(text).c_str(), value))
                throw FieldError("unknown name \"" + std::string(text) + "\"");
        } else if constexpr (std::is_integral_v<T>) {
            value = T(Detail::ParseWhole(text, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
        } else if constexpr (std::is_floating_point_v<T>) {
            value = Detail::ParseFloat(text);
        } else {
            static_assert(sizeof(T) == 0, "this type has no reading from a scene file: specialise FieldOf");
        }
        (void)elements;
    }
    static void Copy(const T& from, T& to, const CopiedObjects&) { to = from; }
};

// For types that are simply assigned when copied.
template <class T>
struct PlainField {
    static void Copy(const T& from, T& to, const CopiedObjects&) { to = from; }
};

template <>
struct FieldOf<std::string> : PlainField<std::string> {
    static void Read(std::string_view text, std::string& value, const Elements&) { value = text; }
};
template <>
struct FieldOf<Vector2> : PlainField<Vector2> {
    static void Read(std::string_view text, Vector2& value, const Elements&);
};
template <>
struct FieldOf<Vector3> : PlainField<Vector3> {
    static void Read(std::string_view text, Vector3& value, const Elements&);
};
template <>
struct FieldOf<Color> : PlainField<Color> {  // "#RRGGBB" or "#RRGGBBAA"
    static void Read(std::string_view text, Color& value, const Elements&);
};
Color ParseColor(std::string_view text);
// "left, top, right, bottom"; one number for all sides, two for left and right, top and bottom.
template <>
struct FieldOf<Margins> : PlainField<Margins> {
    static void Read(std::string_view text, Margins& value, const Elements&);
};

template <>
struct FieldOf<SceneEvent> {  // "_panel.Show, _label.Hide"
    static void Read(std::string_view text, SceneEvent& value, const Elements& elements);
    static void Copy(const SceneEvent& from, SceneEvent& to, const CopiedObjects& copied);
};

template <class T>
struct FieldOf<Handle<T>> {
    static void Read(std::string_view text, Handle<T>& value, const Elements& elements) {
        const Element element = elements.Find(text);
        if (!element) throw FieldError("there is no element \"" + std::string(text) + "\"");
        value = Detail::HandleTo<T>(element);
        if (!value) throw FieldError("the element \"" + std::string(text) + "\" is of another class");
    }
    static void Copy(const Handle<T>& from, Handle<T>& to, const CopiedObjects& copied) {
        to = Handle<T>(copied.Turn(from.Get()));
    }
};

template <class T>
struct FieldOf<OptionalHandle<T>> : FieldOf<Handle<T>> {};

template <class T>
struct FieldOf<std::vector<T>> {  // items between commas
    static void Read(std::string_view text, std::vector<T>& values, const Elements& elements) {
        values.clear();
        for (const auto item : Detail::SplitList(text)) {
            T value{};
            FieldOf<T>::Read(item, value, elements);
            values.push_back(std::move(value));
        }
    }
    static void Copy(const std::vector<T>& from, std::vector<T>& to, const CopiedObjects& copied) {
        to.resize(from.size());
        for (size_t i = 0; i < from.size(); ++i) FieldOf<T>::Copy(from[i], to[i], copied);
    }
};

// What a text means by itself, for a type that refers to no elements: ParseField<Margins>("10, 20").
template <class T>
T ParseField(std::string_view text) {
    T value{};
    FieldOf<T>::Read(text, value, Elements());
    return value;
}

namespace Detail {

template <class T>
constexpr FieldType DescribeFieldType() {
    FieldType type{};
    type.Read = [](void* field, std::string_view text, const Elements& elements) {
        FieldOf<T>::Read(text, *static_cast<T*>(field), elements);
    };
    type.Copy = [](const void* from, void* to, const CopiedObjects& copied) {
        FieldOf<T>::Copy(*static_cast<const T*>(from), *static_cast<T*>(to), copied);
    };
    if constexpr (IsHandle<T>::value) {
        using Target = std::remove_cvref_t<decltype(*std::declval<T>())>;
        type.Refer = [](void* field, const Element& element) { *static_cast<T*>(field) = HandleTo<Target>(element); };
        if constexpr (IsRequired<T>::value)
            type.IsMissing = [](const void* field) { return !*static_cast<const T*>(field); };
    } else if constexpr (IsHandleList<T>::value) {
        using Target = std::remove_cvref_t<decltype(*std::declval<typename T::value_type>())>;
        type.Refer = [](void* field, const Element& element) {
            static_cast<T*>(field)->push_back(HandleTo<Target>(element));
        };
    }
    return type;
}

template <class T>
inline constexpr FieldType TypeOfField = DescribeFieldType<T>();

// The part of an object that these members lead to, one after another.
template <class T, class Member, class... Members>
auto& PartOf(T& object, Member member, Members... further) {
    if constexpr (sizeof...(further) == 0)
        return object.*member;
    else
        return PartOf(object.*member, further...);
}

template <class Class, auto... Members>
void* FieldIn(Component& object) {
    return &PartOf(static_cast<Class&>(object), Members...);
}

template <class Class, auto Method>
void CallMethod(Component& object) {
    (static_cast<Class&>(object).*Method)();
}

// `path` leads to the object or the record that has the member: "", "constraints."
template <class Class, auto... Members>
void AddField(ComponentClass& description, const std::string& path, const char* member) {
    using Value = std::remove_cvref_t<decltype(PartOf(std::declval<Class&>(), Members...))>;
    if constexpr (Record<Value>) {
        const std::string longer = path + FieldName(member) + '.';
        boost::mp11::mp_for_each<AllFields<Value>>(
            [&](auto part) { AddField<Class, Members..., part.pointer>(description, longer, part.name); });
    } else {
        description.AddField(path, member, TypeOfField<Value>, FieldIn<Class, Members...>);
    }
}

}  // namespace Detail

template <class T>
T* ComponentClass::Field::As(Component& component) const {
    return Type == &Detail::TypeOfField<T> ? static_cast<T*>(In(component)) : nullptr;
}

template <class Class>
struct ComponentRegistration {
    explicit ComponentRegistration(const char* name) {
        ComponentClass description{name, []() -> std::shared_ptr<Component> { return std::make_shared<Class>(); }};
        boost::mp11::mp_for_each<Detail::AllFields<Class>>(
            [&](auto member) { Detail::AddField<Class, member.pointer>(description, {}, member.name); });
        boost::mp11::mp_for_each<Detail::AllMethods<Class>>([&](auto member) {
            if constexpr (std::is_invocable_v<decltype(member.pointer), Class&>)
                description.AddMethod(member.name, Detail::CallMethod<Class, member.pointer>);
        });
        ComponentClass::Register(typeid(Class), std::move(description));
    }
};

#define ENGINE_COMPONENT(Class) static const ::Engine::ComponentRegistration<Class> s_register##Class{#Class};

}  // namespace Engine
