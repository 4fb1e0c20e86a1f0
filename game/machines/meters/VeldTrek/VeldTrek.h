#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/kit/Flight.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/meters/VeldTrek/VeldTrekSlotDataSTO.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/ReelSets.h"

// VeldTrek's classes read their settings through `OwnSetting` and `Title()`, so that VeldTrekDice can derive from them and have settings of
// its own.
namespace Com::Velquor::Corvane::VeldTrek {

// The logic of the free game, which transforms one kind of animal after another into the best symbol. From then on, these animals are shown
// as the best symbol, and count as that.
class VeldTrekFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
    // How many kinds of animal the free game can turn into the best symbol. Only `ExtraAnalyticsParam` uses this.
    virtual int MostTransformed() const { return VeldTrekSlotDataSTO::TransformableSymbols; }
};

// In the free game, accumulator symbols fly to a meter. At each of its marks, it adds free spins and transforms one more kind of animal
// into the best symbol.
class VeldTrekMachineView : public BaseSlotsMachineView {
public:
    bool IsValidComponent() override;

    void ShowMode(MachineMode mode) override;
    void PreOnAllReelsStopped() override;

    // How full the meter is, from 0 to 1, when the player has collected this many symbols.
    float GetAccProgress(int collected) const;

protected:
    void PopulateReels() override;

private:
    Ptr<const VeldTrekSlotDataSTO> Record() const { return Data<VeldTrekSlotDataSTO>(); }
    // Lets the accumulators, which are the symbols that the free game collects, fly to the meter. Then raises the meter, and shows what the
    // player has won if it has reached a mark.
    Routine CollectAcc(List<Flight::Holder> accumulators, Delegate<void()> done);
    void ShowNewTransformations();
    // Once the meter is full, shows below it how many symbols the player must have collected in all to win the next extra spins.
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
    // `transformableSymbolsSkeletons` shows the animals that the meter can turn into the best symbol. These are their animations before and
    // after that.
    std::string waitingAnimation = "Idle", transformedAnimation = "TransformAlive";

    FIELDS(VeldTrekMachineView, BaseSlotsMachineView, baseMachineFit, freeMachineFit, freeReelsContainer, accumulationBar, collectedText,
           laterMarkText, sunsOfLaterMark, accTrail, transformableSymbolsSkeletons, accumulationBarEFSSkeleton, accMeterIndicatorSkeleton,
           waitingAnimation, transformedAnimation)
};

}
