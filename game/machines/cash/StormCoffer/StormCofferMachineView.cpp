#include "game/machines/cash/StormCoffer/StormCofferMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/cash/StormCoffer/StormCofferSettings.h"
#include "game/slots/blocks/PerBet.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/machine/Anticipation.h"

namespace Com::Velquor::Corvane::StormCoffer {

COMPONENT(StormCofferMachineView)

void StormCofferMachineView::ShowMode(MachineMode mode) {
    const bool isLevelTwo = mode == MachineMode::Free && Record()->IsLvl2FGTriggered;
    cashMultiplierCounterView->Populate(isLevelTwo);
    if (mode == MachineMode::Free) fgBackgroundSkeleton->SetSkin(isLevelTwo ? "fs2" : "fs1");
    UpdateFreeSpinsCounter(ActiveController()->CurrentSpinBetMultiplier());
}

void StormCofferMachineView::OnBettingChanged() {
    Base::OnBettingChanged();
    UpdateFreeSpinsCounter(ActiveController()->PendingPlayerBetMultiplier());
}

void StormCofferMachineView::UpdateFreeSpinsCounter(std::int64_t betMultiplier, bool onSpin) {
    freeSpinsCountersView->UpdateCounters(
        *PerBet::Find(ActiveController()->Newest<StormCofferSlotDataSTO>()->StateMap.STCState, betMultiplier), onSpin);
}

void StormCofferMachineView::SetBackgroundAnim(const std::string& name) {
    for (const auto& background : {bgBackgroundSkeleton, fgBackgroundSkeleton}) background->Play(name, {}, {}, true);
}

void StormCofferMachineView::StartSpin() {
    Base::StartSpin();
    if (!IsInFreeGame()) UpdateFreeSpinsCounter(ActiveController()->CurrentSpinBetMultiplier(), true);
    reelExtenderAnimator->SetInteger("Reels", 0);
    cashMultiplierCounterView->ResetLastSelectedMultiplier();
    SetBackgroundAnim("Alive");
}

void StormCofferMachineView::OnReelStopped(Ref<BaseReelView> reelView) {
    const bool isBeforeCoffers = reelView->ReelNumber() + 1 == CASH_REWARD_INIT_REEL_INDEX;
    Base::OnReelStopped(std::move(reelView));
    if (isBeforeCoffers && Record()->IsCashRewardMatch) SetBackgroundAnim("NearWin");
}

bool StormCofferMachineView::HasWild(int reel) const {
    return ActiveController()->NumberOfSymbolInLastSpin(GameSettings().StormCofferWildSymbolId(), reel) > 0;
}

void StormCofferMachineView::ExtendReelIfValid(int reel) {
    if (reel < CASH_REWARD_INIT_REEL_INDEX || Record()->GetTotalPayableCashRewardCount() == 0) return;
    if (Record()->GetPayableCashRewardCountByReelIndex(reel) == 0 && !HasWild(reel)) return;
    reelExtenderAnimator->SetInteger("Reels", reelExtenderAnimator->GetInteger("Reels") + 1);
    AudioUtils::PlayAudioClip(GameSettings().StormCofferReelActivateSoundId());
}

void StormCofferMachineView::PreOnAllReelsStopped() {
    if (Record()->GetTotalPayableCashRewardCount() == 0) return Base::PreOnAllReelsStopped();
    Start(Collect(Hold("the coffers", {this, [this] { Base::PreOnAllReelsStopped(); }})));
}

Ref<StormCofferReelSymbolView> StormCofferMachineView::SymbolOf(const StormCofferCashRewardInfo& coffer) const {
    const auto reel = Reels().At(coffer.Col);
    return reel ? Cast<StormCofferReelSymbolView>(reel->CurrentResultSymbols().At(coffer.Row)) : nullptr;
}

void StormCofferMachineView::Fly(Vec2 from, Vec2 to) {
    NoteProgress();
    collectionFxAnimator->SetWorldPosition(from);
    collectionFxAnimator->SetActive(true);
    Tween::MoveWorld(collectionFxAnimator, to, FlightSeconds);
    AudioUtils::PlayAudioClip(GameSettings().StormCofferCashShootSoundId());
}

// If the reply has a multiplier, reveals it and lets it fly to each coffer. Then each coffer's coins fly to the win meter.
Routine StormCofferMachineView::Collect(Delegate<void()> done) {
    RisingScale scale;
    int multiplied = 0;
    const auto data = Record();
    const auto coffers = data->PayableCashRewards().Where([this](const auto& coffer) { return bool(SymbolOf(*coffer)); });
    if (data->CashMultiplier > 1 && StormCofferCashMultiplierCounterView::CircleOf(data->CashMultiplier) >= 0) {
        Answer<> drawn;
        cashMultiplierCounterView->PlayMultSelectionSequence(data->CashMultiplier, drawn);
        co_await drawn;
        scale.Begin(multiplied = coffers.Count());
        for (const auto& coffer : coffers) {
            Fly(cashMultiplierCounterView->GetMultiplierPosition(data->CashMultiplier), SymbolOf(*coffer)->GetRewardTextPosition());
            co_await Seconds{2 * FlightSeconds};
            collectionFxAnimator->SetActive(false);
            AudioUtils::PlayAudioClip(GameSettings().StormCofferMultSetSoundId());
            SymbolOf(*coffer)->SetCashRewardText(data->Multiplied(coffer->CashReward));
            scale.Next();
        }
    }
    scale.Begin(coffers.Count(), RisingScale::Few, multiplied);
    for (const auto& coffer : coffers) {
        SymbolOf(*coffer)->SetCashRewardText(0);
        Fly(SymbolOf(*coffer)->GetRewardTextPosition(), WinNumberText()->OwnerSceneObject().WorldPosition());
        co_await Seconds{FlightSeconds};
        collectionFxAnimator->SetActive(false);
        AudioUtils::PlayAudioClip(GameSettings().StormCofferCashCollectSoundId());
        scale.PlayNext();
        Routine count = ResultsRenderer()->BringPart(data->Multiplied(coffer->CashReward), CountSeconds);
        co_await count;
        co_await Seconds{CountSeconds};
    }
    done();
}

void StormCofferMachineView::OnAllReelsStopped() {
    Base::OnAllReelsStopped();
    UpdateFreeSpinsCounter(ActiveController()->CurrentSpinBetMultiplier());
    SetBackgroundAnim(Record()->MatchesWins > 0 || !Record()->CashRewardInfoList.IsEmpty() ? "SymbolWin" : "Alive");
}

void StormCofferMachineView::RecordSpinResultAnalytics(const std::string&) {
    const auto& settings = GameSettings();
    Base::RecordSpinResultAnalytics(!IsInFreeGame()               ? ""
                                    : Record()->IsLvl2FGTriggered ? settings.StormCofferCashFGLvl2AnalyticsStr()
                                                                  : settings.StormCofferCashFGLvl1AnalyticsStr());
}

void StormCofferMachineView::SwitchToFeatureEnded() {
    reelExtenderAnimator->SetInteger("Reels", 0);
    Base::SwitchToFeatureEnded();
}

bool StormCofferMachineView::IsPossibleToGetCashReward(int reel) const {
    return Cast<StormCofferReelView>(Reels()[reel])->ShouldPlayAnticipationDramaForCashReward();
}

bool StormCofferMachineView::ShouldExtendSpinTime(int reelIndex, int scattersFound) const {
    return IsPossibleToGetCashReward(reelIndex) || Base::ShouldExtendSpinTime(reelIndex, scattersFound);
}

bool StormCofferMachineView::IsPossibleToHitFreeGame(int reelIndex, int scattersFound) const {
    return Base::IsPossibleToHitFreeGame(reelIndex, scattersFound) || IsPossibleToGetCashReward(reelIndex);
}

bool StormCofferMachineView::ShouldPlayScatterAnticipationSound(int reelIndex, int scattersFound) const {
    return Base::IsPossibleToHitFreeGame(reelIndex, scattersFound);
}

bool StormCofferMachineView::SetAnticipationSounds() {
    numberOfScatterSoundsPlayed = 0;
    AnticipationPlan plan = PlanAnticipation(*this);
    const bool isOn = plan.scatters > 0 || Record()->GetTotalPayableCashRewardCount() > 0;
    if (!isOn) {
        plan = {};
        for (const auto& reel : Reels()) reel->SetIsDramaticAnticipation(false);
    }
    extendedReelSpinTimesArr = std::move(plan.extraMS);
    overrideReelStopSoundArr = std::move(plan.stopSounds);
    return isOn;
}

}
