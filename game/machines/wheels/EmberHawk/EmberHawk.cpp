#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "game/casino/logic/SpinRecord.h"
#include "game/casino/registry/Machine.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/machines/kit/WildInfoVO.h"
#include "game/machines/wheels/BoughtWheel.h"
#include "game/machines/wheels/EmberHawk/EmberHawkSettings.h"
#include "game/machines/wheels/EmberHawk/EmberHawkViews.h"
#include "game/slots/purchase/BaseHyperBonusPopupView.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane::EmberHawk {

PLAIN_ROW(EmberHawkWildInfoVO, WildInfoVO)
PLAIN_ROW(EmberHawkSymbolInfoVO, BaseValueObject)
CONFIG_TABLE(EmberHawkWedgesInfo, EmberHawkWedgeInfoVO)
CONFIG_TABLE(EmberHawkWildsInfo, EmberHawkWildInfoVO)
CONFIG_TABLE(EmberHawkSymbolsInfo, EmberHawkSymbolInfoVO)
MACHINE(EmberHawk)

WheelLevel WheelLevelOf(std::string_view tier) {
    for (const WheelLevel level : {WheelLevel::Silver, WheelLevel::Gold, WheelLevel::Platinum})
        if (Text::ToUpper(NameOf(level)) == Text::ToUpper(tier)) return level;
    return WheelLevel::None;
}

// Three reels on which eggs win spins of a wheel, in silver, gold or platinum. The player can also buy such spins, and is then paid only
// after the wheel has stopped.
class EmberHawkMachineView : public DialMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        wheelView->Populate(this, {});
    }

    void PauseNotifications(bool isPaused) {
        if (const auto bar = OwnerHomeView()->TopBarHostcomponent()->TopBarView()) bar->SetIsNotificationsPaused(isPaused);
    }

protected:
    bool ReadWheel() override {
        const auto data = Data<EmberHawkSlotDataSTO>();
        const auto rows = GameEngine::GetVOList<EmberHawkWedgeInfoVO>();
        const auto isKnown = [&](const std::string& id) { return rows.Any([&](const auto& row) { return row->Id == id; }); };
        if (data->WedgeInfoVOIdList.IsEmpty()) return false;
        if (data->WedgeInfoVOIdList.All(isKnown) && data->WedgeInfoVOIdList.Count() == data->WheelWinsList.Count()) return true;
        GameEngine::LogError("The wheel of [{0}] cannot show [{1}]", Title(), Text::Join(data->WedgeInfoVOIdList, " "));
        return false;
    }

    void ShowWheel() override {
        if (wonWheelSpin) wheelSequenceView->Run(this, {this, &EmberHawkMachineView::OnWheelSequencedStopped});
        else OnWheelStopped();
    }

    void StartBought(int) override {
        const auto data = Data<EmberHawkSlotDataSTO>();
        RecordSpinResultWith([&](FinishedSpin& spin) {
            spin.gameId += "_HYPER";
            spin.win = data->TotalEarningExcludingJP;
            spin.jackpotWin = Saturate::Subtract(data->TotalWinnings(), data->TotalEarningExcludingJP);
            spin.isTurboMode = spin.isAutoSpin = false;
            spin.featureGameType = "";
            spin.bingoDroppedNumbers.reset();
        });
        BaseGameLogicController()->OnBackToStandardGame();
        SetCurrentMachineState(MachineState::ShowingResults);
        wonWheelSpin = ReadWheel();
        StartWheel({this, &EmberHawkMachineView::EndBoughtWheel});
    }

private:
    void OnWheelSequencedStopped() {
        OnWheelStopped();
        if (auto* tournaments = GameEngine::FindService<IMiniTournaments>()) tournaments->RequestDetailsFor(*ActiveController());
    }

    void EndBoughtWheel() {
        PayBoughtWheel(*this);
        Cast<EmberHawkResultsRenderer>(ResultsRenderer())->OnWheelSequenceStopped(ResultStepEnum::FreeGameSequence);
        PauseNotifications(false);
    }

    Ref<EmberHawkWheelSequenceView> wheelSequenceView;

    FIELDS(EmberHawkMachineView, DialMachineView, wheelSequenceView)
};

// The popup that sells spins of the wheel. From the purchase until the wheel has stopped, the top bar shows no notifications.
class EmberHawkHyperBonusPopupView : public BaseHyperBonusPopupView {
public:
    // Also called after a purchase has failed. Then the top bar shows notifications again.
    void Populate(Ref<BaseSlotsMachineView> machine) override {
        Base::Populate(std::move(machine));
        Cast<EmberHawkMachineView>(machineView)->PauseNotifications(false);
    }

protected:
    void SendPurchaseRequestToMachine() override {
        Base::SendPurchaseRequestToMachine();
        if (machineView->IsPurchasing()) Cast<EmberHawkMachineView>(machineView)->PauseNotifications(true);
    }

    FIELDS(EmberHawkHyperBonusPopupView, BaseHyperBonusPopupView)
};

COMPONENT(EmberHawkMachineView)
COMPONENT(EmberHawkHyperBonusPopupView)

}
