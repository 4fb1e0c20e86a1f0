#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/WildInfoVO.h"
#include "game/machines/wheels/CorvaneWheel/CorvaneWheelSettings.h"
#include "game/machines/wheels/dials/DialMachineView.h"

namespace Com::Velquor::Corvane::CorvaneWheel {

PLAIN_ROW(CorvaneWheelWedgeInfoVO, CreditWedgeInfoVO)
PLAIN_ROW(CorvaneWheelWildInfoVO, WildInfoVO)
PLAIN_ROW(CorvaneWheelSymbolInfoVO, BaseValueObject)
CONFIG_TABLE(CorvaneWheelWedgesInfo, CorvaneWheelWedgeInfoVO)
CONFIG_TABLE(CorvaneWheelWildsInfo, CorvaneWheelWildInfoVO)
CONFIG_TABLE(CorvaneWheelSymbolsInfo, CorvaneWheelSymbolInfoVO)

using CorvaneWheelSlotDataSTO = DialSlotDataSTO;
MACHINE(CorvaneWheel)

// Three reels with one line, and two wheels with the same prizes. `orrery`, above the reels, only shows what can be won at the chosen bet,
// and turns a little as each reel stops. If the player wins the wheel, `wheelView` comes forward and turns to the prize.
class CorvaneWheelMachineView : public DialMachineView {
public:
    static constexpr int Slices = 12;
    static constexpr float DriftDegreesPerSecond = 9;

    void OnPopulate() override {
        Base::OnPopulate();
        wheelView->Populate(this, CreditWheelView::RowsOf(GameEngine::GetVOList<CorvaneWheelWedgeInfoVO>()));
        TellPrizes();
        Drift();
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        TellPrizes();
    }

    // Each reel that stops turns `orrery`, the wheel above the reels, by one wedge. While all stopped reels show the symbol that wins a
    // turn of the wheel, `orrery` turns much further and comes nearer.
    void OnReelStopped(Ref<BaseReelView> reel) override {
        const int stopped = reel->ReelNumber() + 1;
        const bool canStillBeWon = ActiveController()->NumberOfScattersInPreceedingReels(reel->ReelNumber(), true) == stopped;
        PushOrrery(canStillBeWon ? stopped : 0);
        orreryAnimator->SetTrigger(!canStillBeWon ? "FallBack" : stopped == 1 ? "Lean" : "Loom");
        Base::OnReelStopped(std::move(reel));
    }

protected:
    void ShowWheel() override {
        if (wheelView->TheWheel().Wedges().Count() != Slices) {
            GameEngine::LogError("Number of CorvaneWheelWedgeInfoVO does not match the number of defined slices.");
            return OnWheelStopped();
        }
        wheelView->Open({this, [this] { wheelView->DoSpinSequence(WonWedgeId(), {this, &CorvaneWheelMachineView::RestOnWedge}); }});
        wheelView->ShowPrizes(ActiveController()->MinBetRatio());
    }

private:
    void Drift() {
        orrery->ResetWedgesState();
        orrery->Drift(DriftDegreesPerSecond);
    }

    void PushOrrery(int symbols) {
        static constexpr std::pair<int, float> WedgesAndSeconds[] = {{1, 0.6f}, {8, 2}, {40, 4}, {40, 4}};
        const auto [wedges, seconds] = WedgesAndSeconds[symbols];
        const float from = std::fmod(orrery->Angle() + 360, 360.f);
        orrery->TurnTo(from + float(wedges) * 360 / Slices, {0, seconds}, {this, &CorvaneWheelMachineView::Drift});
    }

    void TellPrizes() {
        const auto logic = ActiveController();
        wheelView->ShowPrizesOn(*orrery, logic->PendingPlayerBetMultiplier(), logic->MinBetRatio());
    }

    // Lights the wedge, which says what it has won. Only the win step that follows counts the coins.
    void RestOnWedge() {
        const bool isJackpot = wheelView->IsJackpot(WonWedgeId());
        if (isJackpot) ProgressivesView()->ShowWin();
        CallAfter(isJackpot ? JackpotLookSeconds : WheelCloseSeconds, {this, &CorvaneWheelMachineView::OnWheelStopped});
    }

    Ref<Wheel> orrery;
    Ref<Animator> orreryAnimator;

    FIELDS(CorvaneWheelMachineView, DialMachineView, orrery, orreryAnimator)
};

class CorvaneWheelResultsRenderer : public DialResultsRenderer {
protected:
    bool IsWheelSymbol(const BaseReelSymbolComponent&, int row) const override { return row == 0; }
    void ExecuteCollectionSequence() override { IsWheelDue() ? Machine().StartWheel(Continuation()) : Base::ExecuteCollectionSequence(); }

    FIELDS(CorvaneWheelResultsRenderer, DialResultsRenderer)
};

COMPONENT(CorvaneWheelMachineView)
COMPONENT(CorvaneWheelResultsRenderer)

}
