#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/respins/SacredBells/SacredBellsSettings.h"
#include "game/machines/respins/SacredBells/SacredBellsSlotDataSTO.h"
#include "game/machines/respins/blanks/BlankCellsMachineView.h"

namespace Com::Velquor::Corvane::SacredBells {

struct SacredBellsConstants {
    static constexpr const char *EXTRA_SPIN_FEATURE_NAME = "ExtraSpin", *EXTRA_SPIN_FEATURE_DISPLAY_NAME = "UpOne";
    static constexpr const char *ULTRA_FEATURE_NAME = "Ultra", *ULTRA_FEATURE_DISPLAY_NAME = "PrizeBooster";
    static constexpr const char *DOUBLE_FEATURE_NAME = "Double", *DOUBLE_FEATURE_DISPLAY_NAME = "DuoReels";
    // The animations of the bells on the respin grid: while respins are left, and afterwards.
    static constexpr const char *RESPIN_SYMBOL_VFX_ALIVE_ANIM = "Alive", *RESPIN_SYMBOL_VFX_TRANSFORM_ANIM = "Transform";
};

// A symbol on the reels or the respin grid. A bell has a value, and may bring a feature to the respins, such as a second grid. On the reels
// it shows both only after it has rung.
class SacredBellsReelSymbolView : public BaseRespinReelSymbolView {
public:
    bool IsValidComponent() override {
        return (!isRespinSymbol || (extraSpinSymbol && ultraSymbol && doubleSymbol)) && Base::IsValidComponent();
    }
    void OnReturnedToPool() override;
    void SetDisplayedRespinSymbolValue(const std::string& text) override;
    // The next two functions do nothing if the symbol isn't a bell.
    void ToggleValueText(bool isShown);
    void ToggleFeatureSymbol(bool isShown, std::string_view feature);
    SceneObject& ValueTextTransform() const { return respinSymbolTextValue->OwnerSceneObject(); }

private:
    Ref<SceneObject> extraSpinSymbol, ultraSymbol, doubleSymbol;

    OPTIONAL(extraSpinSymbol, ultraSymbol, doubleSymbol)
    FIELDS(SacredBellsReelSymbolView, BaseRespinReelSymbolView, extraSpinSymbol, ultraSymbol, doubleSymbol)
};

// A cell of one of the respin grids. It doesn't spin if its grid is full or has no respins left.
class SacredBellsIndependentReelView : public BaseRespinIndependentReelView {
public:
    int Grid() const { return ExtraGrid() + 1; }
    bool ShouldSpin() const;
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override;

private:
    Ptr<const SacredBellsSlotDataSTO> Record() const { return RespinMachineView->Data<SacredBellsSlotDataSTO>(); }

    FIELDS(SacredBellsIndependentReelView, BaseRespinIndependentReelView)
};

// The meter of one of the respins' features. It shows by how many percent the feature will raise what the respins win, and a ring that
// fills with bells. A full ring raises the percentage.
class SacredBellsAccumulatorView : public BaseViewComponent {
public:
    void RefreshAccumulator(const SacredBellsFeature& feature);
    void ResetAccumulator() { Display(0, 0, 1); }
    void PlaySkeletonAnimation() { skeleton->Play(); }
    // Adds a bell to the ring. If that fills it, empties the ring and raises the percentage that the meter adds to the respins' win.
    void IncrementAccumulatorVisual();

    int CurrentPercentage() const { return currentPercentage; }
    const Ref<Meter>& Ring() const { return ring; }
    const Ref<SceneObject>& CollectionTarget() const { return collectionTarget; }

private:
    void Display(int percentage, int progress, int count);

    int currentPercentage = 0, currentProgress = 0;

    Ref<SkeletonAnimationControllerComponent> skeleton;
    Ref<Meter> ring;
    Ref<Label> percentageText;
    Ref<SceneObject> collectionTarget;

    FIELDS(SacredBellsAccumulatorView, BaseViewComponent, skeleton, ring, percentageText, collectionTarget)
};

// What stands around a respin grid: the counter of its respins, its prizes and its total.
class SacredBellsGridView : public BaseViewComponent {
public:
    void Open(const Ref<SceneObject>& cells, int percentage, std::int64_t fullGridPrize);
    void ShowRespinsLeft(int left);
    void ToggleBooster(bool isShown) { boosterVfx->SetActive(isShown); }
    void ToggleTotal(bool isShown) { total->SetActive(isShown); }

