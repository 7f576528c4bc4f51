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

#include "platform/base/Math.h"
#include "platform/scene/SceneObject.h"

namespace Engine {

struct FieldError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Finds the elements that a file refers to by their ids.
class Elements {
public:
    virtual ~Elements() = default;
    virtual SceneObject* Find(std::string_view id) const = 0;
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

// What the engine knows of a registered component class.
struct ComponentClass {
    struct Field {
        std::function<void(Component&, std::string_view text, const Elements&)> Read;
        std::function<void(Component&, SceneObject& element)> Refer;  // none when the field is no handle
        std::function<bool(const Component&)> IsMissing;              // a handle that refers to nothing
    };

    std::string Name;
    std::function<std::shared_ptr<Component>()> Make;
    std::map<std::string, Field, std::less<>> Fields;  // by the name in scene files
    std::map<std::string, std::function<void(Component&)>, std::less<>> Methods;
    std::function<void(const Component& from, Component& to, const CopiedObjects&)> CopyFields;

    // Null when no class of that name is registered.
    static const ComponentClass* Find(std::string_view name);
    static const ComponentClass* Find(const Component& component);
    static void Register(const std::type_info& type, ComponentClass description);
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
struct IsHandleList : std::false_type {};
template <class T>
struct IsHandleList<std::vector<Handle<T>>> : std::true_type {};

template <class T>
Handle<T> HandleTo(SceneObject& element) {
    if constexpr (std::is_same_v<T, SceneObject>)
        return Handle<T>(element);
    else
        return Handle<T>(element.Find<T>());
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

template <>
struct FieldOf<SceneEvent> {  // "_panel.Show, _label.Hide"
    static void Read(std::string_view text, SceneEvent& value, const Elements& elements);
    static void Copy(const SceneEvent& from, SceneEvent& to, const CopiedObjects& copied);
};

template <class T>
struct FieldOf<Handle<T>> {
    static void Read(std::string_view text, Handle<T>& value, const Elements& elements) {
        SceneObject* element = elements.Find(text);
        if (!element) throw FieldError("there is no element \"" + std::string(text) + "\"");
        value = Detail::HandleTo<T>(*element);
        if (!value) throw FieldError("the element \"" + std::string(text) + "\" is of another class");
    }
    static void Copy(const Handle<T>& from, Handle<T>& to, const CopiedObjects& copied) {
        to = Handle<T>(copied.Turn(from.Get()));
    }
};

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

namespace Detail {

template <class Class, class Value, class Path>
void AddField(ComponentClass& description, const std::string& name, Path path) {
    if constexpr (Record<Value>) {
        boost::mp11::mp_for_each<AllFields<Value>>([&](auto member) {
            using Part = std::remove_cvref_t<decltype(std::declval<Value>().*member.pointer)>;
            AddField<Class, Part>(description, name + '.' + FieldName(member.name),
                                  [path, member](auto& object) -> auto& { return path(object).*member.pointer; });
        });
        return;
    } else {
        ComponentClass::Field field;
        field.Read = [path](Component& object, std::string_view text, const Elements& elements) {
            FieldOf<Value>::Read(text, path(static_cast<Class&>(object)), elements);
        };
        if constexpr (IsHandle<Value>::value) {
            field.Refer = [path](Component& object, SceneObject& element) {
                path(static_cast<Class&>(object)) =
                    HandleTo<typename std::remove_cvref_t<decltype(*std::declval<Value>())>>(element);
            };
            field.IsMissing = [path](const Component& object) { return !path(static_cast<const Class&>(object)); };
        } else if constexpr (IsHandleList<Value>::value) {
            field.Refer = [path](Component& object, SceneObject& element) {
                using Target = std::remove_cvref_t<decltype(*std::declval<typename Value::value_type>())>;
                path(static_cast<Class&>(object)).push_back(HandleTo<Target>(element));
            };
        }
        description.Fields[name] = std::move(field);
    }
}

// Copies field by field; a record with handles inside is copied part by part, so that they turn to the copies too.
template <class Value>
void CopyField(const Value& from, Value& to, const CopiedObjects& copied) {
    if constexpr (Record<Value>)
        boost::mp11::mp_for_each<AllFields<Value>>(
            [&](auto member) { CopyField(from.*member.pointer, to.*member.pointer, copied); });
    else
        FieldOf<Value>::Copy(from, to, copied);
}

}  // namespace Detail

template <class Class>
struct ComponentRegistration {
    explicit ComponentRegistration(const char* name) {
        ComponentClass description;
        description.Name = name;
        description.Make = [] { return std::make_shared<Class>(); };
        boost::mp11::mp_for_each<Detail::AllFields<Class>>([&](auto member) {
            using Value = std::remove_cvref_t<decltype(std::declval<Class>().*member.pointer)>;
            Detail::AddField<Class, Value>(description, Detail::FieldName(member.name),
                                           [member](auto& object) -> auto& { return object.*member.pointer; });
        });
        boost::mp11::mp_for_each<Detail::AllMethods<Class>>([&](auto member) {
            if constexpr (std::is_invocable_v<decltype(member.pointer), Class&>)
                description.Methods[member.name] = [member](Component& object) {
                    (static_cast<Class&>(object).*member.pointer)();
                };
        });
        description.CopyFields = [](const Component& from, Component& to, const CopiedObjects& copied) {
            boost::mp11::mp_for_each<Detail::AllFields<Class>>([&](auto member) {
                Detail::CopyField(static_cast<const Class&>(from).*member.pointer,
                                  static_cast<Class&>(to).*member.pointer, copied);
            });
        };
        ComponentClass::Register(typeid(Class), std::move(description));
    }
};

#define ENGINE_COMPONENT(Class) static const ::Engine::ComponentRegistration<Class> s_register##Class{#Class};

}  // namespace Engine
