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

// One line of three reels under a wheel among the stars. The wheel only shows its prize: it is counted afterwards like any win.
class CorvaneWheelMachineView : public DialMachineView {
public:
    static constexpr int Slices = 12;
    static constexpr float RewardCountSeconds = 0.8f;

    void OnPopulate() override {
        Base::OnPopulate();
        wheelView->Populate(this, CreditWheelView::RowsOf(GameEngine::GetVOList<CorvaneWheelWedgeInfoVO>()));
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
    void RestOnWedge() {
        if (wheelView->IsJackpot(WonWedgeId())) return OnWheelStopped();
        wheelView->DoRewardSequence(Data()->TotalAdditionalPay, RewardCountSeconds);
        CallAfter(WheelCloseSeconds, {this, &CorvaneWheelMachineView::OnWheelStopped});
    }

    FIELDS(CorvaneWheelMachineView, DialMachineView)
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
