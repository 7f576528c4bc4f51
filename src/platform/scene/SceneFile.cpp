/*
 * Turns a scene or widget file into objects with components and fills their fields. A Builder goes
 * over its document in passes: it makes the objects and notes their ids, then sets attributes,
 * then reports empty fields and unclaimed ids, so an attribute may name an element further down.
 * An element that names a widget gets a Builder of its own, which finishes on the same object
 * before the outer one sets attributes; those of the using element therefore come last and can
 * override the widget's. Nested builders share one list of faults, while a file that is missing or
 * doesn't parse throws ResourceError.
 */
#include "platform/scene/SceneFile.h"

#include <pugixml.hpp>

#include "base/Log.h"
#include "platform/scene/Fields.h"
#include "platform/scene/Resources.h"
#include "platform/scene/SceneObject.h"

namespace Engine {

namespace {

using Values = std::map<std::string, std::string>;
using Faults = std::vector<std::string>;

// One scene or widget file while objects are made from it.
class Builder : public Elements {
public:
    // Holds `values` and `faults` by reference, so both must live until Build is done. Throws for
    // a missing or malformed file before an object has been touched.
    Builder(ResourceKind kind, const std::string& name, const Values& values, Faults& faults)
        : _kind(kind), _name(name), _fileName(name + ".xml"), _values(values), _faults(faults) {
        if (!Resources::Instance().Has(kind, name)) throw ResourceError("there is no " + _fileName);
        _text = Resources::Instance().Read(kind, name);
        const auto result = _document.load_buffer(_text.data(), _text.size());
        if (!result)
            throw ResourceError(fmt::format("{}:{}: {}", _fileName, LineAt(result.offset), result.description()));
    }

    // Makes the file's elements, the first one on `root` itself. `content` are the children that a user of this widget
    // has written inside it, of the file `outer`.
    void Build(SceneObject& root, pugi::xml_node content = {}, Builder* outer = nullptr) {
        _content = content;
        _outer = outer;
        const auto node = _document.document_element();
        _root = &root;
        MakeElement(node, root);
        // Only now does `_ids` know all elements of the file; set any earlier, a field couldn't
        // find an id that comes after it.
        for (const auto& [element, object] : _made) SetAttributes(element, *object);
        // A widget element has been checked by its own builder. An <also> is left out because the
        // report covers all components of an object and would name the same field twice.
        for (const auto& [element, object] : _made)
            if (!IsWidget(element.name()) && !_further.contains(element)) ReportMissingElements(element, *object);
        ReportIdsForNobody();
    }

    // An unknown id gives an empty Element. The question is noted either way, which keeps
    // ReportIdsForNobody quiet about ids that a field has asked for.
    Element Find(std::string_view id) const override {
        _askedFor.emplace(id);
        const auto found = _ids.find(id);
        return found == _ids.end() ? Element() : found->second;
    }

private:
    // The object is owned by the scene tree, the node by this builder's document.
    struct Made {
        pugi::xml_node Element;
        SceneObject* Object;
    };

    // The element is noted before its children are made, so `_made` lists parents ahead of
    // children and attributes are set in that order. An unknown element leaves an object without a
    // component, and its children are passed over.
    void MakeElement(pugi::xml_node element, SceneObject& object) {
        const std::string name = element.name();
        Remember(element, {&object});
        _made.push_back({element, &object});
        if (IsWidget(name)) {
            BuildWidget(element, object);
        } else if (const auto* description = ComponentClass::Find(name)) {
            object.AddComponent(description->Make());
            MakeChildren(element, object);
        } else {
            Fault(element, "unknown element");
        }
    }

    // A widget may have the name of its own class; within its file the name stands for the class.
    bool IsWidget(const std::string& name) const {
        // Looks through the whole chain of files being built. In a widget file "Button" that
        // begins with <Button>, the name means the class; otherwise the file would open itself
        // without end. Children written inside a <Button> are made by the builder of the file
        // using it, whose chain doesn't hold this widget, so a <Button> among them is the widget
        // again.
        for (const Builder* file = this; file; file = file->_outer)
            if (file->_kind == ResourceKind::Widget && file->_name == name) return false;
        return Resources::Instance().Has(ResourceKind::Widget, name);
    }

