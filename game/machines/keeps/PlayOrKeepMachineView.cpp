#include "game/machines/keeps/PlayOrKeepMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/PlayerStatsView.h"
#include "game/machines/keeps/PlayOrKeepSequences.h"
#include "game/slots/machine/BehindWindow.h"
#include "game/slots/results/CallOutView.h"

// The choice and the bonus game. The meters are in PlayOrKeepMeters.cpp.
namespace Com::Velquor::Corvane {

namespace {

constexpr float ResetSeconds = 1.5f, RewardSeconds = 1, LastLookSeconds = 0.8f;
constexpr int RewardMS = 500;

}

bool PlayOrKeepMachineView::IsValidComponent() {
    return !bonusGameRewardTiles.IsEmpty() && tierBadges.Count() == std::ssize(TierTargets::Tiers) && bonusGamesSequenceView &&
           additionalBonusSpinsSequenceView && Base::IsValidComponent();
}

void PlayOrKeepMachineView::OnPopulate() {
    Base::OnPopulate();
    symbolSelectorView->Populate(this);
    if (Logic().IsInBonusGame()) RestoreBonusGame();
}

void PlayOrKeepMachineView::PopulateReels() {
    Base::PopulateReels();
    const auto row = GameEngine::GetVO<SlotReelVO>(OwnSetting("BonusReelId"));
    sets.Add(BaseSet, Reels(), reelsContainer, {});
    sets.Add(BonusSet,
             CreateReels(List<Ptr<SlotReelVO>>::Filled(PlayOrKeepLogic::BonusReels, row),
                         Logic().GetPositionReelsSymbols(OwnSetting("BonusSetId")), bonusReelsContainer),
             bonusReelsContainer, {});
}

// The bonus game is a part of the base game, with reels and a meter of its own.
void PlayOrKeepMachineView::ShowMode(MachineMode mode) {
    sets.Use(mode == MachineMode::Base && Logic().IsInBonusGame() ? MachineMode::Bonus : mode);
    RefreshTargetAndMeter();
}

// What the choice and its messages have left behind.
void PlayOrKeepMachineView::RestoreBonusGame() {
    PopulateBonusGameRewards();
    SetBonusGameNumberOfSpins(Record()->RemainingBonusGameSpins);
    homeViewAnimator->SetTrigger(AnimatorBonusGameTriggerName());
    baseMachineAnimator->SetBool("IsVisible", false);
    bonusMachineAnimator->SetBool("IsVisible", true);
    ToggleHyperBonusOffer(false);
}

void PlayOrKeepMachineView::ShowBaseMachineOnGameStart() {
    Base::ShowBaseMachineOnGameStart();
    if (IsBonusPending()) ShowBonusGameIntro();
}

void PlayOrKeepMachineView::StartBaseGameAudio() {
    if (UseBonusReels()) GameEngine::AudioManager()->ChangeMusicLoop(OwnSetting(bonusMusicSetting), 0.5f);
    else Base::StartBaseGameAudio();
}

bool PlayOrKeepMachineView::IsBonusPending() const {
    return ActiveController() && IsInStandardGame() && !IsFreeGameTriggered() && Logic().IsChoiceDue();
}

// A spin

bool PlayOrKeepMachineView::BlockCriticalButtons() const { return IsBonusPending() || UseBonusReels() || Base::BlockCriticalButtons(); }

void PlayOrKeepMachineView::OnStartSpinRequestSuccessEvent(const Ptr<IGameEvent>& event) {
    if (UseBonusReels()) {
        ToggleSymbols(Record()->Words().extraSpinSymbol, false, false);
        SetBonusGameNumberOfSpins(std::max(0, BonusSpinsLeft() - 1));
    }
    // An auto spin may follow the bonus game while its reward still runs up on the balance.
    StatsView()->KillUpdateTween();
    Base::OnStartSpinRequestSuccessEvent(event);
}

void PlayOrKeepMachineView::PreOnAllReelsStopped() {
    const SymbolViews landed = SymbolsToCollect();
    if (landed.IsEmpty()) return Base::PreOnAllReelsStopped();
    Collect(landed, Hold("the collection", {this, [this] { Base::PreOnAllReelsStopped(); }}));
}

// A bonus game is one record, sent with its last spin.
void PlayOrKeepMachineView::RecordSpinResultAnalytics(const std::string& featureGameType) {
    if (!UseBonusReels()) Base::RecordSpinResultAnalytics(featureGameType);
    else if (IsBonusOver()) RecordBonusGame(Record()->BonusGameType, Record()->Collected().bonusCount);
}

void PlayOrKeepMachineView::OnResultRenderCompleted() {
    Base::OnResultRenderCompleted();
    if (IsBonusPending()) return ShowBonusGameIntro();
    if (!IsInStandardGame() || !Logic().IsBonusSpin()) return;
    const int spins = Record()->RemainingBonusGameSpins;
    if (Record()->AwardedExtraBonusSpins == 0) SetBonusGameNumberOfSpins(spins);
    if (IsBonusOver()) EndBonusGame();
}

// The choice

void PlayOrKeepMachineView::ShowBonusGameIntro() {
    ToggleAutoSpinSelector(false);
    ToggleHyperBonusOffer(false);
    endShow = Hold("the choice", {this, [this] { continuesToBonus ? StartBonusGame() : KeepCollecting(); }}, Waits::ForPlayer);
    PopulateBonusGameRewards();
    SetBonusGameNumberOfSpins(bonusSpins);
    Start(OpenChoice());
}

// The total of a free game is still on its way to the counter, and would fly over the choice.
Routine PlayOrKeepMachineView::OpenChoice() {
    const auto* doobers = GameEngine::FindService<DooberManager>();
    while (doobers && doobers->SecondsToLastLanding() > PlayOrKeepIntroView::PromptSeconds) co_await NextFrame{};
    const auto open = [this] {
        CallAfter(ResetSeconds, {this, &PlayOrKeepMachineView::ResetMeters});
        bonusGamesSequenceView->StartSequence(this, bonusSpins);
    };
    WhenInSight(this, {this, open});
}

void PlayOrKeepMachineView::OnBonusIntroSequenceComplete(bool continueToBonus) {
    continuesToBonus = continueToBonus;
    std::exchange(endShow, nullptr)();
}

void PlayOrKeepMachineView::StartBonusGame() {
    Logic().PlayBonusGame();
    RefreshTargetAndMeter(); // of the base game, which is back before the outro has ended
    ApplyMode(CurrentMode());
    ToggleSpinButtonInteraction(true);
}

void PlayOrKeepMachineView::KeepCollecting() {
    Logic().OnPlayerCollectMore();
    SwitchGameAudio(ActiveSlotsConfigVO()->AudioConfigVO());
    ToggleHyperBonusOffer(true);
    ToggleSpinButtonInteraction(true);
}

// Extra spins, and the end

void PlayOrKeepMachineView::ShowBonusExtraSpinsSequence() {
    ToggleSymbols(Record()->Words().extraSpinSymbol, true, highlightsExtraSpins);
    endExtraSpins = Hold("the extra spins", {this, [this] { Base::OnAdditionalGamesSequenceComplete(); }});
    const int spins = Record()->AwardedExtraBonusSpins;
    const auto caller = CallOutView::Of(*this);
    if (caller && spins == 1 && !caller->IsTelling())
        return caller->Tell(GetLocalizedString("OneMoreSpin"), {this, [this] { OnAdditionalGamesSequenceComplete(); }},
                            &bonusNumberOfSpinsText->OwnerSceneObject());
    additionalBonusSpinsSequenceView->StartSequence(this, spins);
}

void PlayOrKeepMachineView::OnAdditionalGamesSequenceComplete() {
    if (!endExtraSpins) return Base::OnAdditionalGamesSequenceComplete();
    SetBonusGameNumberOfSpins(Record()->RemainingBonusGameSpins);
    std::exchange(endExtraSpins, nullptr)();
}

void PlayOrKeepMachineView::EndBonusGame() {
    Logic().BonusGameCompleted();
    endShow = Hold("the end of the bonus game", {this, &PlayOrKeepMachineView::OnBonusGameEnded}, Waits::ForPlayer);
    // What the last symbols have reached is seen before the message falls over it.
    CallAfter(LastLookSeconds, {this, [this] { bonusOutroSequenceView->StartSequence(this, Record()->BonusGameReward); }});
}

void PlayOrKeepMachineView::OnBonusGameEnded() {
    ApplyMode(CurrentMode());
    if (const std::int64_t reward = Record()->BonusGameReward; reward > 0) {
        ShowReward(reward);
        ResultsRenderer()->KeepWinsTextAt(reward, RewardMS); // as after any feature
    }
    ToggleHyperBonusOffer(true);
    ToggleSpinButtonInteraction(true);
}

void PlayOrKeepMachineView::ShowReward(std::int64_t reward) {
    const std::string currency = Logic().CurrencyId();
    if (auto* doobers = GameEngine::FindService<DooberManager>())
        doobers->ShowCoins(reward, DooberManager::GetDooberTypeFromCurrencyId(currency));
    StatsView()->AnimateCurrencyById(currency, RewardSeconds);
}

void PlayOrKeepMachineView::SwitchToStandardGame() {
    Base::SwitchToStandardGame();
    if (IsBonusPending()) ShowBonusGameIntro();
}

// The results

void PlayOrKeepResultsRenderer::ExecuteAdditionalSpinsSequence() {
    if (Machine()->Logic().IsBonusSpin() && Machine()->Record()->AwardedExtraBonusSpins > 0) Machine()->ShowBonusExtraSpinsSequence();
    else Base::ExecuteAdditionalSpinsSequence();
}

COMPONENT(PlayOrKeepMachineView)
COMPONENT(PlayOrKeepResultsRenderer)

}
