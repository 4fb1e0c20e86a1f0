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

void OffScreenAnimations::Clear() {
    instances.Clear();
    if (const Ref<SceneObject> gone = std::exchange(root, nullptr)) gone->Destroy();
}

Ref<SkeletonAnimationControllerComponent> BaseSlotsMachineView::PopulateOffScreenAnimation(std::string_view id,
                                                                                           const Ptr<Template>& animationTemplate) {
    const Ref<SceneObject> instance = offScreenAnimations.Add(id, *animationTemplate);
    return instance ? instance->GetInChildren<SkeletonAnimationControllerComponent>(Search::IncludeInactive) : nullptr;
}

void BaseSlotsMachineView::PopulateOffScreenSymbolAnimation(const Ptr<SlotSymbolVO>& symbolVO, const Ptr<Template>& animationTemplate) {
    offScreenAnimations.Add(symbolVO->Id, *animationTemplate);
}

void BaseSlotsMachineView::ToggleOffScreenAnimation(std::string_view id, bool isOn) {
    if (const Ref<SceneObject> instance = offScreenAnimations.Find(id)) instance->SetActive(isOn);
}

}