    void MakeChildren(pugi::xml_node element, SceneObject& object) {
        for (const auto child : element.children()) {
            if (child.type() != pugi::node_element) continue;
            const std::string_view name = child.name();
            if (name == "also") {
                for (const auto further : child.children()) AddFurtherComponent(further, object);
            } else if (name == "content") {
                // The outer builder makes these children, so their ids, values and line numbers
                // are those of the file they are written in, while the objects land here. A file
                // built on its own has nothing to insert.
                if (_outer) _outer->MakeChildren(_content, object);
            } else {
                MakeElement(child, object.AddChild(std::string(name)));
            }
        }
    }

    // Gives `object` one more component instead of making a child. Text and XML comments in
    // between are skipped.
    void AddFurtherComponent(pugi::xml_node element, SceneObject& object) {
        if (element.type() != pugi::node_element) return;
        const auto* description = ComponentClass::Find(element.name());
        if (!description) return Fault(element, "unknown component");
        const auto component = description->Make();
        object.AddComponent(component);
        // Tells SetAttributes which component the element stands for; without it the first
        // component of the object would be filled.
        _further.emplace(element, component.get());
        Remember(element, {&object, component.get()});
        _made.push_back({element, &object});
    }

    // Each id in the list leads to the same element. If an id occurs twice, emplace keeps the
    // first.
    void Remember(pugi::xml_node element, Element what) {
        for (const auto id : Detail::SplitList(element.attribute("id").value())) _ids.emplace(id, what);
    }

    // The widget's first element goes on `object` itself, so using a widget adds no level to the
    // tree. A file that can't be loaded becomes a fault at this element, and the outer file goes
    // on.
    void BuildWidget(pugi::xml_node element, SceneObject& object) {
        Values values;
        // Placeholders of this file are filled in first, which lets a value pass down through
        // nested widgets.
        for (const auto attribute : element.attributes()) values[attribute.name()] = Replaced(attribute.value());
        try {
            Builder widget(ResourceKind::Widget, element.name(), values, _faults);
            widget.Build(object, element, this);
            // Complete only after Build, since the names are collected while placeholders are
            // being replaced.
            _valuesOfWidgets[element] = widget._usedValues;
        } catch (const ResourceError& failure) {
            Fault(element, failure.what());
        }
    }

    // Attributes take effect in the order they are written. `margins` reckons with the pivot as it
    // stands, so `anchor` and `pivot` have to come before it.
    void SetAttributes(pugi::xml_node element, SceneObject& object) {
        const auto further = _further.find(element);
        // An <also> fills its own component, other elements the first one of the object; for a
        // widget that is the one its file begins with. Null leaves only place and shared
        // attributes to set.
        Component* component = further != _further.end()     ? further->second
                               : object.Components().empty() ? nullptr
                                                             : object.Components().front().get();
        for (const auto attribute : element.attributes()) {
            const std::string name = attribute.name();
            if (name == "unset") continue;
            // attribute() gives the first of that name, so a second one compares unequal.
            if (attribute != element.attribute(name.c_str()))
                Fault(element, "has the attribute \"" + name + "\" twice");
            const std::string value = Replaced(attribute.value());
            try {
                // An <also> has no place of its own, so there a word like "size" is tried as a
                // field.
                const bool isPlace = further == _further.end() && SetPlace(object, name, value);
                // What the widget file has used as a placeholder isn't looked for among the fields
                // as well.
                const bool isForWidget = _valuesOfWidgets[element].contains(name);
                if (isPlace || isForWidget) continue;
                // Further stays null for an element with its own object, which makes Refer begin
                // at the parent.
                const Element what{&object, further == _further.end() ? nullptr : component};
                if (name == "id")
                    for (const auto id : Detail::SplitList(value)) GiveOut(element, std::string(id), what);
                else if (!SetField(component, name, value) && !SetShared(what, name, value))
                    Fault(element, "has no field \"" + name + "\"");
            } catch (const std::exception& failure) {
                Fault(element, name + ": " + failure.what());
            }
        }
    }

