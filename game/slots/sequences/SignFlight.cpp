#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/scene/SceneObject.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// Takes the sign of a message to where what it has told goes on.
class SignFlight : public Component {
public:
    // The counter of free spins appears as the sign gets there.
    void FlyToCounter() {
        if (const auto bar = Bar()) Fly(*bar->FreeGamesContainer(), {this, [bar] { bar->ToggleFreeGames(true); }});
    }

    // A sum that the win meter counts next.
    void FlyToWin() {
        if (const auto bar = Bar()) Fly(bar->WinNumberText()->OwnerSceneObject(), {});
    }

protected:
    void OnDisable() override {
        if (const auto entrance = sign ? sign->Get<Animator>() : nullptr) entrance->SetEnabled(true);
    }

private:
    static constexpr float FlightSeconds = 0.42f;

    Ref<BottomBarView> Bar() const {
        const auto machine = OwnerSceneObject().GetInParent<BaseSlotsMachineView>();
        return machine ? machine->BottomBarView() : nullptr;
    }

    void Fly(const SceneObject& place, const Delegate<void()>& onArrived) {
        EndEntrance();
        const Vec2 home = sign->AnchoredPosition(), size = sign->Scale();
        Sequence::New(this)
            .Append(Tween::MoveWorld(sign, place.LocalToWorld(place.LocalRect().Center()), FlightSeconds).Ease(Ease::InOutQuad))
            .Join(Tween::Scale(sign, size * (place.Width() / sign->Width()), FlightSeconds).Ease(Ease::InOutQuad))
            .AppendCallback({this, [=, this] {
                                 onArrived();
                                 sign->SetAnchoredPosition(home);
                                 sign->SetScale(size);
                             }});
    }

    // Whoever presses early meets the sign on its way in, which would go on pulling at it. Only switched off does it take its shape at
    // once.
    void EndEntrance() {
        const auto entrance = sign->Get<Animator>();
        if (!entrance || !entrance->IsBusy()) return;
        sign->SetActive(false);
        entrance->SetEnabled(false);
        sign->SetActive(true);
    }

    Ref<SceneObject> sign;

    CALLS(SignFlight, FlyToCounter, FlyToWin)
    FIELDS(SignFlight, Component, sign)
};

COMPONENT(SignFlight)

}
