/*
 * Builds the objects of a template's prototype from its expanded nodes. Build works in phases:
 * BuildOne and BuildAll first create the whole tree with rectangles and components, and note each
 * object in `built` with its filled keys. Only then are fields set, since a path may lead to any
 * object of the tree. WireByName next binds the reference fields that SetField didn't record in
 * `givenReferences`, and at the end the components get OnTemplateBuilt. Texts are filled from a
 * chain of scopes, and `bytesLeft` limits what the whole build may copy.
 */
#include "engine/scene/TemplateBuilder.h"

#include "engine/core/Json.h"
#include "engine/core/TypeName.h"

#include <strings.h>

namespace Com::Velquor {

namespace {

// Keys for the object itself. SetRectangle skips a key that isn't listed here, and SetFields would
// look for a component field of that name.
bool IsObjectKey(std::string_view key) {
    static constexpr std::string_view keys[] = {"component", "name",     "active", "at",   "size", "anchor", "stretch", "pivot",
                                                "scale",     "rotation", "repeat", "step", "if",   "unless", "wire"};
    return std::ranges::count(keys, key);
}

bool IsLetter(char c) { return std::isalpha(static_cast<unsigned char>(c)); }
bool IsWord(std::string_view text) {
    return !text.empty() && IsLetter(text[0]) && std::ranges::all_of(text, [](unsigned char c) { return std::isalnum(c) || c == '_'; });
}

template <class T> T Read(const JsonValue& json) {
    T value{};
    ReadContent(json, value);
    return value;
}

Rect ReadAnchors(const JsonValue& json) {
    // The order matters: rows of three from the bottom up. `topLeft` has index 6, so x is 0 / 2 =
    // 0 and y is 2 / 2 = 1.
    static constexpr std::string_view names[] = {"bottomLeft", "bottom",  "bottomRight", "left",    "center",
                                                 "right",      "topLeft", "top",         "topRight"};
    if (json.IsArray() && json.Count() == 4) return Read<Rect>(json);
    // Four numbers give both anchors; other values that aren't text give one point for both.
    if (!json.IsText()) return {Read<Vec2>(json), Read<Vec2>(json)};
    const auto index = std::ranges::find(names, json.AsText()) - names;
    if (index == std::ssize(names)) json.Fail("no anchor is named [" + json.AsText() + "]");
    const Vec2 anchor{float(index % 3) / 2, float(index / 3) / 2};
    return {anchor, anchor};
}

const Field* FieldOf(const Component& component, std::string_view key) { return component.GetClass().GetFields()->Find(key); }
bool IsWired(const Type& type, const void* value) {
    if (type.kind == FieldKind::Ref) return type.count(value);
    // Only references and lists of them can lack a target. An empty list counts as not wired, and
    // so does one with an empty entry.
    if (type.kind != FieldKind::List || type.element->kind != FieldKind::Ref) return true;
    for (int i = 0; i < type.count(value); ++i)
        if (!IsWired(*type.element, type.at(value, i))) return false;
    return type.count(value) > 0;
}

bool IsReference(const Type& type) { return (type.kind == FieldKind::List ? type.element->kind : type.kind) == FieldKind::Ref; }

// Returns the components of the object in which a template sets the field `key`: the one that it names under "component", if that has such
// a field, or else all that have one. If the key can also stand for a whole component, as "sprite" does for an Image, fields that refer to
// other objects don't count.
List<Component*> TakersOf(const SceneObject& object, std::string_view key) {
    const bool isShorthand = ComponentClass::BroughtBy(key);
    const List<Component*> takers = object.Components().Where([&](const Component* component) {
        const Field* field = FieldOf(*component, key);
        return field && !(isShorthand && IsReference(*field->type));
    });
    return takers.Contains(object.View().Get()) ? List<Component*>{object.View().Get()} : takers;
}

// Finds the nearest descendant of that name, level by level. It doesn't search inside other views, whose objects belong to them.
SceneObject* FindOwn(const SceneObject& owner, std::string_view name) {
    // The owner's own children are searched although it may have a view itself. Further down, an
    // object with a view can be found, but its children can't.
    for (List<SceneObject*> level = owner.Children(), next; !level.IsEmpty(); level = std::exchange(next, {})) {
        const List<SceneObject*> found = level.Where([&](const SceneObject* object) { return object->Name() == name; });
        if (found.Count() > 1) Throw("[" + found[0]->Path() + "] and [" + found[1]->Path() + "] have one name on one level");
        if (!found.IsEmpty()) return found[0];
        for (const SceneObject* object : level)
            if (!object->View()) next.AddRange(object->Children());
    }
    return nullptr;
}

// The object itself is tried first, then its components in order, up to the first one that the
// type accepts.
bool TryBind(void* reference, const Type& type, SceneObject& target) {
    return type.bind(reference, &target) || target.Components().Any([&](Component* component) { return type.bind(reference, component); });
}

void Bind(void* reference, const Type& type, SceneObject& target) {
    if (!TryBind(reference, type, target)) Throw("[" + target.Path() + "] has no " + TypeName(*type.info));
}

SceneObject& Follow(const SceneObject& from, const JsonValue& path) {
    const Ref<SceneObject> found = from.Find(path.AsText());
    if (!found) path.Fail("there is no object [" + path.AsText() + "] in [" + from.Path() + "]");
    return *found;
}

// Fills a list field with the objects name0, name1, … or, if there are none, with the children of the object called `name`.
template <class Finder> void BindList(void* list, const Type& type, const std::string& name, Finder find) {
    // The count is also the next number: with star0 and star1 the loop ends at a count of 2. The
    // list is cleared so that old entries don't shift the numbers.
    type.clear(list);
    while (SceneObject* item = find(name + std::to_string(type.count(list)))) Bind(type.add(list, {}), *type.element, *item);
    // If star0 and star2 exist, the count is 1 here and star2 is found, so star1 is reported.
    if (find(name + std::to_string(type.count(list) + 1)))
        Throw("[" + name + std::to_string(type.count(list)) + "] is missing from its list");
    if (const SceneObject* parent = type.count(list) ? nullptr : find(name))
        for (SceneObject* item : parent->Children()) Bind(type.add(list, {}), *type.element, *item);
}

// Ignores case and goes up through the base classes, so a field `button` also matches a class
// derived from Button.
bool IsNamedLike(std::string_view key, const Component& component) {
    for (const Fields* fields = component.GetClass().GetFields(); fields; fields = fields->base)
        if (strcasecmp(std::string(key).c_str(), fields->className) == 0) return true;
    return false;
}

}

const JsonValue* TemplateBuilder::Scope::Find(std::string_view name) const {
    const JsonValue* found = values.Find(name);
    return found || !outer ? found : outer->Find(name);
}

SceneObject* TemplateBuilder::Build(const TemplateNode& top) {
    SceneObject& prototype = BuildOne(top, top.name, nullptr, {});
    for (const Built& one : built) SetFields(*one.object, one.keys);
    for (const Built& one : built)
        for (Component* component : one.object->components) AtPlaceOf(one.keys, [&] { WireByName(*component); });
    // `built` lists parents before their descendants, so going backwards calls the lower objects
    // first. The components are copied because OnTemplateBuilt may add some.
    for (int i = built.Count() - 1; i >= 0; --i)
        for (Component* component : List(built[i].object->components)) AtPlaceOf(built[i].keys, [&] { component->OnTemplateBuilt(); });
    return &prototype;
}

List<std::string> TemplateBuilder::MissingReferences(const Component& component) {
    List<std::string> missing;
    if (const Fields* fields = component.GetClass().GetFields())
        for (const Field& field : fields->all) {
            const void* value = field.In(component.FieldsOrigin());
            if (!IsWired(*field.type, value) && !component.IsOptional(value)) missing.Add(std::string(field.key));
        }
    return missing;
}

JsonValue TemplateBuilder::Filled(const JsonValue& value, const Scope& scope) {
    // Each copied value is charged to one budget for the whole build, so nested repeats and params
    // can't multiply without limit.
    if ((bytesLeft -= sizeof value) < 0) value.Fail("the template is too large");
    if (value.IsText()) return FilledText(value, scope);
    JsonValue filled = value.IsArray() ? JsonValue::Array() : value.IsObject() ? JsonValue::Object() : value;
    // The copy keeps the place of its source, so a later fault names the right file and line.
    filled.SetPlace(value);
    if (value.IsArray()) {
        filled.Items().Reserve(value.Count());
        for (const JsonValue& item : value.Items()) filled.Add(Filled(item, scope));
    }
    if (value.IsObject()) {
        filled.Members().Reserve(value.Count());
        for (const auto& [key, member] : value.Members()) filled.Members().Add({key, Filled(member, scope)});
    }
    return filled;
}

JsonValue TemplateBuilder::FilledText(const JsonValue& value, const Scope& scope) {
    const auto lookUp = [&](const std::string& name) -> const JsonValue& {
        const JsonValue* found = scope.Find(name);
        if (!found) value.Fail("there is no param [" + name + "]");
        if ((bytesLeft -= 64 * std::ssize(found->ToText())) < 0) value.Fail("the template is too large");
        return *found;
    };
    std::string text = value.AsText();
    // A text that is nothing but `$name` becomes the param itself, so a number or an object keeps
    // its type. `${name}` within a text inserts the param as text.
    if (text.starts_with('$') && IsWord(std::string_view(text).substr(1))) return lookUp(text.substr(1));

    JsonValue filled = value;
    for (auto start = text.find("${"); start != text.npos; start = text.find("${", start)) {
        const auto end = text.find('}', start);
        const std::string name = text.substr(start + 2, end - start - 2);
        if (end == text.npos || !IsWord(name)) { // such as "${0}", a price in dollars that the code fills in
            start += 2;
            continue;
        }
        const JsonValue& param = lookUp(name);
        const std::string inserted = param.IsText() ? param.AsText() : param.ToText();
        filled = text.replace(start, end + 1 - start, inserted);
        filled.SetPlace(param.File().empty() ? value : param);
        // The search goes on behind the inserted text, so a `${` that came from a param isn't
        // filled again. With n = 5, `x${n}y` becomes `x5y` and `start` goes from 1 to 2.
        start += inserted.size();
    }
    return filled;
}

void TemplateBuilder::BuildAll(const TemplateNode& node, SceneObject& parent, const Scope& outer) {
    // `if` leaves the node out when its value is false, `unless` when it is true. Both are read in
    // the outer scope, where the node's own params don't exist yet.
    for (const auto& [key, isLeftOut] : {std::pair{"if", false}, {"unless", true}})
        if (const JsonValue* param = node.keys.Find(key); param && Filled(*param, outer).AsBool() == isLeftOut) return;
    const JsonValue* repeat = node.keys.Find("repeat");
    const int count = repeat ? Filled(*repeat, outer).AsInt() : 1;
    const Vec2 step = Read<Vec2>(Filled(node.keys["step"], outer));
    for (int index = 0; index < count; ++index) {
        if (built.Count() >= TemplateNode::MaxObjects) node.keys.Fail("the template has too many objects");
        // With a repeat of 2, the copies see index 0 and 1 and number 1 and 2, and get names such
        // as star0 and star1, which BindList can collect.
        const Scope scope{&outer, repeat ? JsonValue::Object({{"index", index}, {"number", index + 1}}) : JsonValue::Object()};
        SceneObject& object = BuildOne(node, repeat ? node.name + std::to_string(index) : node.name, &parent, scope);
        // With `at` 10 and a step of 40, the copies stand at 10, 50 and 90.
        object.SetAnchoredPosition(object.AnchoredPosition() + step * float(index));
    }
}

SceneObject& TemplateBuilder::BuildOne(const TemplateNode& node, std::string name, SceneObject* parent, Scope scope) {
    // Each param is filled before it is stored, so it can use earlier params and an outer one of
    // its own name: `title` given as `$title` takes the outer title.
    for (const JsonValue::Member& param : node.params.Members())
        AtPlaceOf(param.value, [&] { scope.values.Set(param.key, Filled(param.value, scope)); });
    JsonValue keys = JsonValue::Object();
    keys.SetPlace(node.keys);
    keys.Members().Reserve(node.keys.Count());
    for (const JsonValue::Member& key : node.keys.Members())
        AtPlaceOf(key.value, [&] {
            // A null value, also one from a param, removes the key as if it weren't given.
            if (JsonValue value = Filled(key.value, scope); !value.IsNull()) keys.Members().Add({key.key, std::move(value)});
        });

    auto& object = *new SceneObject(std::move(name));
    // The parent comes first, since sizes and anchors are worked out from it.
    if (parent) object.Enter(*parent);
    SetRectangle(object, keys);
    AddComponents(object, keys);
    built.Add({&object, std::move(keys)});
    for (const Ptr<TemplateNode>& child : node.children) AtPlaceOf(child->keys, [&] { BuildAll(*child, object, scope); });
    return object;
}

void TemplateBuilder::SetRectangle(SceneObject& object, const JsonValue& keys) {
    // The pivot is read before the other keys, because SetOffsets needs it for a `stretch` that
    // may stand earlier in the template.
    if (const JsonValue* pivot = keys.Find("pivot")) AtPlaceOf(*pivot, [&] { ReadContent(*pivot, object.pivot); });
    for (const JsonValue::Member& member : keys.Members()) {
        if (!IsObjectKey(member.key)) continue;
        AtPlaceOf(member.value, [&] {
            const auto& [key, value] = member;
            if (key == "name") object.name = value.AsText();
            // Set directly: SetActive does nothing on an object without a parent, such as the top
            // one.
            if (key == "active") object.isActive = value.AsBool();
            if (key == "at") object.SetAnchoredPosition(Read<Vec2>(value));
            if (key == "size") object.SetSizeDelta(Read<Vec2>(value));
            if (key == "scale") object.SetScale(Read<Vec2>(value));
            if (key == "rotation") object.SetLocalEulerAngles(Read<Vec3>(value));
            if (key == "anchor") object.SetAnchors(ReadAnchors(value).min, ReadAnchors(value).max);
            if (key == "stretch") {
                const Rect margins = value.Count() == 4 ? Read<Rect>(value) : Rect{Read<Vec2>(value), Read<Vec2>(value)};
                object.SetAnchors({0, 0}, {1, 1});
                // Margins of 10 at the left and 30 at the right in a parent 200 wide give offsets
                // of 10 and -30, a sizeDelta of -40 and a width of 160.
                object.SetOffsets(margins.min, -margins.max);
            }
        });
    }
}

void TemplateBuilder::AddComponents(SceneObject& object, const JsonValue& keys) {
    if (const JsonValue* name = keys.Find("component"))
        AtPlaceOf(*name, [&] {
            const ComponentClass* viewClass = ComponentClass::Find(name->AsText());
            if (!viewClass) name->Fail("no component class is named [" + name->AsText() + "]");
            // Comes before the other components, since TakersOf prefers the view for keys that it
            // has.
            object.view = &object.Attach(*viewClass);
        });
    // A key that names a class adds it, unless a component already has a field of that name or the
    // view is of this class.
    for (const auto& [key, value] : keys.Members())
        if (const ComponentClass* named = ComponentClass::Find(key); named && TakersOf(object, key).IsEmpty())
            if (!object.view || named != &object.view->GetClass()) object.Attach(*named);
    // A separate loop, so that the named classes are there already: an Image given under its name
    // after `sprite` takes that key, and no second one is brought.
    for (const auto& [key, value] : keys.Members())
        if (const ComponentClass* brought = ComponentClass::BroughtBy(key); brought && TakersOf(object, key).IsEmpty())
            object.Attach(*brought);
}

void TemplateBuilder::SetFields(SceneObject& object, const JsonValue& keys) {
    const auto give = [&](const std::string& key, const JsonValue& value) {
        const List<Component*> takers = TakersOf(object, key);
        // If "component" names a class that doesn't exist, the key may belong to that class. So only the missing class is logged, not the
        // key.
        if (takers.IsEmpty() && !object.view && keys.Contains("component")) return;
        if (takers.IsEmpty()) value.Fail("[" + object.Path() + "] has no field, param or component class named [" + key + "]");
        if (takers.Count() > 1) value.Fail("several components of [" + object.Path() + "] have [" + key + "]: give it under its class");
        SetField(*takers[0], key, value);
    };
    for (const JsonValue::Member& member : keys.Members()) {
        Component* named = object.components.Find([&](const Component* component) { return component->GetClass().Name() == member.key; });
        if (!named && member.key != "wire" && IsObjectKey(member.key)) continue;
        AtPlaceOf(member.value, [&] {
            if (!named && member.key != "wire") return give(member.key, member.value);
            for (const JsonValue::Member& inner : member.value.Members())
                AtPlaceOf(inner.value, [&] { named ? SetField(*named, inner.key, inner.value) : give(inner.key, inner.value); });
        });
    }
}

void TemplateBuilder::SetField(Component& component, std::string_view key, const JsonValue& value) {
    const Field* field = FieldOf(component, key);
    if (!field) value.Fail(component.GetClass().Name() + " has no field [" + std::string(key) + "]");
    const SceneObject& owner = component.OwnerSceneObject();
    void* target = field->In(component.FieldsOrigin());
    // Recorded before the value is read, so a reference given as an empty path stays as it is and
    // WireByName doesn't fill it.
    if (IsReference(*field->type)) givenReferences.Add(target);

    if (IsReference(*field->type) && field->type->kind == FieldKind::List && value.IsText()) {
        BindList(target, *field->type, value.AsText(), [&](const std::string& path) { return owner.Find(path).Get(); });
        // The list may stay empty if the named object exists and has no children. Follow fails if
        // there is no such object.
        if (!field->type->count(target)) Follow(owner, value);
        return;
    }
    const auto wire = [&](void* reference, const Type& type, const JsonValue& path) {
        AtPlaceOf(path, [&] {
            if (!path.AsText().empty()) Bind(reference, type, Follow(owner, path));
        });
    };
    ReadJsonValue(value, target, *field->type, {.isStrict = true, .wire = {this, wire}});
}

void TemplateBuilder::WireByName(Component& component) {
    const SceneObject& owner = component.OwnerSceneObject();
    for (const Field& field : component.GetClass().GetFields()->all) {
        void* target = field.In(component.FieldsOrigin());
        if (!IsReference(*field.type) || givenReferences.Contains(target)) continue;
        if (field.type->kind == FieldKind::List) {
            BindList(target, *field.type, std::string(field.key), [&](const std::string& name) { return FindOwn(owner, name); });
            continue;
        }
        // A component on the same object comes before descendants. The test binds too, and the
        // search ends at the first one that fits.
        const auto isBeside = [&](Component* other) {
            return other != &component && IsNamedLike(field.key, *other) && field.type->bind(target, other);
        };
        if (owner.components.Any(isBeside)) continue;
        SceneObject* found = FindOwn(owner, field.key);
        // An optional field ignores a found object that doesn't fit; for a required one Bind
        // throws.
        if (found && component.IsOptional(target)) TryBind(target, *field.type, *found);
        else if (found) Bind(target, *field.type, *found);
    }
}

}
