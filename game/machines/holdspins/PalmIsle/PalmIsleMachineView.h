#pragma once
#include "game/machines/holdspins/HoldSpinMachineView.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleSettings.h"
#include "game/machines/holdspins/PalmIsle/PalmIsleWheelView.h"
#include "game/slots/blocks/Stages.h"

namespace Com::Velquor::Corvane::PalmIsle {

// Cash orbs win a turn of a wheel, which multiplies their coins or starts "cash spins": respins in which orbs stay on the grid. A full grid
// pays its coins two, three or five times, adds cash spins and is emptied.
class PalmIsleMachineView : public HoldSpinMachineView {
public:
    static constexpr float PrizeCountSeconds = 2.5f;

    std::string RespinSetId() const override { return GameSettings().PalmIsleCashSpinSetId(); }
    std::string RespinMusicLoopId() const override { return GameSettings().PalmIsleFeaturesIntroLoopSoundId(); }

    void ShowMode(MachineMode mode) override;
    void ShowBaseMachineOnGameStart() override;
    void OnBettingChanged() override;
    void StartSpin() override;
    void OnAllReelsStopped() override;
    void OnResultRenderCompleted() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;
    // Doesn't ask the player to rate the game before the orbs have shown what they have won.
    bool DisplayBigWinRateUsPopup(double multiplier, Delegate<void()> onClose) override {
        return !startShows && Base::DisplayBigWinRateUsPopup(multiplier, std::move(onClose));
    }

    void StartRespinGame() override;
    void EndRespinGame() override;
    // Whether the screen must still change back to the base game after the respins. Here it has already done so, behind the closing
    // message.
    bool ShouldSetBaseGameTriggerAfterRespin() const override { return false; }
    void OnAdditionalGamesSequenceComplete() override;
    // Adds the orbs' values to the orb meter, one after another, reel by reel.
    Routine CollectOrbReels(float flightDelay);
    // `KeepMachineBehind` leaves the reels in view behind a message. `BringReelsBack` shows them again after the cash spins (the respins),
    // which are played on a grid of their own.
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
    Routine RackWinningsAfterCashPrize();
    // Lets the win meter count what the spin's feature pays, and praises it if it is great.
    Routine CountPrize();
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
