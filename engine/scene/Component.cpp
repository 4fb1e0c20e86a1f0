/*
 * Keeps the register of component classes and takes components through their life. Class objects
 * enter themselves on construction and are found by name, template key or C++ type. `SetEnabled`,
 * `RemoveFromObject` and `Finish` change flags and rely on `Synchronize`, which compares these
 * with what has already run and calls the hooks that are due.
 */
#include "engine/scene/Component.h"

#include "engine/core/Json.h"
#include "engine/core/TypeName.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneHooks.h"
#include "engine/scene/TemplateBuilder.h"

#include <charconv>

namespace Com::Velquor {

namespace {

struct Registry {
    List<const ComponentClass*> all;
    Dictionary<std::string, const ComponentClass*> byName, byKey;
};

// Made on first use, because the static objects of COMPONENT register from many files in no fixed
// order. It is never freed, so it outlives them all.
Registry& Classes() {
    static auto& registry = *new Registry;
    return registry;
}

std::string Describe(const Type& type, const void* value) {
    if (type.kind == FieldKind::Text) return FieldOps::As<std::string>(value);
    if ((type.kind == FieldKind::Ref || type.kind == FieldKind::Ptr) && !type.count(value)) return "";
    if (type.kind == FieldKind::Ref) {
        auto* object = static_cast<Object*>(type.at(value, 0));
        if (const auto* component = dynamic_cast<Component*>(object)) object = &component->OwnerSceneObject();
        const auto* sceneObject = dynamic_cast<SceneObject*>(object);
        return (sceneObject ? sceneObject->Name() + " " : "") + "(" + TypeName(*type.info) + ")";
    }
    if (type.kind != FieldKind::List) return WriteJson(value, type);
    std::string items;
    for (int i = 0; i < type.count(value); ++i) items += (i ? ", " : "") + Describe(*type.element, type.at(value, i));
    return "[" + items + "]";
}

}

double NamedCall::Number(std::string_view argument) {
    double number = argument == "true";
    // On text that is no number, from_chars leaves `number` as it is: 1 for "true", otherwise 0.
    // "12px" gives 12. The clamp below turns "1e12" into 2147483647, as converting a double that
    // doesn't fit an int is undefined.
    std::from_chars(argument.data(), argument.data() + argument.size(), number);
    return std::isnan(number) ? 0 : std::clamp<double>(number, INT32_MIN, INT32_MAX);
}

ComponentClass::ComponentClass(std::string className, const std::type_info& type, const Fields& (*fields)(),
                               void (*addCalls)(List<NamedCall>&), Maker make)
    : name(std::move(className)), type(type), fields(fields), make(make) {
    addCalls(calls);
    // Taken before `Add`, so that the number is the class's index in `all`.
    number = Classes().all.Count();
    Classes().all.Add(this);
    // A class made by `Of` has no fields and stays out of `byName`, so `Find` doesn't return it.
    if (!fields) return;
    if (Find(name)) Throw("Two component classes are named " + name);
    Classes().byName.Set(name, this);
}

const ComponentClass* ComponentClass::Find(std::string_view name) { return Classes().byName.Get(name); }
const ComponentClass* ComponentClass::BroughtBy(std::string_view key) { return Classes().byKey.Get(key); }

const ComponentClass& ComponentClass::Of(const std::type_info& type, Maker make) {
    const ComponentClass* known = Classes().all.Find([&](const ComponentClass* other) { return other->type == type; });
    return known ? *known : *new ComponentClass(TypeName(type), type, nullptr, Component::AddCalls, make);
}

void PlacesInComponents::Grow() {
    const int grown = Classes().all.Count();
    int* larger = new int[grown];
    // Keeps the known places and marks the new ones Unknown, so that `ComponentAs` works them out
    // when first asked. A reference from `In` is dead after this.
    std::fill_n(std::copy_n(places, count, larger), grown - count, Unknown);
    delete[] std::exchange(places, larger);
    count = grown;
}

bool ComponentClass::ComesWith(std::string_view key) const {
    Classes().byKey.Set(key, this);
    return true;
}

void Component::SetEnabled(bool enabled) {
    if (std::exchange(isEnabled, enabled) == enabled) return;
    Scene::Touch();
    Synchronize();
}

void Component::RemoveFromObject() {
    // A second call must not queue the component again.
    if (std::exchange(isRemoved, true)) return;
    SceneHooks::RemoveLater(*this);
    SetEnabled(false);
}

Running Component::Start(Routine routine) {
    routines.RemoveAll([](const Running& running) { return !running; });
    // The handle is taken before the routine is moved away below.
    routines.Add({routine.state});
    return Routines::Start(std::move(routine));
}

void Component::StopAllRoutines() {
    // The list is emptied first, so that a routine started while the others stop doesn't change
    // the list being walked.
    for (Running& running : std::exchange(routines, {})) running.Stop();
}

void Component::Synchronize() {
    if (!sceneObject) return;
    // Tested again after OnWake, which may itself deactivate the object or finish the component.
    const auto isLive = [&] { return sceneObject->isActiveInHierarchy && !isFinished; };
    if (isLive() && !std::exchange(isAwake, true)) Guarded([&] { OnWake(); });

    const bool shouldRun = isLive() && isEnabled;
    // The flag changes before the hook runs. If OnEnable calls `SetEnabled(false)`, the nested
    // call sees a running component and calls OnDisable, instead of repeating OnEnable.
    if (std::exchange(isRunning, shouldRun) == shouldRun) return;
    if (shouldRun) SceneHooks::Enlist(*this);
    Guarded([&] { shouldRun ? OnEnable() : OnDisable(); });
}

bool Component::Finish() {
    // True only the first time, which lets `RunDestructions` repeat its round until no component
    // is newly finished.
    if (std::exchange(isFinished, true)) return false;
    StopAllRoutines();
    // As `isFinished` is set, this calls OnDisable if the component was running, and so before
    // OnDestroy.
    Synchronize();
    if (isAwake) Guarded([&] { OnDestroy(); });
    return true;
}

bool Component::IsValidComponent() { return TemplateBuilder::MissingReferences(*this).IsEmpty(); }

// Finds `isEnabled` by its address and leaves it out. A class without fields gives an empty text.
std::string Component::DescribeFields() const {
    std::string lines;
    if (const Fields* fields = componentClass->GetFields())
        for (const Field& field : fields->all)
            if (field.In(FieldsOrigin()) != &isEnabled)
                lines += std::string(field.key) + " = " + Describe(*field.type, field.In(FieldsOrigin())) + "\n";
    return lines;
}

bool Component::Call(std::string_view function, std::string_view argument) {
    const NamedCall found = componentClass->calls.Find([&](const NamedCall& call) { return call.name == function; });
    if (found.call) Guarded([&] { found.call(*this, argument); });
    // Tells whether the name is listed; what the function itself returns is dropped.
    return found.call;
}

bool Component::HasCall(std::string_view function) const {
    return componentClass->calls.Any([&](const NamedCall& call) { return call.name == function; });
}

}
