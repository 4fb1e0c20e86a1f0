#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/Selectable.h"

namespace Com::Velquor::Pelmont {

// Invites the player to tap a button, with an animation that plays only while the button can be used.
class Beckoning : public Component {
    void OnUpdate() override {
        const Ref<Selectable> control = OwnerSceneObject().GetInParent<Selectable>();
        if (const Ref<Animator> animator = OwnerSceneObject().Get<Animator>())
            animator->SetBool("IsBeckoning", !control || control->Interactable());
    }

    FIELDS(Beckoning, Component)
};

COMPONENT(Beckoning)

}