    static bool SetPlace(SceneObject& object, const std::string& name, const std::string& value);

    // False means that there is no such field, or no registered class to ask; the caller then
    // tries the shared attributes.
    bool SetField(Component* component, const std::string& name, const std::string& value) {
        const auto* description = component ? ComponentClass::Find(*component) : nullptr;
        if (!description) return false;
        const auto* field = description->FindField(name);
        if (!field) return false;
        // The builder goes along as Elements, so that a field can look up ids with Find.
        field->Type->Read(field->In(*component), value, *this);
        return true;
    }

    // Splits at the first dot: "theme.back" looks up "theme" and passes on "back". Without a dot,
    // both min() calls stop at the end of the name, so the rest is empty and substr stays in
    // range.
    static bool SetShared(const Element& element, std::string_view name, const std::string& value) {
        const auto dot = std::min(name.find('.'), name.size());
        const auto set = SharedAttribute::Find(name.substr(0, dot));
        if (set) set(element, name.substr(std::min(dot + 1, name.size())), value);
        return set;
    }

    // An id without a field isn't a fault yet, because an element still to come may ask for it.
    void GiveOut(pugi::xml_node element, const std::string& id, const Element& what) {
        if (!Refer(id, what)) _takenByNoField.emplace_back(element, id);
    }

    // An id fills the field of that name in the nearest class around the element, in this file or in those that use it.
    bool Refer(std::string_view id, const Element& element) const {
        const std::string name = Detail::FieldName(id);
        const Builder* outermost = this;
        while (outermost->_outer) outermost = outermost->_outer;
        bool isTaken = false;
        // A further component may be meant for its neighbours on the same object, so the search
        // begins there; other elements begin one level up.
        const SceneObject* object = element.Further ? element.Object : element.Object->Parent();
        for (; object && !isTaken; object = object == outermost->_root ? nullptr : object->Parent()) {
            for (const auto& component : object->Components()) {
                const auto* description = ComponentClass::Find(*component);
                const auto* field = description ? description->FindField(name) : nullptr;
                // A field of the right name that can't hold a reference doesn't end the search.
                if (!field || !field->Type->Refer) continue;
                field->Type->Refer(field->In(*component), element);
                // The remaining components of this object are still tried, so one id can fill a
                // field in several of them before the climb stops.
                isTaken = true;
            }
        }
        return isTaken;
    }

    // An element that neither a class nor another element refers to: as a rule, a field is missing in the description
    // of the class. What a widget file offers, the files that use it may take or leave.
    void ReportIdsForNobody() {
        if (_kind == ResourceKind::Widget) return;
        // Must run after all attributes are set, as reading them is what fills `_askedFor`.
        for (const auto& [element, id] : _takenByNoField)
            if (!_askedFor.contains(id)) Fault(element, "nobody takes the id \"" + id + "\"");
    }

    // Fields that no element fills. The attribute `unset` names those that are meant to be so.
    void ReportMissingElements(pugi::xml_node element, const SceneObject& object) {
        const auto meant = Detail::SplitList(element.attribute("unset").value());
        for (const auto& component : object.Components()) {
            const auto* description = ComponentClass::Find(*component);
            if (!description) continue;
            for (const auto& field : description->Fields) {
                const bool isMeant = std::find(meant.begin(), meant.end(), field.Name) != meant.end();
                if (!isMeant && field.Type->IsMissing && field.Type->IsMissing(field.In(*component)))
                    Fault(element, "no element for the field \"" + field.Name + "\"");
            }
            // The component's own check reports by throwing; caught here, it doesn't keep the
            // other components from being checked.
            try {
                component->CheckFields();
            } catch (const std::exception& failure) {
                Fault(element, failure.what());
            }
        }
    }

