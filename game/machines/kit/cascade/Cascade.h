#pragma once
#include "game/machines/kit/cascade/CascadeLogic.h"
#include "game/machines/kit/cascade/CascadeReelView.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// A machine on which symbols burst and others fall into their places, step by step as the reply says. Its template has the times.
class CascadeMachineView : public BaseSlotsMachineView {
public:
    bool IsWildFeature() const;
    // False for a step that names cells or strip positions which the reels don't have.
    bool CanShowStep(int step) const;
    // The symbols that burst in that step, in the order of the reply.
    SymbolViews SymbolsRemovedIn(int step) const;

    // Called as the pause of so many seconds before a step begins.
    virtual void AnnounceStep(int /*step*/, double /*seconds*/) {}
    // Plays a step from the burst to the new grid.
    Routine ExecuteBlowUpAnimation(int step);
    // After the last step, before the total is racked: may start a show, and answers how many seconds it takes.
    virtual float CloseCascade() { return 0; }

protected:
    virtual std::string ExplosionSymbolId() const = 0;
    virtual std::string ExplosionSoundId() const = 0;

    // The parts of a step, in their order.
    virtual void StartPreBlowUpEffect(int /*step*/) {}
    virtual void BlowUpSymbols(int step);
    virtual void SwapBlownUpSymbols(int step);

private:
    List<Cell> CellsRemovedIn(int step) const;
    List<Ref<CascadeReelView>> CascadeReels() const;
    const List<int>& IndicesAfter(int step, int reel) const;

    // Seconds: until the burst, until the stand-ins are ready, until they drop, until the grid is swapped; and of the drop itself.
    float preExplosionTime = 0, waitForExplosionTime = 0.75f, waitBeforeCascadeTime = 0.25f, preSwapSymbolsTime = 1;
    float reelCascadeTime = 0.75f;

    FIELDS(CascadeMachineView, BaseSlotsMachineView, preExplosionTime, waitForExplosionTime, waitBeforeCascadeTime, preSwapSymbolsTime,
           reelCascadeTime)
};

// Shows a cascade grid by grid, whether a grid wins or not, and counts along. Until its end the machine is held.
class CascadeResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    static constexpr int StepPauseMS = 3000;
    static constexpr float StepCountSeconds = 1;

    SlotPayResults CurrentPayResult() const override { return isCascade ? currentPayResult : Base::CurrentPayResult(); }
    void OnNewSpin() override;

protected:
    // Passes on, as the step that awards free spins rings their bell.
    void ExecutePlayFeatureSound() override { Advance(); }
    void ExecutePreHighlightAll() override;
    void DrawNextLine() override;

    // A cascade ends without lines, as each grid has shown its own.
    bool ShouldDrawLines() const override { return !isCascade && Base::ShouldDrawLines(); }

    virtual void CountPay(std::int64_t pay) {
        if (pay > 0) Bring(pay, StepCountSeconds);
    }
    virtual void ForceDrawLines();

private:
    Routine PlayCascade(Ref<CascadeMachineView> machine, Ptr<const CascadeSlotDataSTO> data, Delegate<void()> done);
    void ShowGrid(const List<Ptr<SlotPayResultInfo>>& wins, std::int64_t pay);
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
