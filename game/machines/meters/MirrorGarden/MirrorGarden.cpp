/*
 * Shows the double flowers and the collected mirrors of the free game. The logic controller swaps
 * the symbols by a table from the settings, the machine view gives the collecting base class its
 * count and times the scatter animation around it, and the symbol view switches an optional
 * background.
 */
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/collect/CollectingMachineView.h"
#include "game/machines/meters/MirrorGarden/MirrorGardenSettings.h"
#include "game/machines/meters/MirrorGarden/MirrorGardenSlotDataSTO.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::MirrorGarden {

// In the free game, each flower symbol becomes a double flower, which counts as two symbols.
class MirrorGardenFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::string ExtraAnalyticsParam() const override {
        const auto data = Data<MirrorGardenSlotDataSTO>();
        // Gives the parameter only when no free spins are left, so the totals it reports are those
        // at the end.
        if (data->NumberOfFreeSpins != 0) return "";
        return Format(GameSettings().MirrorGardenAnalyticsExtraParam(), data->NumberOfCollections, data->HyperBonusMultiplier);
    }

protected:
    void Replace(Shown& shown) const override {
        // Scatters keep their symbol. A symbol without a double gets its own id back, and so stays
        // the same.
        if (!shown.IsForScatters()) shown.As(GameSettings().GetMirrorGardenDoubleSymbolsId(shown.Id()));
    }
};

MACHINE(MirrorGarden, MirrorGardenFreeGameLogicController)

// The free game collects mirrors. With certain numbers of them, it wins a jackpot.
class MirrorGardenMachineView : public CollectingMachineView {
public:
    void PreOnAllReelsStopped() override {
        // When there is something to collect, the scatters wait for `OnCollectionCompleted`, so
        // that their animation doesn't start before the collection is done.
        if (!ShouldCollect()) TriggerScatterAnimationIfApplicable(*this, Reels());
        Base::PreOnAllReelsStopped();
    }

protected:
    int CollectedCount() const override {
        const auto data = Data<MirrorGardenSlotDataSTO>();
        // Counts as 0 as long as there is no data.
        return data ? data->NumberOfCollections : 0;
    }

    void OnCollectionCompleted(Delegate<void()> done) override {
        // Makes up for the animation that `PreOnAllReelsStopped` left out, before `done` is passed
        // on.
        TriggerScatterAnimationIfApplicable(*this, Reels());
        Base::OnCollectionCompleted(std::move(done));
    }

    FIELDS(MirrorGardenMachineView, CollectingMachineView)
};

// A symbol that may have an animated background, which shows only while the symbol is animated.
class MirrorGardenReelSymbolView : public BaseReelSymbolComponent {
public:
    void ToggleAnimation(bool animating) override {
        Base::ToggleAnimation(animating);
        if (bgSkeleton) bgSkeleton->SetActive(animating);
    }
    void OnReturnedToPool() override {
        Base::OnReturnedToPool();
        // A symbol may go back to the pool while it is animated. Its next use must not begin with
        // the background showing.
        if (bgSkeleton) bgSkeleton->SetActive(false);
    }

private:
    // Null for symbols without a background, so each use checks it first.
    Ref<SceneObject> bgSkeleton;

    OPTIONAL(bgSkeleton)
    FIELDS(MirrorGardenReelSymbolView, BaseReelSymbolComponent, bgSkeleton)
};

COMPONENT(MirrorGardenMachineView)
COMPONENT(MirrorGardenReelSymbolView)
PLAIN_VIEW(MirrorGardenResultsRenderer, BaseSlotSymbolsResultRenderer)

}
