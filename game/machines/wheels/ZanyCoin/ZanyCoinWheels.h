#pragma once
#include "game/machines/wheels/WheelMachineView.h"
#include "game/machines/wheels/ZanyCoin/ZanyCoinSlotDataSTO.h"

namespace Com::Velquor::Corvane::ZanyCoin {

// The two wheels. The left one chooses a feature; the right one puts on that feature's wedges, under a cap, and chooses its prize.
// Each waits for its own button, but not for long.
class ZanyCoinWheels : public BaseViewComponent {
public:
    void Populate(Ref<BaseSlotsMachineView> owner);
    // Whether the wheels have the wedges that it names.
    static bool CanPlay(const ZanyCoinWheelSpinResult& spin);

    // `done` comes as the wheel stops.
    void SpinLeft(const ZanyCoinWheelSpinResult& spin, int turn, Delegate<void()> done);
    void SpinRight(const ZanyCoinWheelSpinResult& spin, Delegate<void()> done);
    // The cap calls it when it hides the wheel.
    void PopulateRightWheel();
    // Shows the wheels as after that spin, at once and without flashing.
    void ShowStops(const ZanyCoinWheelSpinResult& spin);
    void DeselectRightWheel();
    // Takes the marks off the wheels, which turn slowly away from each other.
    void Rest();
    // Brings the wheels forward, or back beside the reels, where their prizes stay lit but no longer flash.
    void ToggleStage(bool isForward);

private:
    void Lay(Wheel& wheel, ZanyCoinFeatureType group, std::int64_t factor = 1);
    void LayRight(ZanyCoinFeatureType group);
    // Says on the wedge of cash whether it brings another turn, as the last one that a spin can win doesn't.
    void NameCash(bool bringsRespin);
    void AwaitButton(WheelMessageView& button, Delegate<void()> pressed);
    void Turn(Wheel& wheel, const std::string& wedgeId, const Wheel::Pace& pace);
    static void StopFlashing(const Wheel& wheel);

    Ref<BaseSlotsMachineView> machine;
    ZanyCoinWheelSpinResult current;
    ZanyCoinFeatureType rightGroup{};
    int mostTurns = 0;
    Delegate<void()> onStopped;

    // It has "IsForward", and "Scale" for the cap.
    Ref<Animator> animator;
    // Brings the left wheel's prize to the middle, where its message opens. It has each feature's name.
    Ref<Animator> prize;
    Ref<Wheel> leftWheel, rightWheel;
    Ref<WheelMessageView> leftSpinButton, rightSpinButton;

    FIELDS(ZanyCoinWheels, BaseViewComponent, mostTurns, animator, prize, leftWheel, rightWheel, leftSpinButton, rightSpinButton)
    CALLS(ZanyCoinWheels, PopulateRightWheel)
};

}
