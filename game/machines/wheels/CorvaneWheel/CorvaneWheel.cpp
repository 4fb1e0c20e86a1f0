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

// One line of three reels under a wheel among the stars, which drifts with what it would pay at the chosen bet. Once it is won it comes
// forward. It only shows its prize: that is counted afterwards like any win.
class CorvaneWheelMachineView : public DialMachineView {
public:
    static constexpr int Slices = 12;
    static constexpr float RewardCountSeconds = 0.8f, DriftDegreesPerSecond = 9;

    void OnPopulate() override {
        Base::OnPopulate();
        wheelView->Populate(this, CreditWheelView::RowsOf(GameEngine::GetVOList<CorvaneWheelWedgeInfoVO>()));
        TellPrizes();
        orrery->Drift(DriftDegreesPerSecond);
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        TellPrizes();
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
    void TellPrizes() {
        const auto logic = ActiveController();
        wheelView->ShowPrizesOn(*orrery, logic->PendingPlayerBetMultiplier(), logic->MinBetRatio());
    }

    void RestOnWedge() {
        if (wheelView->IsJackpot(WonWedgeId())) return OnWheelStopped();
        wheelView->DoRewardSequence(Data()->TotalAdditionalPay, RewardCountSeconds);
        CallAfter(WheelCloseSeconds, {this, &CorvaneWheelMachineView::OnWheelStopped});
    }

    Ref<Wheel> orrery;

    FIELDS(CorvaneWheelMachineView, DialMachineView, orrery)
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
