#pragma once
#include "game/machines/wheels/WheelMachineView.h"
#include "game/machines/wheels/ZanyCoin/ZanyCoinSlotDataSTO.h"

namespace Com::Velquor::Corvane::ZanyCoin {

// The two wheels. The left one chooses a feature. The right one then gets that feature's wedges, while a cap hides it, and chooses the
// prize. Each waits a short time for the player to press its button.
class ZanyCoinWheels : public BaseViewComponent {
public:
    void Populate(Ref<BaseSlotsMachineView> owner);
    // Whether the wheels have the wedges that `spin` names.
    static bool CanPlay(const ZanyCoinWheelSpinResult& spin);

    // `done` is called when the wheel has stopped.
    void SpinLeft(const ZanyCoinWheelSpinResult& spin, int turn, Delegate<void()> done);
    void SpinRight(const ZanyCoinWheelSpinResult& spin, Delegate<void()> done);
    // Called by the cap's animation while the cap hides the wheel.
    void PopulateRightWheel();
    // Shows the wheels as they were after that spin, at once and without flashing.
    void ShowStops(const ZanyCoinWheelSpinResult& spin);
    void DeselectRightWheel();
    // Clears the wheels, and lets them turn slowly in opposite directions.
    void Rest();
    // Brings the wheels forward, or back beside the reels, where their prizes stay lit but no longer flash.
    void ToggleStage(bool isForward);

private:
    void Lay(Wheel& wheel, ZanyCoinFeatureType group, std::int64_t factor = 1);
    void LayRight(ZanyCoinFeatureType group);
    // Says on the left wheel's cash wedge whether it brings another turn. In the last turn that a spin can have, it doesn't.
    void NameCash(bool bringsRespin);
    void AwaitButton(WheelMessageView& button, Delegate<void()> pressed);
    void Turn(Wheel& wheel, const std::string& wedgeId, const Wheel::Pace& pace);
    static void StopFlashing(const Wheel& wheel);

    Ref<BaseSlotsMachineView> machine;
    ZanyCoinWheelSpinResult current;
    ZanyCoinFeatureType rightGroup{};
    int mostTurns = 0;
    Delegate<void()> onStopped;

    // Must have the bool "IsForward", and the trigger "Scale", which puts the cap over the right wheel.
    Ref<Animator> animator;
    // Brings the left wheel's prize to the middle of the screen. Must have a trigger for each `ZanyCoinFeatureType`.
    Ref<Animator> prize;
    Ref<Wheel> leftWheel, rightWheel;
    Ref<WheelMessageView> leftSpinButton, rightSpinButton;

    FIELDS(ZanyCoinWheels, BaseViewComponent, mostTurns, animator, prize, leftWheel, rightWheel, leftSpinButton, rightSpinButton)
    CALLS(ZanyCoinWheels, PopulateRightWheel)
};

}
