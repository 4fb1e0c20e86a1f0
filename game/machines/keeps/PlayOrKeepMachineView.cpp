#include "game/machines/keeps/PlayOrKeepMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/machines/keeps/PlayOrKeepSequences.h"
#include "game/slots/machine/CollectWin.h"
#include "game/slots/machine/LastLook.h"
#include "game/slots/results/CallOutView.h"

// These functions let the player choose whether to play a bonus game or to keep on collecting symbols for a better one, and run the bonus
// game. Those for the meters are in PlayOrKeepMeters.cpp.
namespace Com::Velquor::Corvane {

bool PlayOrKeepMachineView::IsValidComponent() {
    return !bonusGameRewardTiles.IsEmpty() && tierBadges.Count() == std::ssize(TierTargets::Tiers) && bonusGamesSequenceView &&
           Base::IsValidComponent();
}

void PlayOrKeepMachineView::OnPopulate() {
    Base::OnPopulate();
    symbolSelectorView->Populate(this);
    if (Run().left > 0) RestoreBonusGame();
}

void PlayOrKeepMachineView::PopulateReels() {
    Base::PopulateReels();
    const auto row = GameEngine::GetVO<SlotReelVO>(OwnSetting("BonusReelId"));
    sets.Add(BaseSet, Reels(), reelsContainer, {});
    sets.Add(BonusSet,
             CreateReels(List<Ptr<SlotReelVO>>::Filled(NumberOfReels(), row), Logic().GetPositionReelsSymbols(OwnSetting("BonusSetId")),
                         bonusReelsContainer),
             bonusReelsContainer, {});
}

// Shows the reels and the meter of a game mode. The bonus game has no mode of its own: `mode` is `Base` during it.
void PlayOrKeepMachineView::ShowMode(MachineMode mode) {
    sets.Use(mode == MachineMode::Base && Run().left > 0 ? MachineMode::Bonus : mode);
    UpdateMeter(NumberInCurrentMode());
}

void PlayOrKeepMachineView::RestoreBonusGame() {
    PrepareBonusGame(Run().left);
    homeViewAnimator->SetTrigger(AnimatorBonusGameTriggerName());
    baseMachineAnimator->SetBool("IsVisible", false);
    bonusMachineAnimator->SetBool("IsVisible", true);
    for (const auto& reel : sets[BonusSet])
        reel->SetReelDisplayedSymbols(Record()->ResultIndices.At(reel->ReelNumber(), -1),
                                      Logic().GetPositionReelsSymbols(Record()->ReelsSetId)[reel->ReelNumber()]);
}

void PlayOrKeepMachineView::StartBaseGameAudio() {
    if (UseBonusReels()) GameEngine::AudioManager()->ChangeMusicLoop(BonusMusicLoopId(), 0.5f);
    else Base::StartBaseGameAudio();
}

bool PlayOrKeepMachineView::IsBonusPending() const { return IsInStandardGame() && !IsFreeGameTriggered() && Logic().IsChoiceDue(); }

void PlayOrKeepMachineView::ShowBaseMachineOnGameStart() {
    Base::ShowBaseMachineOnGameStart();
    ShowBonusGameIntro();
}

void PlayOrKeepMachineView::SwitchToStandardGame() {
    Base::SwitchToStandardGame();
    ShowBonusGameIntro();
}

void PlayOrKeepMachineView::ShowBonusGameIntro() {
    if (!IsBonusPending()) return;
    onMessageGone = Hold("the choice", {}, Waits::ForPlayer);
    Start(OpenChoice());
}

// Lets the player choose whether to play the bonus game now, or to go on collecting for a better one. If coins still fly to the counter in
// the top bar after a free game, waits until they have landed, as the message hides that counter.
Routine PlayOrKeepMachineView::OpenChoice() {
    const auto* doobers = GameEngine::FindService<DooberManager>();
    while (doobers && doobers->HasDoobers()) co_await NextFrame{};
    PrepareBonusGame(bonusSpins);
    bonusGamesSequenceView->StartSequence(this, bonusSpins);
}

void PlayOrKeepMachineView::OnBonusIntroSequenceComplete(bool continueToBonus) {
    if (continueToBonus) Logic().PlayBonusGame(bonusSpins);
    else Logic().OnPlayerCollectMore();
    ApplyMode(CurrentMode());
    std::exchange(onMessageGone, nullptr)();
}

void PlayOrKeepMachineView::StartSpin() {
    if (Run().left > 0) SetBonusGameNumberOfSpins(Run().left - 1);
    Base::StartSpin();
}

void PlayOrKeepMachineView::PreOnAllReelsStopped() {
    const SymbolViews landed = SymbolsToCollect();
    if (landed.IsEmpty()) return Base::PreOnAllReelsStopped();
    Collect(landed, Hold("the collection", {this, [this] { Base::PreOnAllReelsStopped(); }}));
}

// Analytics gets one record for a whole bonus game, after its last spin.
void PlayOrKeepMachineView::RecordSpinResultAnalytics(const std::string& featureGameType) {
    if (!Run().hasBegun) Base::RecordSpinResultAnalytics(featureGameType);
    else if (Run().IsOver()) RecordBonusGame(Record()->BonusGameType, Record()->Collected().bonusCount);
}

void PlayOrKeepMachineView::ShowBonusExtraSpinsSequence(Delegate<void()> done) {
    const int spins = Record()->AwardedExtraBonusSpins;
    AudioUtils::PlayAudioClip(OwnSetting("BonusExtraSpinSFXSoundId"));
    for (const auto& symbol : GetSymbolViewsInResult(Record()->Words().extraSpinSymbol)) symbol->ToggleAnimation(true);
    CallOutView::Of(*this)->Tell(spins == 1 ? GetLocalizedString("OneMoreSpin") : Format(GetLocalizedString("PlayOrKeepMoreSpins"), spins),
                                 std::move(done), &bonusNumberOfSpinsText->OwnerSceneObject());
}

void PlayOrKeepMachineView::OnResultRenderCompleted() {
    if (Run().hasBegun) SetBonusGameNumberOfSpins(Run().left);
    if (Run().IsOver()) return EndAfterALook(*this, {this, &PlayOrKeepMachineView::EndBonusGame});
    Base::OnResultRenderCompleted();
    ShowBonusGameIntro();
}

void PlayOrKeepMachineView::EndBonusGame() {
    onMessageGone = Hold("the end of the bonus game", {this, &PlayOrKeepMachineView::CollectReward}, Waits::ForPlayer);
    bonusOutroSequenceView->StartSequence(this, Record()->BonusGameReward);
}

void PlayOrKeepMachineView::CollectReward() {
    const std::int64_t reward = Record()->BonusGameReward;
    CollectWin(*this, reward);
    Base::OnResultRenderCompleted();
    ResultsRenderer()->SetWinsTextTo(reward);
}

void PlayOrKeepResultsRenderer::ExecuteAdditionalSpinsSequence() {
    if (Machine()->Run().hasBegun && Machine()->Record()->AwardedExtraBonusSpins > 0)
        Machine()->ShowBonusExtraSpinsSequence(Machine()->Hold("the extra spins", Continuation()));
    else Base::ExecuteAdditionalSpinsSequence();
}

COMPONENT(PlayOrKeepMachineView)
COMPONENT(PlayOrKeepResultsRenderer)

}
