#include "game/machines/cash/StormCoffer/StormCofferReels.h"

#include "game/machines/cash/StormCoffer/StormCofferMachineView.h"
#include "game/slots/blocks/Values.h"

namespace Com::Velquor::Corvane::StormCoffer {

COMPONENT(StormCofferReelSymbolView)
COMPONENT(StormCofferReelView)

void StormCofferReelSymbolView::SetCashRewardText(std::int64_t rewardAmount) {
    if (cashRewardText) Values::Write(*cashRewardText, rewardAmount < 1 ? "" : ToText(rewardAmount));
}

void StormCofferReelSymbolView::OnReturnedToPool() {
    Base::OnReturnedToPool();
    SetCashRewardText(0);
}

void StormCofferReelView::SetReelDisplayedSymbols(int index, const ReelStrip& symbolsSet) {
    Base::SetReelDisplayedSymbols(index, symbolsSet);
    if (!IsSpinning() && ActiveController()->CurrentSpinData()) SetCashRewardValues();
}

void StormCofferReelView::OnPreviousReelStopped() {
    Base::OnPreviousReelStopped();
    hopedForCoffer->SetActive(IsTimeForCashDrama());
}

void StormCofferReelView::StartBounceSequence() {
    hopedForCoffer->SetActive(false);
    Base::StartBounceSequence();
    SetCashRewardValues();
    Cast<StormCofferMachineView>(OwnerMachineView())->ExtendReelIfValid(ReelNumber());
}

// Hides `hopedForCoffer` here, too, as it may have appeared after `StartBounceSequence` if the player stops the reels early.
void StormCofferReelView::OnBounceSequenceDone() {
    hopedForCoffer->SetActive(false);
    Base::OnBounceSequenceDone();
}

void StormCofferReelView::SetCashRewardValues() {
    for (const auto& coffer : ActiveController()->Data<StormCofferSlotDataSTO>()->CashRewardInfoList)
        if (coffer && coffer->Col == ReelNumber() && ReelNumber() >= CASH_REWARD_INIT_REEL_INDEX)
            if (const auto symbol = CurrentResultSymbols().At(coffer->Row); symbol && ResultRowOf(symbol->Index()) == coffer->Row)
                Cast<StormCofferReelSymbolView>(symbol)->SetCashRewardText(coffer->CashReward);
}

bool StormCofferReelView::ShouldPlayAnticipationDramaForCashReward() const {
    const int reel = ReelNumber();
    if (reel < CASH_REWARD_INIT_REEL_INDEX) return false;
    const auto data = ActiveController()->Data<StormCofferSlotDataSTO>();
    const bool hasCoffers = reel == CASH_REWARD_INIT_REEL_INDEX ? !data->CashRewardInfoList.IsEmpty()
                                                                : data->GetPayableCashRewardCountByReelIndex(reel - 1) > 0;
    return hasCoffers || Cast<StormCofferMachineView>(OwnerMachineView())->HasWild(reel);
}

}
