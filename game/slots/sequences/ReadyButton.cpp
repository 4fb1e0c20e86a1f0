#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

// Shows a message's button only while a tap on it has an effect, through the bool "IsReady" of `animator`.
class ReadyButton : public Component {
protected:
    void OnEnable() override { sequence = OwnerSceneObject().GetInParent<BaseSlotGameUISequenceView>(); }
    void OnUpdate() override { animator->SetBool("IsReady", !sequence || sequence->IsNextButtonInteractionEnabled()); }

private:
    Ref<BaseSlotGameUISequenceView> sequence;

    Ref<Animator> animator;

    FIELDS(ReadyButton, Component, animator)
};

COMPONENT(ReadyButton)

}
