#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Routine.h"

namespace Com::Velquor {

class Component;
class SceneObject;

// A member function that animation clips and messages call by name, with nothing or one bool, number or text.
struct NamedCall {
    const char* name;
    void (*call)(Component& component, std::string_view argument);

    template <class C, class R> static void Invoke(Component& component, R (C::*method)(), std::string_view) {
        (static_cast<C&>(component).*method)();
    }
    template <class C, class R, class A> static void Invoke(Component& component, R (C::*method)(A), std::string_view argument) {
        using Plain = std::remove_cvref_t<A>;
        if constexpr (std::is_arithmetic_v<Plain> || std::is_enum_v<Plain>) (static_cast<C&>(component).*method)(Plain(Number(argument)));
        else (static_cast<C&>(component).*method)(Plain(argument));
    }
    // Reads an argument as a number; "true" is 1.
    static double Number(std::string_view argument);
};

// One class of component, known by name: COMPONENT(LowCoinsPopup) in its .cpp.
class ComponentClass {
public:
    using Maker = Component* (*)();

    ComponentClass(std::string name, const std::type_info& type, const Fields& (*fields)(), void (*addCalls)(List<NamedCall>&), Maker make);
    ComponentClass(const ComponentClass&) = delete;

    static const ComponentClass* Find(std::string_view name);
    // A class without a COMPONENT line can be added by code, but has no fields and no calls.
    static const ComponentClass& Of(const std::type_info& type, Maker make);
    // The class whose COMPONENT_KEY is this template key, such as "sprite", or null.
    static const ComponentClass* BroughtBy(std::string_view key);
    bool ComesWith(std::string_view key) const;

    const std::string& Name() const { return name; }
    // Null without a COMPONENT line.
    const Fields* GetFields() const { return fields ? &fields() : nullptr; }
    // Includes the calls of its base classes.
    const List<NamedCall>& Calls() const { return calls; }
    // The classes are numbered from 0.
    int Number() const { return number; }

private:
    friend class Component;
    friend class SceneObject;
    friend class SceneHooks;

    std::string name;
    const std::type_info& type;
    const Fields& (*fields)();
    Maker make;
    int number = 0;
    List<NamedCall> calls;
    // One flag for each frame hook. It is cleared when the class turns out not to override the hook.
    mutable bool hasHook[3] = {true, true, true};
};

// A behaviour or a look on a scene object. Its constructor can't use the object or the template's fields yet: begin in OnWake.
class Component : public Object {
public:
    SceneObject& OwnerSceneObject() const { return *sceneObject; }
    const ComponentClass& GetClass() const { return *componentClass; }

    bool IsEnabled() const { return isEnabled; }
    void SetEnabled(bool enabled);
    // Enabled, on an object that is active in the hierarchy: between OnEnable and OnDisable.
    bool IsActiveAndEnabled() const { return isRunning; }
    // Whether it is a Visual: the painter asks this of every component in every frame, where a cast would be too slow.
    bool IsVisual() const { return isVisual; }
    // Disables the component now and takes it off its object at the frame's end.
    void RemoveFromObject();

    // Runs a routine that also ends when the object is deactivated.
    Running Start(Routine routine);
    void StopAllRoutines();

    // True when every reference in FIELDS is wired, but for the OPTIONAL ones. A list must be neither empty nor have gaps.
    virtual bool IsValidComponent();
    // One line "name = value" for each field.
    std::string DescribeFields() const;
    // The address of the component as its own class, from which the offsets of its FIELDS count.
    void* FieldsOrigin() const { return const_cast<void*>(dynamic_cast<const void*>(this)); }

    // Calls a function that a CALLS line names, as animation clips do. False if there is none.
    bool Call(std::string_view function, std::string_view argument = {});
    bool HasCall(std::string_view function) const;
    static void AddCalls(List<NamedCall>&) {}

protected:
    // Called once for a template, not for its instances, after all fields are set and wired: the place to check them and to derive others.
    // Instances are copies of the template's objects and FIELDS.
    virtual void OnTemplateBuilt() {}
    // Called once, when the object first becomes active, even if the component is disabled. Children wake before their parent, a view after
    // the other components of its object. An object that was never active gets no hook at all.
    virtual void OnWake() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    // These three are called only on a component that is active and enabled. OnChildrenChanged: a child was added, removed, moved in order,
    // activated or deactivated.
    virtual void OnChildrenChanged() {}
    virtual void OnParentChanged() {}
    virtual void OnRectSizeChanged() {}
    virtual bool IsOptional(const void*) const { return false; }

private:
    friend class SceneObject;
    friend class SceneHooks;
    friend class TemplateBuilder;
    friend class Visual;
    enum Hook { StartHook, UpdateHook, LateUpdateHook };

