#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/kit/Flight.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/meters/VeldTrek/VeldTrekSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/ReelSets.h"

// These classes read the settings of their own title, so a sibling can derive from them.
namespace Com::Velquor::Corvane::VeldTrek {

// Transformed symbols show and count as the highest one.
class VeldTrekFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
    // Analytics hears which symbol comes next when a spin adds free spins, but only while fewer symbols than this are transformed.
    virtual int MostTransformed() const { return VeldTrekSlotDataSTO::TransformableSymbols; }
};

// In the free game, accumulator symbols fly to a meter. Each mark that the meter reaches adds spins and transforms the next animal of a
// row.
class VeldTrekMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override;

    void ShowMode(MachineMode mode) override;
    void PreOnAllReelsStopped() override;

    // How full the bar is for so many accumulators, from 0 to 1. Between some marks, a setting adds a little.
    float GetAccProgress(int collected) const;

protected:
    void PopulateReels() override;

private:
    Ptr<const VeldTrekSlotDataSTO> Record() const { return Data<VeldTrekSlotDataSTO>(); }
    // The accumulators fly to the meter, which advances and shows what they have won.
    Routine CollectAcc(List<Flight::Holder> accumulators, Delegate<void()> done);
    void ShowNewTransformations();
    // Once the bar is full, says below it how many accumulators the next extra spins take. These further marks transform no animal.
    void ShowLaterMark();

    ReelSets layouts{*this};
    Counter collected;

    Ref<SceneObject> baseMachineFit, freeMachineFit, freeReelsContainer;
    Ref<Meter> accumulationBar;
    Ref<Label> collectedText, laterMarkText;
    int sunsOfLaterMark = 0;
    Ref<Flight> accTrail;
    List<Ref<BaseSkeletonAnimationControllerComponent>> transformableSymbolsSkeletons;
    Ref<BaseSkeletonAnimationControllerComponent> accumulationBarEFSSkeleton, accMeterIndicatorSkeleton;
    // What an entry of the row plays before and after its transformation.
    std::string waitingAnimation = "Idle", transformedAnimation = "TransformAlive";

    FIELDS(VeldTrekMachineView, BaseSlotsMachineView, baseMachineFit, freeMachineFit, freeReelsContainer, accumulationBar, collectedText,
           laterMarkText, sunsOfLaterMark, accTrail, transformableSymbolsSkeletons, accumulationBarEFSSkeleton, accMeterIndicatorSkeleton,
           waitingAnimation, transformedAnimation)
};

}
