#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Routine.h"

namespace Com::Velquor {

class Component;
class SceneObject;

// A member function that animation clips and SendMessage call by name. It has no parameter, or one bool, number or text.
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

// A class of component. COMPONENT(LowCoinsPopup) in the class's .cpp file lets templates use it by name.
class ComponentClass {
public:
    using Maker = Component* (*)();

    ComponentClass(std::string name, const std::type_info& type, const Fields& (*fields)(), void (*addCalls)(List<NamedCall>&), Maker make);
    ComponentClass(const ComponentClass&) = delete;

    static const ComponentClass* Find(std::string_view name);
    // Returns the class of a component. If it has no COMPONENT line, it is added here, and has no fields.
    static const ComponentClass& Of(const std::type_info& type, Maker make);
    // The class whose COMPONENT_KEY line names this template key, such as "sprite", or null.
    static const ComponentClass* BroughtBy(std::string_view key);
    bool ComesWith(std::string_view key) const;

    const std::string& Name() const { return name; }
    // The members that a template can fill. Null if the class isn't declared with COMPONENT.
    const Fields* GetFields() const { return fields ? &fields() : nullptr; }
    // The functions that animation clips can call by name, including those of the base classes.
    const List<NamedCall>& Calls() const { return calls; }
    // The number of the class, counted from 0. `ComponentAs` uses it as an index, to find quickly what it knows of the class.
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
    // Whether the class may override OnStart, OnUpdate and OnLateUpdate. If it doesn't, the empty function of the base class is called
    // once, and sets this to false.
    mutable bool hasHook[3] = {true, true, true};
};

// One part of a scene object's look or behaviour. The constructor runs before the component has its object and the template's values, so
// set the component up in OnWake instead.
class Component : public Object {
public:
    SceneObject& OwnerSceneObject() const { return *sceneObject; }
    const ComponentClass& GetClass() const { return *componentClass; }

    bool IsEnabled() const { return isEnabled; }
    void SetEnabled(bool enabled);
    // True between OnEnable and OnDisable: the component is enabled, and its object and all objects above it are active.
    bool IsActiveAndEnabled() const { return isRunning; }
    // A quick test whether the component is a Visual.
    bool IsVisual() const { return isVisual; }
    // Disables the component now, and removes it from its object at the end of the frame.
    void RemoveFromObject();

    // Runs a routine, and ends it if the object is deactivated.
    Running Start(Routine routine);
    void StopAllRoutines();

    // True if every reference in FIELDS is set, except those in OPTIONAL. A list must have items, and all of them must be set.
    virtual bool IsValidComponent();
    // One line "name = value" for each field.
    std::string DescribeFields() const;
    // The address of the whole component. The offsets of its FIELDS count from there.
    void* FieldsOrigin() const { return const_cast<void*>(dynamic_cast<const void*>(this)); }

    // Calls a function by its name, as animation clips do. Returns false if the class doesn't list this function with CALLS.
    bool Call(std::string_view function, std::string_view argument = {});
    bool HasCall(std::string_view function) const;
    static void AddCalls(List<NamedCall>&) {}

protected:
    // Called once when a template is built, after all its values are set, to check them and to derive others. It isn't called for the
    // template's instances, which copy its objects and FIELDS.
    virtual void OnTemplateBuilt() {}
    // Called once, when the object first becomes active, even if the component is disabled. It is called for children before their parent,
    // and for the object's `View` after its other components. If the object never becomes active, no hook is called at all.
    virtual void OnWake() {}
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    // OnChildrenChanged, OnParentChanged and OnRectSizeChanged are called only while the component is active and enabled. Children have
    // changed if one was added, removed, moved in order, activated or deactivated.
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

    // Override these three hooks like the others, but never call the base versions, as these switch the hook off for the whole class.
    // OnStart comes once, after the first layout and before the first OnUpdate.
    virtual void OnStart() { componentClass->hasHook[StartHook] = false; }
    virtual void OnUpdate() { componentClass->hasHook[UpdateHook] = false; }
    virtual void OnLateUpdate() { componentClass->hasHook[LateUpdateHook] = false; }

    // Calls OnWake, OnEnable or OnDisable if the activity of the object or of this component has changed.
    void Synchronize();
    bool Finish();

    const ComponentClass* componentClass = nullptr;
    SceneObject* sceneObject = nullptr;
    Component* twin = nullptr; // the component's copy, while the object is being cloned
    List<Running> routines;
    bool isEnabled = true, isAwake = false, isRunning = false, hasStarted = false, isFinished = false, isRemoved = false;
    bool isListed[3] = {}, isVisual = false;

    FIELDS(Component, void, isEnabled)
};

// The memory of `ComponentAs<T>`: for each class of component, the byte of the component at which its T begins.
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

// The component as a T, which may be another class or an interface, or null if it is no T. Does a dynamic_cast, which is slow, only once
// for each class of component.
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

// OPTIONAL(icon, badge), above FIELDS, lists references that a template may leave out.
#define OPTIONAL(...)                                                                                                                      \
protected:                                                                                                                                 \
    bool IsOptional(const void* askedField) const override { return Base::IsOptional(askedField) EACH(OPTIONAL_ONE, __VA_ARGS__); }        \
                                                                                                                                           \
private:
#define OPTIONAL_ONE(member) || askedField == &this->member

// CALLS(Class, AnimationComplete), above FIELDS, lists functions that animation clips and SendMessage call by name.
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

// COMPONENT(Class) in the class's .cpp file lets templates use the class. The file must include the headers of all types in its FIELDS.
#define COMPONENT(Class)                                                                                                                   \
    static_assert(std::is_same_v<Class::FieldsOwner, Class>, #Class " needs a FIELDS line of its own");                                    \
    static const ::Com::Velquor::ComponentClass componentClassOf##Class(#Class, typeid(Class), &Class::FieldsOf<>, &Class::AddCalls,       \
                                                                        []() -> ::Com::Velquor::Component* { return new Class; });

// COMPONENT_KEY(Image, sprite), below COMPONENT, gives an Image to each object in a template that has the key "sprite".
#define COMPONENT_KEY(Class, key) static const bool key##Brings##Class = componentClassOf##Class.ComesWith(#key);