    // "{title}" and "{title|text}" in a widget file.
    std::string Replaced(std::string text) const {
        // With the title "Play", "{title}!" becomes "Play!". Without one, "{title|Menu}" becomes
        // "Menu" and "{title}" becomes empty. A brace that isn't closed ends the loop and stays in
        // the text.
        for (size_t open = text.find('{'); open != std::string::npos; open = text.find('{', open)) {
            const size_t close = text.find('}', open);
            if (close == std::string::npos) break;
            const std::string inner = text.substr(open + 1, close - open - 1);
            const size_t bar = inner.find('|');
            _usedValues.insert(inner.substr(0, bar));
            const auto given = _values.find(inner.substr(0, bar));
            const std::string value = given != _values.end()     ? given->second
                                      : bar != std::string::npos ? inner.substr(bar + 1)
                                                                 : "";
            text.replace(open, close - open + 1, value);
            // Steps over the inserted value, so braces in it stay as they are; a title of
            // "{title}" would otherwise be replaced forever.
            open += value.size();
        }
        return text;
    }

    int LineAt(ptrdiff_t offset) const { return 1 + int(std::count(_text.begin(), _text.begin() + offset, '\n')); }

    // The element must come from this builder's document, since its offset is counted in this
    // file's text.
    std::string Where(pugi::xml_node element) const {
        return fmt::format("{}:{}: <{}>: ", _fileName, LineAt(element.offset_debug()), element.name());
    }

    void Fault(pugi::xml_node element, const std::string& what) { _faults.push_back(Where(element) + what); }