    // Override these three like the others. They are private because the base versions note that a class doesn't override them.
    // OnStart comes once, after the first layout pass and before the first OnUpdate.
    virtual void OnStart() { componentClass->hasHook[StartHook] = false; }
    virtual void OnUpdate() { componentClass->hasHook[UpdateHook] = false; }
    virtual void OnLateUpdate() { componentClass->hasHook[LateUpdateHook] = false; }

    // Calls OnWake, OnEnable or OnDisable if the activity of the object or of this component has changed.
    void Synchronize();
    bool Finish();

    const ComponentClass* componentClass = nullptr;
    SceneObject* sceneObject = nullptr;
    Component* twin = nullptr; // its copy, while one is being made
    List<Running> routines;
    bool isEnabled = true, isAwake = false, isRunning = false, hasStarted = false, isFinished = false, isRemoved = false;
    bool isListed[3] = {}, isVisual = false;

    FIELDS(Component, void, isEnabled)
};

// Caches where one class or interface lies within each class of component, by the classes' numbers.
class PlacesInComponents {
public:
    static constexpr int Unknown = INT32_MIN, None = INT32_MAX;

    int& In(const ComponentClass& componentClass) {
        if (componentClass.Number() >= count) Grow();
        return places[componentClass.Number()];
    }

private:
    void Grow();

    int* places = nullptr;
    int count = 0;
};

// The component as another class or interface; null when it is none. A scene is searched so often that a dynamic_cast, which compares
// the names of classes, is made only once for each class of component.
template <class T> T* ComponentAs(Component* component) {
    static constinit PlacesInComponents places;
    int& place = places.In(component->GetClass());
    if (place == PlacesInComponents::Unknown) {
        T* found = dynamic_cast<T*>(component);
        place = found ? int(reinterpret_cast<char*>(found) - reinterpret_cast<char*>(component)) : PlacesInComponents::None;
    }
    return place == PlacesInComponents::None ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(component) + place);
}

}

// OPTIONAL(icon, badge), above FIELDS: references that a template may leave out.
#define OPTIONAL(...)                                                                                                                      \
protected:                                                                                                                                 \
    bool IsOptional(const void* askedField) const override { return Base::IsOptional(askedField) EACH(OPTIONAL_ONE, __VA_ARGS__); }        \
                                                                                                                                           \
private:
#define OPTIONAL_ONE(member) || askedField == &this->member

// CALLS(Class, AnimationComplete), above FIELDS: the functions that animation clips call by name.
#define CALLS(Class, ...)                                                                                                                  \
public:                                                                                                                                    \
    template <class CallsSelf = Class> static void AddCalls(::Com::Velquor::List<::Com::Velquor::NamedCall>& allCalls) {                   \
        EACH(CALLS_ONE, __VA_ARGS__)                                                                                                       \
        Base::AddCalls(allCalls);                                                                                                          \
    }                                                                                                                                      \
                                                                                                                                           \
private:
#define CALLS_ONE(function)                                                                                                                \
    allCalls.Add({#function, [](::Com::Velquor::Component& called, std::string_view argument) {                                            \
                      ::Com::Velquor::NamedCall::Invoke(called, &CallsSelf::function, argument);                                           \
                  }});

// COMPONENT(Class), in its .cpp, makes a class known to templates. The classes of its fields are included there.
#define COMPONENT(Class)                                                                                                                   \
    static_assert(std::is_same_v<Class::FieldsOwner, Class>, #Class " needs a FIELDS line of its own");                                    \
    static const ::Com::Velquor::ComponentClass componentClassOf##Class(#Class, typeid(Class), &Class::FieldsOf<>, &Class::AddCalls,       \
                                                                        []() -> ::Com::Velquor::Component* { return new Class; });

// COMPONENT_KEY(Image, sprite), below COMPONENT: an object that gives this field gets the component without naming it.
#define COMPONENT_KEY(Class, key) static const bool key##Brings##Class = componentClassOf##Class.ComesWith(#key);
