#pragma once
#include "game/machines/holdspins/HoldSpinMachineView.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleSettings.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleWheelView.h"
#include "game/slots/blocks/Stages.h"

namespace Com::Velquor::Corvane::PalmIsle {

// Cash orbs win a wheel, which multiplies them or starts the cash spins of one of three meters. In these they stay on the grid, and a full
// grid is paid times the meter's level, brings further cash spins and starts empty again.
class PalmIsleMachineView : public HoldSpinMachineView {
public:
    static constexpr float PrizeCountSeconds = 2.5f;

    std::string RespinSetId() const override { return GameSettings().PalmIsleCashSpinSetId(); }
    std::string RespinMusicLoopId() const override { return GameSettings().PalmIsleFeaturesIntroLoopSoundId(); }

    // The base game and its meters

    void ShowMode(MachineMode mode) override;
    void ShowBaseMachineOnGameStart() override;
    void OnBettingChanged() override;
    void StartSpin() override;
    void OnAllReelsStopped() override;
    void OnResultRenderCompleted() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;
    // The popup praises a win, so it waits until the orbs have shown that.
    bool DisplayBigWinRateUsPopup(double multiplier, Delegate<void()> onClose) override {
        return !startShows && Base::DisplayBigWinRateUsPopup(multiplier, std::move(onClose));
    }

    // The cash spins

    // The win meter counts all that full grids pay.
    void StartRespinGame() override;
    void EndRespinGame() override;
    // The end's message has set that trigger.
    bool ShouldSetBaseGameTriggerAfterRespin() const override { return false; }
    void OnAdditionalGamesSequenceComplete() override;
    // Sends the orbs into their meter, one after another, reel by reel.
    Routine CollectOrbReels(float flightDelay);
    // Called behind the veil of the end's message.
    void KeepMachineBehind(bool isKept);
    void BringReelsBack();

protected:
    void OnComponentReady() override;
    void MatchSymbolsForRespin() override { BaseRespinMachineView::MatchSymbolsForRespin(); }
    void CollectRespinWinnings() override { BaseRespinMachineView::CollectRespinWinnings(); }
    std::string GetRandomNonRespinSymbolId() override { return GameSettings().PalmIsleBlankSymbolId(); }
    void ShowRespinsLeft(int left) override;
    void SwapBaseGameSymbolsOnRespinEnd() override;
    std::string GetCurrentPostRespinSymbolId(const BaseRespinIndependentReelView& cell) override;
    void DescribeRespins(FinishedSpin& spin) const override;

private:
    using Done = Delegate<void()>;

    Ptr<const PalmIsleSlotDataSTO> Record() const { return Data<PalmIsleSlotDataSTO>(); }
    void FinishResult();
    void ShowCashSpins();
    void ShowOrbMeter(int level);

    Routine StartWheelSequence(Done done);
    void RackWinningsAfterCashPrize(Done done);
    Routine PlayFullGrid(Done done);

    Stages shows;
    Done startShows, onExtraSpinsTold;

    Ref<PalmIsleWheelView> wheelView;
    Ref<PalmIsleCashSpinsMeterView> cashSpinsMeterContainer;
    Ref<PalmIsleOrbMeterView> orbMeterView;
    Ref<Animator> baseMachineAnimator;

    FIELDS(PalmIsleMachineView, HoldSpinMachineView, wheelView, cashSpinsMeterContainer, orbMeterView, baseMachineAnimator)
};

}