    const Ref<Label>& RespinCounterText() const { return respinCounterText; }
    const Ref<Label>& PercentageText() const { return percentageText; }
    const Ref<Label>& CashBonusText() const { return cashBonusText; }
    const Ref<Label>& CollectionWinTotalText() const { return collectionWinTotalText; }

private:
    Ref<SceneObject> cellsTarget, boosterVfx, share, total;
    Ref<Label> respinCounterText, percentageText, cashBonusText, collectionWinTotalText;

    FIELDS(SacredBellsGridView, BaseViewComponent, cellsTarget, boosterVfx, share, total, respinCounterText, percentageText, cashBonusText,
           collectionWinTotalText)
};

// A machine whose respins hold bells. The bells that win respins also give them features: one more respin, a booster that raises held
// bells, or a second grid. Bells fill a meter for each feature, which raises what respins with that feature win. Each bet has its own
// meters.
class SacredBellsMachineView : public BlankCellsMachineView {
public:
    bool IsValidComponent() override { return accumulators.Count() == 3 && doubleGrids.Count() == 2 && Base::IsValidComponent(); }

    Ptr<const SacredBellsSlotDataSTO> Record() const { return Data<SacredBellsSlotDataSTO>(); }
    std::string RespinMusicLoopId() const override { return GameSettings().SacredBellsRespinMusicLoopSoundId(); }
    std::string GetRandomNonRespinSymbolId() override { return GameSettings().SacredBellsBlankSymbolId(); }
    bool IsPlatinumWon() const override { return false; }
    int MaximumNumberOfRespinSymbols() const override { return GameSettings().SacredBellsMaxNumOfRespinSymbols(); }
    GridResult ExtraGridResult(int) const override { return Record()->SecondGrid(); }
    // The text to show over the grids if this respin has filled one of them, or both.
    std::string WordsOverGrid() const override;

    int NumberOfGrids() const { return Record()->HasDoubleMachines ? 2 : 1; }
    const Grid& CellsOf(int number) const { return number == 0 ? grid : ExtraGrid(0); }
    Ref<SacredBellsGridView> GridView(int number) const { return NumberOfGrids() > 1 ? doubleGrids[number] : singleGrid; }
    // Which grid's bells are being collected, 0 or 1.
    int CollectedGrid() const { return collectedGrid; }
    void SetCollectedGrid(int number) { collectedGrid = number; }
    Ref<Label> CollectionTotalText() const override { return GridView(collectedGrid)->CollectionWinTotalText(); }
    Ref<SceneObject> CollectionTarget() const override;

    void ToggleSingleMachine(bool isVisible) { singleMachineAnimator->SetBool("IsVisible", isVisible); }
    void ToggleDoubleMachine(bool isVisible) { doubleMachineAnimator->SetBool("IsVisible", isVisible); }
    // Hides the machine with the two grids immediately, without the animation of `ToggleDoubleMachine`.
    void ClearDoubleMachine() { doubleMachineAnimator->SetTrigger("Clear"); }

    // Shows each respin grid with its cells, prizes and counter.
    void OpenGrids();

    void ShowMode(MachineMode mode) override;
    void OnBettingChanged() override;
    void StartSpin() override;
    void PreOnAllReelsStopped() override;
    void OnAllReelsStopped() override;
    void OnResultRenderCompleted() override;
    void StartRespinGame() override;
    void EndRespinGame() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;

protected:
    void PopulateIndependentReels() override;
    void MatchSymbolsForRespin() override;
    void SwapBaseGameSymbolsOnRespinEnd() override;
    void ShowRespinsLeft(int left) override;

private:
    Ref<SacredBellsAccumulatorView> GetAccumulatorByType(std::string_view feature) const;
    void RefreshAccumulators();
    Routine ExecuteAccumulatorAnimation(Delegate<void()> done);

    Routine ExecuteMachineBoosterAnimation(Delegate<void()> done);
    // The cells with bells whose values this respin has raised. That is done by the booster, a feature of the machine.
    RespinCells RaisedCells() const;
    static void ShowRaisedValue(const BaseRespinIndependentReelView& cell);
    void SwitchRespinSymbolAnimation(const char* animation);

    int FullGrids() const;

    int collectedGrid = 0, fullGridsBefore = 0;

    Ref<SceneObject> collectionFx, additionalIndependentReelsContainer, upgradeVfx;
    List<Ref<SacredBellsAccumulatorView>> accumulators;
    Ref<SacredBellsGridView> singleGrid;
    List<Ref<SacredBellsGridView>> doubleGrids;
    Ref<Animator> singleMachineAnimator, doubleMachineAnimator;

    FIELDS(SacredBellsMachineView, BlankCellsMachineView, collectionFx, additionalIndependentReelsContainer, upgradeVfx, accumulators,
           singleGrid, doubleGrids, singleMachineAnimator, doubleMachineAnimator)
};

}
