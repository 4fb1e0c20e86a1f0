#pragma once
#include "engine/scene/SceneObject.h"
#include "framework/core/GameEngine.h"
#include "framework/core/pooling/IObjectPoolManager.h"

namespace Com::Velquor::Pelmont {

// A parameter that takes a scene object or any of its components. It may be empty.
class SceneTarget : public Ref<SceneObject> {
public:
    SceneTarget(std::nullptr_t) {}
    SceneTarget(SceneObject* object) : Ref(object) {}
    SceneTarget(SceneObject& object) : Ref(&object) {}
    SceneTarget(const Ref<SceneObject>& object) : Ref(object) {}
    SceneTarget(const Component* component) : Ref(component ? &component->OwnerSceneObject() : nullptr) {}
    template <class T> SceneTarget(const Ref<T>& component) : SceneTarget(dynamic_cast<const Component*>(component.Get())) {}
};

// Frequent operations on scene objects. A missing target is skipped unless a comment says otherwise.
namespace SceneObjectExtensions {

// Throws if `target` is empty.
inline void ToggleVisibility(SceneTarget target, bool isVisible) { target->SetActive(isVisible); }
template <class T> void ToggleVisibilityForEach(const List<Ref<T>>& targets, bool isVisible) {
    for (const SceneTarget target : targets)
        if (target) target->SetActive(isVisible);
}
void ToggleAllChildrenVisibility(SceneTarget parent, bool isVisible);
inline bool IsVisible(SceneTarget target) { return target && target->IsActiveInHierarchy(); }

// Moves `child` to another parent. A missing child or parent is logged as an error, and nothing changes.
void SetParentAndResetTransform(SceneTarget child, SceneTarget parent, bool resetTransform = true);

// Removes all children except those in `keepAlive`. Without `destroy`, they live on without a parent.
void RemoveAllChildrenExcept(SceneTarget parent, const List<Ref<SceneObject>>& keepAlive, bool destroy = true);
inline void RemoveAllChildren(SceneTarget parent, bool destroy = true) { RemoveAllChildrenExcept(parent, {}, destroy); }

// The components of the object and of its active descendants. Each object comes after its descendants, so that all can be removed in this
// order.
template <class T> List<Ref<T>> ActiveComponentsBackwards(SceneTarget target) {
    List<Ref<T>> found = target ? target->GetAllInChildren<T>() : List<Ref<T>>();
    found.Reverse();
    return found;
}
// Destroys the active descendants that have a component of the class T, and also `target` itself if it has one.
template <class T> void RemoveAllChildrenWithComponent(SceneTarget target) {
    for (const SceneTarget found : ActiveComponentsBackwards<T>(target)) found->Destroy();
}
template <class T> void ReturnAllChildrenToPool(SceneTarget target) {
    for (const Ref<T>& found : ActiveComponentsBackwards<T>(target)) GameEngine::ObjectPoolManager()->ReturnInstanceToPool(found);
}

// Returns all components of a class below the object, also those of inactive children.
template <class T> List<Ref<T>> GetComponentsInAllChildren(SceneTarget target, bool includeParent = false) {
    List<Ref<T>> found = target->GetAllInChildren<T>(Search::IncludeInactive);
    if (!includeParent) found.RemoveAll([&](const Ref<T>& component) { return SceneTarget(component).Get() == target.Get(); });
    return found;
}

bool IsView(const Object& component);

// Returns the views that implement the interface T: those on the object and, with `includeChildren`, those on its active descendants. With
// neither `includeChildren` nor `includeTarget`, there are none.
template <class T> List<Ref<T>> GetComponentsImplementing(SceneTarget target, bool includeChildren, bool includeTarget = true) {
    static_assert(!std::is_base_of_v<Component, T>, "T is not an interface.");
    List<Ref<T>> found = includeChildren ? target->GetAllInChildren<T>() : includeTarget ? target->GetAll<T>() : List<Ref<T>>();
    found.RemoveAll([](const Ref<T>& component) { return !IsView(ObjectOf(*component)); });
    return found;
}
template <class T> Ref<T> GetViewComponentImplementing(SceneTarget target) {
    const auto found = GetComponentsImplementing<T>(target, false);
    return found.IsEmpty() ? Ref<T>() : found.First();
}

// GetPath returns "Root/Panel/Button", and GetParentHierarchyName "Root > Panel > Button".
std::string GetPath(SceneTarget target);
std::string GetParentHierarchyName(SceneTarget target);
template <class T> List<std::string> GetChildCompHierarchyNames(SceneTarget target) {
    return GetComponentsInAllChildren<T>(target, true).Select([](const Ref<T>& found) { return GetParentHierarchyName(found); });
}

// True for the last child of a parent, and for every object without a parent.
bool IsLastSibling(SceneTarget target);
// Despite their names, these two don't return where the object is in the world. Use `WorldPosition` for that.
inline Vec2 GetTransformGlobalPosition(SceneTarget target) { return target->LocalToWorld(target->LocalPosition()); }
inline Vec2 TransformGlobalPosition(SceneTarget target) { return GetTransformGlobalPosition(target); }

}

namespace RectTransformExtensions {

// A rectangle of the object's size, with the object's world position in its middle. The object's own scale counts, but not the scale of its
// parents.
Rect ScreenSpaceRect(SceneTarget target);

}

}
