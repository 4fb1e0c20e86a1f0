#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/scene/SceneObject.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// Takes the sign of a message to the counter of the spins that it has announced, which appears as the sign gets there.
class SignFlight : public Component {
public:
    void FlyToCounter() {
        const auto machine = OwnerSceneObject().GetInParent<BaseSlotsMachineView>();
        const auto bar = machine ? machine->BottomBarView() : nullptr;
        if (!bar) return;
        EndEntrance();
        const Ref<SceneObject> counter = bar->FreeGamesContainer();
        const Vec2 home = sign->AnchoredPosition(), size = sign->Scale();
        Sequence::New(this)
            .Append(Tween::MoveWorld(sign, counter->LocalToWorld(counter->LocalRect().Center()), FlightSeconds).Ease(Ease::InOutQuad))
            .Join(Tween::Scale(sign, size * (counter->Width() / sign->Width()), FlightSeconds).Ease(Ease::InOutQuad))
            .AppendCallback({this, [=, this] {
                                 bar->ToggleFreeGames(true);
                                 sign->SetAnchoredPosition(home);
                                 sign->SetScale(size);
                             }});
    }

protected:
    void OnDisable() override {
        if (const auto entrance = sign ? sign->Get<Animator>() : nullptr) entrance->SetEnabled(true);
    }

private:
    // Whoever presses early meets the sign on its way in, which would go on pulling at it. Only switched off does it take its shape at
    // once.
    void EndEntrance() {
        const auto entrance = sign->Get<Animator>();
        if (!entrance || !entrance->IsBusy()) return;
        sign->SetActive(false);
        entrance->SetEnabled(false);
        sign->SetActive(true);
    }

    static constexpr float FlightSeconds = 0.42f;

    Ref<SceneObject> sign;

    CALLS(SignFlight, FlyToCounter)
    FIELDS(SignFlight, Component, sign)
};

COMPONENT(SignFlight)

}
