#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/graphics/Label.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// Lets the number in a message fly to the meter that shows it from then on. `sign` is the picture with the number.
class SignFlight : public Component {
public:
    // Lets the message's number fly. With `isSum` it is a win, and flies to the win meter, which then counts it up. Otherwise it is a
    // number of free spins, and flies to their counter, which appears when it arrives.
    void FlyToMeter() {
        const auto bar = Bar();
        if (!bar) return;
        if (isSum) Fly(bar->WinNumberText()->OwnerSceneObject(), {});
        else Fly(*bar->FreeGamesContainer(), {this, [bar] { bar->ToggleFreeGames(true); }});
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

    // Ends the animation with which the sign appears, so that it can't move the flying sign. Hiding the sign for a moment undoes what the
    // animation has changed so far.
    void EndEntrance() {
        const auto entrance = sign->Get<Animator>();
        if (!entrance || !entrance->IsBusy()) return;
        sign->SetActive(false);
        entrance->SetEnabled(false);
        sign->SetActive(true);
    }

    Ref<SceneObject> sign;
    bool isSum = false;

    CALLS(SignFlight, FlyToMeter)
    FIELDS(SignFlight, Component, sign, isSum)
};

COMPONENT(SignFlight)

}
