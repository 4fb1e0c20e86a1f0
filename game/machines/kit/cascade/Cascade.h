#pragma once
#include "game/machines/kit/cascade/CascadeLogic.h"
#include "game/machines/kit/cascade/CascadeReelView.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// A machine on which winning symbols burst and others fall into their places, step by step as the reply says.
class CascadeMachineView : public BaseSlotsMachineView {
public:
    bool IsWildFeature() const;
    // Whether that step of the cascade can be shown: the reels must have all cells and strip positions that the reply names for it.
    bool CanShowStep(int step) const;
    // The symbols that burst in that step, in the order of the reply.
    SymbolViews SymbolsRemovedIn(int step) const;

    // Called in the pause before symbols burst, which lasts `seconds`. Override it to show something meanwhile.
    virtual void AnnounceStep(int /*step*/, double /*seconds*/) {}
    // Plays a step from the burst to the new grid.
    Routine ExecuteBlowUpAnimation(int step);
    // Called after the last step of a cascade. Override it to show something there, and return how many seconds that takes.
    virtual float CloseCascade() { return 0; }

protected:
    virtual std::string ExplosionSymbolId() const = 0;
    virtual std::string ExplosionSoundId() const = 0;

    // The parts of one step, in which symbols burst and others take their places. They are called in this order.
    virtual void StartPreBlowUpEffect(int /*step*/) {}
    virtual void BlowUpSymbols(int step);
    virtual void SwapBlownUpSymbols(int step);

private:
    List<Cell> CellsRemovedIn(int step) const;
    List<Ref<CascadeReelView>> CascadeReels() const;
    const List<int>& IndicesAfter(int step, int reel) const;

    // The pauses of a step, in seconds and in their order.
    float preExplosionTime = 0,        // before the symbols burst
        waitForExplosionTime = 0.75f,  // while they burst
        waitBeforeCascadeTime = 0.25f, // before new symbols fall
        preSwapSymbolsTime = 1;        // while they fall, which takes `reelCascadeTime`, and until the reels show the new grid
    float reelCascadeTime = 0.75f;

    FIELDS(CascadeMachineView, BaseSlotsMachineView, preExplosionTime, waitForExplosionTime, waitBeforeCascadeTime, preSwapSymbolsTime,
           reelCascadeTime)
};

// Shows a cascade: in each step, winning symbols burst and others fall into their places. Adds the win of each step to the win meter. As
// soon as the steps together have won enough for a coin shower, it comes. No other spin can start before the last step is over.
class CascadeResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    static constexpr int StepPauseMS = 3000;
    static constexpr float StepCountSeconds = 1;

    SlotPayResults CurrentPayResult() const override { return isCascade ? currentPayResult : Base::CurrentPayResult(); }
    void OnNewSpin() override;
    void SetWinsTextTo(std::int64_t value, int animationDurationMs, Delegate<void()> onComplete) override;

protected:
    // Does nothing, as `RingFreeSpinsBell` has already rung in the cascade step that awards the free spins.
    void ExecutePlayFeatureSound() override { Advance(); }
    void ExecutePreHighlightAll() override;
    // Skips this step after a cascade, as each grid has already been highlighted.
    void ExecuteHighlightAllWinningSymbols() override { isCascade ? Advance() : Base::ExecuteHighlightAllWinningSymbols(); }
    void DrawNextLine() override;

    // After a cascade no pay lines are drawn, as each of its steps has already shown its own wins.
    bool ShouldDrawLines() const override { return !isCascade && Base::ShouldDrawLines(); }

    virtual void ForceDrawLines();

private:
    Routine PlayCascade(Ref<CascadeMachineView> machine, Ptr<const CascadeSlotDataSTO> data, Delegate<void()> done);
    Routine ShowGrid(List<Ptr<SlotPayResultInfo>> wins, std::int64_t pay);
    void LightNextRemoval();
    void ClearGrid();
    void RingFreeSpinsBell();
    double PauseOf(int milliseconds) const;

    SlotPayResults currentPayResult;
    SymbolViews nextRemoval;
    Running freeSpinsBell;
    bool isCascade = false;

    FIELDS(CascadeResultsRenderer, BaseSlotSymbolsResultRenderer)
};

}