    const ResourceKind _kind;
    const std::string _name;
    const std::string _fileName;
    // Kept as it was read, because LineAt counts in it; load_buffer parses a copy.
    std::string _text;
    pugi::xml_document _document;
    const Values& _values;
    Faults& _faults;
    // A node of the document of `_outer`, so only that builder may make objects from it.
    pugi::xml_node _content;
    // The builder of the file that uses this widget; null for the file that was asked for first.
    Builder* _outer = nullptr;
    SceneObject* _root = nullptr;
    std::vector<Made> _made;
    std::map<pugi::xml_node, Component*> _further;
    std::map<pugi::xml_node, std::set<std::string>> _valuesOfWidgets;  // the names that each widget asks for
    mutable std::set<std::string> _usedValues;
    mutable std::set<std::string, std::less<>> _askedFor;  // ids that fields of elements name
    std::vector<std::pair<pugi::xml_node, std::string>> _takenByNoField;
    std::map<std::string, Element, std::less<>> _ids;
};

// Fractions of the parent's area, with y going up: the top edge is at 1.
struct Place {
    const char* Name;
    Vector2 AnchorMin, AnchorMax, Pivot;
};

// Equal anchors hold a point, different ones stretch between them. The pivot sits on the same edge
// or corner, or in the middle of a stretched side.
constexpr Place Places[] = {
    {"top-left", {0, 1}, {0, 1}, {0, 1}},
    {"top", {0.5f, 1}, {0.5f, 1}, {0.5f, 1}},
    {"top-right", {1, 1}, {1, 1}, {1, 1}},
    {"left", {0, 0.5f}, {0, 0.5f}, {0, 0.5f}},
    {"center", {0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}},
    {"right", {1, 0.5f}, {1, 0.5f}, {1, 0.5f}},
    {"bottom-left", {0, 0}, {0, 0}, {0, 0}},
    {"bottom", {0.5f, 0}, {0.5f, 0}, {0.5f, 0}},
    {"bottom-right", {1, 0}, {1, 0}, {1, 0}},
    {"stretch", {0, 0}, {1, 1}, {0.5f, 0.5f}},
    {"stretch-top", {0, 1}, {1, 1}, {0.5f, 1}},
    {"stretch-bottom", {0, 0}, {1, 0}, {0.5f, 0}},
    {"stretch-left", {0, 0}, {0, 1}, {0, 0.5f}},
    {"stretch-right", {1, 0}, {1, 1}, {1, 0.5f}},
};

// A named place sets the pivot too; numbers leave it alone. For "stretch-top", x runs from 0 to 1
// and the width becomes 0, while y is 1 at both ends and the height stays.
void SetAnchor(UIRect& rect, const std::string& value) {
    for (const auto& place : Places) {
        if (value != place.Name) continue;
        rect.SetAnchors(place.AnchorMin, place.AnchorMax);
        rect.SetPivot(place.Pivot);
        // What stretches has no size of its own in that direction, unless one is given.
        rect.SetSizeDelta({place.AnchorMin.X == place.AnchorMax.X ? rect.SizeDelta().X : 0,
                           place.AnchorMin.Y == place.AnchorMax.Y ? rect.SizeDelta().Y : 0});
        return;
    }
    // Two numbers hold a point, such as "0.5, 1" for the middle of the top edge; four give the
    // lower left and the upper right corner.
    const auto numbers = Detail::ParseNumbers(value, 2, 4);
    const Vector2 min{numbers[0], numbers[1]};
    rect.SetAnchors(min, numbers.size() == 4 ? Vector2{numbers[2], numbers[3]} : min);
}

void SetMargins(UIRect& rect, const std::string& value) {
    const auto margins = ParseField<Margins>(value);
    rect.SetSizeDelta(-margins.Size());
    const Vector2 pivot = rect.Pivot();
    rect.SetAnchoredPosition({margins.Left * (1 - pivot.X) - margins.Right * pivot.X,
                              margins.Bottom * (1 - pivot.Y) - margins.Top * pivot.Y});
}

// "90" becomes (0, 0, 90); three numbers are x, y and z as written.
Vector3 Rotation(const std::string& value) {
    const auto degrees = Detail::ParseNumbers(value, 1, 3);
    return degrees.size() == 3 ? Vector3(degrees[0], degrees[1], degrees[2]) : Vector3(0, 0, degrees.back());
}

// Returns false for a name that is no place attribute, so that the caller goes on to ids and
// fields.
bool Builder::SetPlace(SceneObject& object, const std::string& name, const std::string& value) {
    auto& rect = object.Rect();
    // Parsed only in the branches that call it, since the values of other attributes needn't be
    // vectors.
    const auto vector = [&] { return ParseField<Vector2>(value); };
    if (name == "name")
        object.SetName(value);
    else if (name == "active")
        object.SetActive(Detail::ParseBool(value));
    else if (name == "anchor")
        SetAnchor(rect, value);
    else if (name == "pivot")
        rect.SetPivot(vector());
    else if (name == "size")
        rect.SetSizeDelta(vector());
    else if (name == "at")
        rect.SetAnchoredPosition(vector());
    else if (name == "margins")
        SetMargins(rect, value);
    else if (name == "rotation")
        rect.SetLocalRotation(Rotation(value));
    else if (name == "scale")
        rect.SetLocalScale({vector().X, vector().Y, 1});
    else
        return false;
    return true;
}

void LogFaults(const Faults& faults) {
    for (const auto& fault : faults) WriteLog(LogLevel::Error, fault);
}

}  // namespace

// Doesn't awaken the tree. `root` shouldn't be awake yet, or its components would run OnCreate
// before their fields are set.
void SceneFile::BuildScene(const std::string& name, SceneObject& root) {
    Faults faults;
    Builder(ResourceKind::Scene, name, {}, faults).Build(root);
    LogFaults(faults);
}

SceneObject& SceneFile::CreateWidget(const std::string& name, SceneObject& parent, const Values& values) {
    Faults faults;
    // Comes before AddChild, so a file that can't be loaded throws without leaving an empty child
    // in `parent`.
    Builder builder(ResourceKind::Widget, name, values, faults);
    // Not awake even under an awake parent, which holds back the first hooks until all fields are
    // filled.
    SceneObject& object = parent.AddChild(name, false);
    builder.Build(object);
    LogFaults(faults);
    // Under a parent that isn't awake yet, the hooks wait until its own tree is awakened.
    if (parent._isAwake) object.AwakenTree(false);
    return object;
}

std::vector<std::string> SceneFile::Check(ResourceKind kind, const std::string& name) {
    Faults faults;
    // A tree of its own that is never awakened, so OnCreate doesn't run during a check.
    const auto root = std::make_shared<SceneObject>(name, 0);
    try {
        Builder(kind, name, {}, faults).Build(*root);
    } catch (const ResourceError& failure) {
        // A file that can't be loaded is one more entry in the list here, not an exception for the
        // caller.
        faults.push_back(failure.what());
    }
    return faults;
}

}  // namespace Engine
