#include "game/machines/meters/VeldTrekDice/VeldTrekDice.h"

#include "game/casino/registry/Machine.h"
#include "game/data/gateway/BackendService.h"
#include "game/machines/meters/VeldTrekDice/VeldTrekDiceSettings.h"
#include "game/slots/blocks/PerBet.h"
#include "game/slots/results/CallOutView.h"

namespace Com::Velquor::Corvane::VeldTrekDice {

// The scatters are compasses (VTD_Bonus) and dice. Only compasses, or dice with the same face, win together, so the largest such group
// counts. A single compass counts, too, but a single die doesn't.
class VeldTrekDiceBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    int NumberOfScattersInLastSpin(int reelIndex) const override { return MostAlike(reelIndex + 1) - MostAlike(reelIndex); }

private:
    int MostAlike(int reels) const {
        int most = 0;
        for (const Ptr<SlotSymbolVO>& scatter : SlotsConfigVO()->ScatterSymbolsVOs()) {
            int alike = 0;
            for (int reel = 0; reel < reels; ++reel) alike += NumberOfSymbolInLastSpin(scatter->Id, reel);
            if (alike > 1 || scatter->Id == "VTD_Bonus") most = std::max(most, alike);
        }
        return most;
    }
};

class VeldTrekDiceFreeGameLogicController : public VeldTrek::VeldTrekFreeGameLogicController {
public:
    using VeldTrekFreeGameLogicController::VeldTrekFreeGameLogicController;

protected:
    int MostTransformed() const override { return GameSettings().VeldTrekDiceMinRequiredNumberToTransform(); }
};

MACHINE(VeldTrekDice, VeldTrekDiceBaseGameLogicController, VeldTrekDiceFreeGameLogicController)
COMPONENT(VeldTrekDiceMachineView)

namespace {

constexpr BackendService<VeldTrekDiceBGMeterInfoServiceResponse, std::string, std::int64_t> VeldTrekDiceBGMeterInfoService{
    "slotsService", "veldTrekDiceBGMeterInfo"};

VeldTrekDiceCashpotMeterInfo::Rules CashpotRules() {
    const auto& settings = GameSettings();
    return {settings.VeldTrekDiceCashpotLevelIncrementSpinPerLevel(), settings.VeldTrekDiceCashpotLevelIncreaseRate(),
            settings.VeldTrekDiceCashpotMinLevel(), settings.VeldTrekDiceCashpotMaxLevel()};
}

}

bool VeldTrekDiceMachineView::IsValidComponent() {
    constexpr int cashpots = VeldTrekDiceCashpotMeterInfo::Cashpots;
    return cashpotTickers.Count() == cashpots && cashpotLights.Count() == cashpots && Base::IsValidComponent();
}

void VeldTrekDiceMachineView::ShowMode(MachineMode mode) {
    Base::ShowMode(mode);
    if (mode == MachineMode::Free) freeGameMultiplierText->SetText("x" + ToText(Record()->FreeGameMultiplier));
    else UpdateBaseGameMeterInfo(ActiveController()->CurrentSpinBetMultiplier());
}

void VeldTrekDiceMachineView::OnBettingChanged() {
    Base::OnBettingChanged();
    UpdateBaseGameMeterInfo(ActiveController()->PendingPlayerBetMultiplier());
}

// Raises the meters before a paid spin, so that they show what it can win. Free spins don't raise them.
void VeldTrekDiceMachineView::StartSpin() {
    if (IsInFreeGame()) return Base::StartSpin();
    const std::int64_t betMultiplier = ActiveController()->CurrentSpinBetMultiplier();
    const VeldTrekDiceCashpotMeterInfo::Rules rules = CashpotRules();
    const auto cashpot = CashpotOf(betMultiplier);
    if (Record()->MeterStateMap.CashpotState.Contains(cashpot)) cashpot->CountSpin(rules);
    cashpotProgressRedial->Show(rules.spinsPerLevel > 0 ? float(cashpot->SpinCount / rules.spinsPerLevel) : 0);
    UpdateBaseGameMeterInfo(betMultiplier);
    Base::StartSpin();
}

void VeldTrekDiceMachineView::OnAllReelsStopped() {
    for (int i = 0; i < cashpotLights.Count(); ++i) {
        const int dice = GetSymbolViewsInResult(Format("VTD_D{0}", i + 1)).Count();
        cashpotLights[i]->SetActive(dice >= VeldTrekDiceCashpotMeterInfo::WinningDice);
    }
    Base::OnAllReelsStopped();
    if (cashpotLights.Last()->IsActive()) CallOutView::Of(*this)->TellAfterALook(GetLocalizedString("VeldTrekDiceSixes"));
}

Ptr<VeldTrekDiceCashpotMeterInfo> VeldTrekDiceMachineView::CashpotOf(std::int64_t betMultiplier) const {
    return PerBet::Find(Record()->MeterStateMap.CashpotState, betMultiplier, 0,
                        VeldTrekDiceCashpotMeterInfo{.MeterLevel = float(GameSettings().VeldTrekDiceCashpotMinLevel())});
}

void VeldTrekDiceMachineView::UpdateBaseGameMeterInfo(std::int64_t betMultiplier) {
    if (!Record()) return;
    UpdateCashpotMeterInfo(*CashpotOf(betMultiplier));
    UpdateFreeSpinsMeterInfo(*PerBet::Find(Record()->MeterStateMap.FSState, betMultiplier, 0,
                                           VeldTrekDiceFSMeterInfo{.FreeSpinsCount = GameSettings().VeldTrekDiceFSMinLevel()}));
}

void VeldTrekDiceMachineView::UpdateCashpotMeterInfo(const VeldTrekDiceCashpotMeterInfo& cashpot) {
    // Turns off the lights of the cashpots that the last spin has won.
    for (const auto& light : cashpotLights) light->SetActive(false);
    cashpotMeterLevelText->SetText(ToText(cashpot.MeterLevel));
    const std::int64_t bet = Saturate::Multiply(cashpot.BetMultiplier, ActiveController()->MinBet());
    const List<std::int64_t> multipliers = GameSettings().VeldTrekDiceCashpotMultipliersList();
    for (int i = 0; i < std::min(cashpotTickers.Count(), multipliers.Count()); ++i)
        cashpotTickers[i]->SetText(FormatCount(cashpot.Prize(bet, multipliers[i])));
}

void VeldTrekDiceMachineView::UpdateFreeSpinsMeterInfo(const VeldTrekDiceFSMeterInfo& meter) {
    freeSpinMeterLevelText->SetText(ToText(meter.FreeSpinsCount));
}

Routine VeldTrekDiceMachineView::RequestMeterInfo(std::int64_t betMultiplier) {
    auto call = VeldTrekDiceBGMeterInfoService(Title(), betMultiplier);
    co_await call;
    if (!call) co_return;
    UpdateCashpotMeterInfo(call->CashpotMeterInfo);
    UpdateFreeSpinsMeterInfo(call->FreeSpinsMeterInfo);
}

}
