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
    // As after that spin, at once and without flashing.
    void ShowStops(const ZanyCoinWheelSpinResult& spin);
    void DeselectRightWheel();
    // Unmarked, they turn slowly away from each other.
    void Rest();
    // Back beside the reels, their prizes stay lit but no longer flash.
    void ToggleStage(bool isForward);

private:
    void Lay(Wheel& wheel, ZanyCoinFeatureType group, std::int64_t factor = 1);
    void LayRight(ZanyCoinFeatureType group);
    // On the last turn that a spin can win, cash comes without another one.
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
