#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/keeps/KingTouch/KingTouchSlotDataSTO.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane::KingTouch {

using Backend::KingTouchSlotDataSTO;

// The free game's meter of three golden hands. When it is full, it adds spins and turns the next symbol to gold. The symbols that are gold
// already are shown beside it.
class KingTouchEFSMeterView : public BaseViewComponent {
public:
    static constexpr int Slots = KingTouchSlotDataSTO::HandsInMeter;

    bool IsValidComponent() override { return efsSkeletonControllers.Count() == Slots && Base::IsValidComponent(); }

    // Shows how many golden hands the player has collected, and which symbols have turned to gold.
    void Refresh(Ref<BaseSlotsMachineView> machine);
    // Adds a golden hand that has flown to the meter. If the meter is full now, shows what the player gets for it.
    void Collect(Ref<BaseSlotsMachineView> machine, Delegate<void()> done);
    // The place on the meter to which the next golden hand flies from the reels.
    Vec2 GetAvailableEfsLocation() const { return efsSkeletonControllers[currentSymbolCount]->OwnerSceneObject().WorldPosition(); }

private:
    void PlayAward(const Ref<BaseSlotsMachineView>& machine, Delegate<void()> done);
    void ShowLevel(const BaseSlotsMachineView& machine);

    // How many collected hand symbols the meter shows; always fewer than `Slots`, as a full meter is emptied.
    int currentSymbolCount = 0;

    Ref<SkeletonAnimationControllerComponent> wildSymbolsSkeletonController;
    // Tells the player what a full meter will bring.
    Ref<Label> promiseText;
    List<Ref<SkeletonAnimationControllerComponent>> efsSkeletonControllers;

    FIELDS(KingTouchEFSMeterView, BaseViewComponent, wildSymbolsSkeletonController, promiseText, efsSkeletonControllers)
};

}
