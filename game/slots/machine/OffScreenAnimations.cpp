#include "game/slots/machine/OffScreenAnimations.h"

#include "engine/scene/Template.h"
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

Ref<SceneObject> OffScreenAnimations::Add(std::string_view id, const Template& animationTemplate) {
    if (instances.Contains(id)) return {};
    if (!root) {
        root = SceneObject::Create("OffScreenAnimationsRoot");
        root->SetLocalPosition({10000, 10000});
    }
    const Ref<SceneObject> instance = animationTemplate.Instantiate(root);
    instances.Set(id, instance);
    instance->SetLocalPosition(Vec2{1000, 1000} * float(instances.Count()));
    return instance;
}

void OffScreenAnimations::AddSymbol(std::string_view symbolId, const Template& animationTemplate) {
    if (Add(symbolId, animationTemplate)) symbolIds.Add(std::string(symbolId));
}

void OffScreenAnimations::Clear() {
    instances.Clear();
    symbolIds.Clear();
    if (const Ref<SceneObject> gone = std::exchange(root, nullptr)) gone->Destroy();
}

namespace {

template <class Controller> Ref<Controller> ControllerOf(const Ref<SceneObject>& instance) {
    return instance ? instance->GetInChildren<Controller>(Search::IncludeInactive) : nullptr;
}

}

Ref<SkeletonAnimationControllerComponent> BaseSlotsMachineView::PopulateOffScreenAnimation(std::string_view id,
                                                                                           const Ptr<Template>& animationTemplate) {
    return ControllerOf<SkeletonAnimationControllerComponent>(offScreenAnimations.Add(id, *animationTemplate));
}

Ref<Skeleton4AnimationControllerComponent>
BaseSlotsMachineView::PopulateOffScreenAnimationSkeleton4(std::string_view id, const Ptr<Template>& animationTemplate) {
    return ControllerOf<Skeleton4AnimationControllerComponent>(offScreenAnimations.Add(id, *animationTemplate));
}

void BaseSlotsMachineView::PopulateOffScreenTextObject(std::string_view id, const Ptr<Template>& textTemplate) {
    offScreenAnimations.Add(id, *textTemplate);
}

void BaseSlotsMachineView::PopulateOffScreenSymbolAnimation(const Ptr<SlotSymbolVO>& symbolVO, const Ptr<Template>& animationTemplate) {
    offScreenAnimations.AddSymbol(symbolVO->Id, *animationTemplate);
}

void BaseSlotsMachineView::ToggleOffScreenAnimation(std::string_view id, bool isOn) {
    if (const Ref<SceneObject> instance = offScreenAnimations.Find(id)) instance->SetActive(isOn);
}

void BaseSlotsMachineView::SuspendAllOffScreenSymbolsAnimations() {
    for (const std::string& id : offScreenAnimations.SymbolIds()) ToggleOffScreenAnimation(id, false);
}

Ref<SceneObject> BaseSlotsMachineView::GetOffScreenAnimationSceneObject(std::string_view id, bool& isAnimating) const {
    const Ref<SceneObject> instance = offScreenAnimations.Find(id);
    isAnimating = instance && instance->IsActiveInHierarchy();
    return instance;
}

}
