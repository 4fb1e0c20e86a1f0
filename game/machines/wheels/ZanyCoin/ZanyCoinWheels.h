#pragma once
#include "game/machines/wheels/WheelMachineView.h"
#include "game/machines/wheels/ZanyCoin/ZanyCoinSlotDataSTO.h"

namespace Com::Velquor::Corvane::ZanyCoin {

// The two wheels. The left one chooses a feature. Then a cap covers the right one, which gets the wedges of that feature and chooses the
// prize. Each wheel waits a short time for the player to press its button.
class ZanyCoinWheels : public BaseViewComponent {
public:
    void Populate(Ref<BaseSlotsMachineView> owner);
    // Whether the wheels have the wedges that `spin` names. Otherwise they can't show it.
    static bool CanPlay(const ZanyCoinWheelSpinResult& spin);

    void SpinLeft(const ZanyCoinWheelSpinResult& spin, int turn, Delegate<void()> done);
    void SpinRight(const ZanyCoinWheelSpinResult& spin, Delegate<void()> done);
    // Gives the right wheel the prizes of the feature that the left wheel has chosen. The animation calls this while a cap covers the right
    // wheel.
    void PopulateRightWheel();
    // Shows both wheels as they have stopped in `spin`, without turning them. Their wedges are lit, but don't flash.
    void ShowStops(const ZanyCoinWheelSpinResult& spin);
    void DeselectRightWheel();
    // Ends the display of a win, and lets the wheels turn slowly in opposite directions.
    void Rest();
    // Moves the wheels over the reels, or back beside them. Back there, the wedges that have won stay lit, but no longer flash.
    void ToggleStage(bool isForward);

private:
    void Lay(Wheel& wheel, ZanyCoinFeatureType group, std::int64_t factor = 1);
    void LayRight(ZanyCoinFeatureType group);
    // Writes what the left wheel's "Respin" wedges win: coins and another turn of the wheels, or in the last possible turn only coins.
    void NameCash(bool bringsRespin);
    void AwaitButton(WheelMessageView& button, Delegate<void()> pressed);
    void Turn(Wheel& wheel, const std::string& wedgeId, const Wheel::Pace& pace);
    static void StopFlashing(const Wheel& wheel);

    Ref<BaseSlotsMachineView> machine;
    ZanyCoinWheelSpinResult current;
    ZanyCoinFeatureType rightGroup{};
    int mostTurns = 0;
    Delegate<void()> onStopped;

    // Its bool "IsForward" moves both wheels over the reels. Its trigger "Scale" covers the right wheel with a cap while the wheel gets new
    // wedges.
    Ref<Animator> animator;
    // Shows in the middle of the screen which feature the left wheel has chosen. Has a trigger for each `ZanyCoinFeatureType`.
    Ref<Animator> prize;
    Ref<Wheel> leftWheel, rightWheel;
    Ref<WheelMessageView> leftSpinButton, rightSpinButton;

    FIELDS(ZanyCoinWheels, BaseViewComponent, mostTurns, animator, prize, leftWheel, rightWheel, leftSpinButton, rightSpinButton)
    CALLS(ZanyCoinWheels, PopulateRightWheel)
};

}
