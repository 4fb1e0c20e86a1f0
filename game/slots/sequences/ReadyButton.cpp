#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

// Lets a message's button appear only when a tap on it counts. The animator beside it hears of that as "IsReady".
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
