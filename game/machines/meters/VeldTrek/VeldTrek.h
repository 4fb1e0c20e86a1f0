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
    // With fewer than these transformed, an award of spins tells analytics the next symbol.
    virtual int MostTransformed() const { return VeldTrekSlotDataSTO::TransformableSymbols; }
};

// In its free game, accumulators fly to a meter whose marks each add spins and transform the next symbol of a row.
class VeldTrekMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override;

    void ShowMode(MachineMode mode) override;
    void PreOnAllReelsStopped() override;

    // How full the bar is; between some marks it runs a little ahead.
    float GetAccProgress(int collected) const;

protected:
    void PopulateReels() override;

private:
    Ptr<const VeldTrekSlotDataSTO> Record() const { return Data<VeldTrekSlotDataSTO>(); }
    // The accumulators fly to the meter, which advances and shows what they have won.
    Routine CollectAcc(List<Flight::Holder> accumulators, Delegate<void()> done);
    void ShowNewTransformations();
    // Says below the full bar where the next mark is. Beyond the last animal, marks only add spins.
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
