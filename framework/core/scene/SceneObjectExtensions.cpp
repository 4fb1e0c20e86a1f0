/*
 * Implements the scene object helpers that need no template. Code that changes children goes
 * through a reversed copy of the child list, and both path functions share one recursive join. The
 * path functions and the rectangle need an existing target, while the others accept an empty one.
 */
#include "framework/core/scene/SceneObjectExtensions.h"

#include "engine/platform/Device.h"
#include "engine/scene/Scene.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor::Pelmont {

namespace {

// An object directly under the scene's root counts as having no parent, which keeps the root's
// name out of paths.
bool IsAtTop(const SceneObject& object) { return !object.Parent() || object.Parent().Get() == &Scene::Root(); }

std::string JoinNames(const SceneObject& object, const char* separator) {
    // Recursion climbs to the topmost object and appends names on the way back: "Root", then
    // "Root/Panel", then "Root/Panel/Button".
    return IsAtTop(object) ? object.Name() : JoinNames(*object.Parent(), separator) + separator + object.Name();
}

// The object's children, the last one first. The list is a copy, so it doesn't change when code that goes through it moves or removes a
// child.
List<Ref<SceneObject>> ChildrenBackwards(const SceneTarget& parent) {
    List<Ref<SceneObject>> children;
    // An empty parent starts at -1, so the loop doesn't run. Three children are read as 2, 1, 0.
    for (int i = parent ? parent->ChildCount() - 1 : -1; i >= 0; --i) children.Add(parent->Child(i));
    return children;
}

std::string Describe(const SceneTarget& target) { return target ? target->Path() + " " + target->Name() : "null "; }

}

namespace SceneObjectExtensions {

void ToggleAllChildrenVisibility(SceneTarget parent, bool isVisible) { ToggleVisibilityForEach(ChildrenBackwards(parent), isVisible); }

void SetParentAndResetTransform(SceneTarget child, SceneTarget parent, bool resetTransform) {
    if (child && parent) return child->SetParentAndResetTransform(parent, resetTransform);
    GameEngine::LogError("Invalid arguments Child/Name[{0}] Parent/Name[{1}]\n{2}", Describe(child), Describe(parent), Device::CallStack());
}

void RemoveAllChildrenExcept(SceneTarget parent, const List<Ref<SceneObject>>& keepAlive, bool destroy) {
    for (const auto& child : ChildrenBackwards(parent)) {
        if (keepAlive.Contains(child)) continue;
        if (destroy) child->Destroy();
        else child->SetParent({});
    }
}

bool IsView(const Object& component) { return dynamic_cast<const BaseViewComponent*>(&component); }

std::string GetPath(SceneTarget target) { return JoinNames(*target, "/"); }
std::string GetParentHierarchyName(SceneTarget target) { return JoinNames(*target, " > "); }
// The order of the tests matters, since `IsAtTop` needs an object. An empty target counts as last.
bool IsLastSibling(SceneTarget target) { return !target || IsAtTop(*target) || target->IsLastSibling(); }

}

Rect RectTransformExtensions::ScreenSpaceRect(SceneTarget target) {
    // A size of 200 x 100 at scale 0.5 gives a half of 50 x 25, so around (300, 200) the rectangle
    // runs from (250, 175) to (350, 225).
    const Vec2 half = target->Size() * target->Scale() / 2;
    return {target->WorldPosition() - half, target->WorldPosition() + half};
}

}
