#include "game/slots/machine/OnlyIn.h"

#include "engine/animation/Animator.h"

namespace Com::Velquor::Corvane {

COMPONENT(OnlyIn)

void OnlyIn::Apply(const SceneObject& screen, MachineMode mode) {
    for (const auto& part : screen.GetAllInChildren<OnlyIn>(Search::IncludeInactive)) part->Toggle(part->modes.Contains(mode));
}

void OnlyIn::Toggle(bool isShown) {
    const Ref<Animator> animator = OwnerSceneObject().Get<Animator>();
    if (animator && animator->HasParameter("IsVisible")) animator->SetBool("IsVisible", isShown);
    else OwnerSceneObject().SetActive(isShown);
}

}
