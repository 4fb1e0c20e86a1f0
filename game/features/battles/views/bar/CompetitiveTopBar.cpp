#include "game/features/battles/views/bar/CompetitiveTopBar.h"

#include "engine/core/text/Parse.h"
#include "engine/ui/graphics/Image.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/animation/TweenUtils.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/battles/CompetitiveSlotsManager.h"
#include "game/features/battles/views/match/BattleMatchView.h"
#include "game/features/emotes/CompetitiveEmoteView.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/lobby/rooms/SubLobbies.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/profile/images/PlayerProfileImageView.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/bottombar/BottomBarView.h"
#include "game/slots/topbar/SlotsTopBarHostcomponent.h"

namespace Com::Velquor::Corvane {

COMPONENT(CompetitiveTopBar)

namespace {

using Bar = CompetitiveTopBar;

constexpr float TugSeconds = 1, OpponentRollSeconds = 1;
constexpr int BigWinBets = 5;

const GuestOf<BaseSlotsHomeView> battleBars([](BaseSlotsHomeView& screen) {
    const Ref<BaseSlotsMachineView> machine = screen.SlotMachineView();
    if (!machine->IsInCompetitiveGame()) return;
    const Ref<PlayerTopBarView> topBar = screen.TopBarHostcomponent()->TopBarView();
    const auto bar = screen.Guests().Add<CompetitiveTopBar>("CompetitiveTopBar", &topBar->OwnerSceneObject());
    bar->OwnerSceneObject().SetSiblingIndex(topBar->StandardBar()->SiblingIndex());
    topBar->ReplaceStandardBar(bar->PlayerStatsView());
    bar->StartCompetitiveGame(machine);
    const auto emotes = screen.Guests().Add<BattleEmotesView>("BattleEmotes", &machine->BottomBarView()->OwnerSceneObject());
    emotes->PopulateEmotes();
    // The list of emotes and the player's profile take the same place, so opening one closes the other.
    emotes->EmotesButton()->OnClick().Add({bar.Get(), &Bar::CloseProfile});
    bar->PlayerProfileButton()->OnClick().Add({emotes.Get(), &BattleEmotesView::Fold});
    // Closes the emotes and the profile when the player starts a spin. Auto spins and free spins leave them open, so that he has time to
    // read.
    const auto makeWay = [=] {
        if (machine->IsAutoSpin() || machine->ActiveController()->IsFreeOfCharge()) return;
        emotes->Fold();
        bar->CloseProfile();
    };
    GameEngine::AddEventListener(SlotsControllerEvent::OnStartSpinRequestSuccess, {bar.Get(), makeWay});
});

}

void CompetitiveTopBar::StartCompetitiveGame(Ref<BaseSlotsMachineView> machineView) {
    OwnerMachineView = std::move(machineView);
    playerStatsView->StartCompetitiveGame(this);
    ListenToBattle(true);
    ListenToEmotes(true);
    RefreshOpponentStats(0);

    const CompetitivePlayerInfo& opponent = *Battles().OpponentInfo();
    ImageExtension::LoadSprite(opponentGameImage, CompetitiveSlotsManager::GameLogoOf(opponent.SlotConfigVo()));
    opponentNameText->SetText(opponent.Callsign);
    opponentImage->LoadProfileImage(opponent.ProfileImageUrl());
    opponentFreeGamesAnimator->SetBool("IsActive", false);

    playerProfileButton->OnClick().Add({this, &Bar::OnPlayerProfileButtonClick});
    opponentProfileButton->OnClick().Add({this, &Bar::OnOpponentProfileButtonClick});
    playerEmoteView->Populate();
    opponentEmoteView->Populate();
    ResetOpponentNotifications();
    playerStatsView->Refresh();

    // The battle may have ended while the machine was loading. Check in the next frame, when the bar is filled.
    CallAfter(0, {this, [this] {
                      if (Battles().CurrentCompetitiveGameSTO()->IsDecided()) return ShowResult();
                      GameEngine::AddOnUpdateListener({this, &Bar::CheckNetwork});
                      RefreshWait();
                  }});
}

void CompetitiveTopBar::ListenToBattle(bool isOn) {
    ToggleListener(isOn, Event::OnGameUpdateMessage, {this, &Bar::OnGameUpdate});
    ToggleListener(isOn, Event::OnGameCompleted, {this, &Bar::OnGameCompleted});
    ToggleListener(isOn, Event::OnLocalSpinPay, {this, &Bar::RefreshBattleProgress});
    ToggleListener(isOn, Event::OnPlayerReconnectedToMatchMessage, {this, &Bar::OnReconnected});
    ToggleListener(isOn, Event::OnInvalidGameResponse, {this, &Bar::OnInvalidGame});
    ToggleListener(isOn, SlotsControllerEvent::OnSpinResultReady, {this, &Bar::RefreshPlayerFreeGames});
    ToggleListener(isOn, SlotsViewEvent::OnViewSwitchedToBaseGame, {this, &Bar::RefreshPlayerFreeGames});
    ToggleListener(isOn, SlotsViewEvent::OnMachineIdle, {this, &Bar::RefreshWait});
}

void CompetitiveTopBar::ListenToEmotes(bool isOn) {
    ToggleListener(isOn, Event::OnRequestSendEmoteSuccess, {this, &Bar::OnEmoteSent});
    ToggleListener(isOn, Event::OnInboundEmoteReceived, {this, &Bar::OnEmoteReceived});
}

void CompetitiveTopBar::ListenToRest(bool isOn) {
    ToggleListener(isOn, SlotsViewEvent::OnMachineIdle, {this, &Bar::ShowResultWhenIdle});
    ToggleListener(isOn, SlotsViewEvent::OnViewSwitchedToBaseGame, {this, &Bar::ShowResultWhenIdle});
}

// Moves the bar that shows who is ahead.
void CompetitiveTopBar::RefreshBattleProgress() {
    for (const Tween& tween : progressBarTweensList) tween.Kill();
    const std::int64_t pot = Battles().TotalPot();
    const float share = currentPlayerProgress = pot == 0 ? 0.5f : float(double(Battles().CurrentPlayerBalance()) / double(pot));
    progressBarTweensList = {
        Tween::AnchorMin(opponentBar, {share, 0}, TugSeconds),
        Tween::AnchorMax(playerBar, {share, 1}, TugSeconds).OnUpdate({this, &Bar::MoveFrontLine}).OnComplete({this, [this] {
                                                                                                                  previousPlayerProgress =
                                                                                                                      currentPlayerProgress;
                                                                                                              }})};

    const float gain = share - previousPlayerProgress;
    if (gain == 0) return;
    shieldGlowAnimator->SetTrigger("Pop");
    (gain > 0 ? playerGlowAnimator : opponentGlowAnimator)->SetTrigger("Pop");
    AudioUtils::PlayAudioClip(gain > 0 ? "BattlePlayerAttack" : "BattleOpponentAttack");
    if (std::abs(gain) > EFFECTS_THRESHOLD) (gain > 0 ? playerShimmerAnimator : opponentShimmerAnimator)->SetTrigger("Pop");
}

void CompetitiveTopBar::MoveFrontLine() {
    const Vec2 front{playerBar->AnchorMax().x, 0.5f};
    shield->SetAnchors(front, front);
    playerBorder->SetAnchorMax(playerBar->AnchorMax());
    opponentBorder->SetAnchorMin(opponentBar->AnchorMin());
}

void CompetitiveTopBar::OnGameUpdate() {
    RefreshOpponentStats(OpponentRollSeconds);
    RefreshBattleProgress();
    RefreshWait();
}

// When the player has no spins left, tells him that his opponent is still playing.
void CompetitiveTopBar::RefreshWait() {
    const Ptr<CompetitivePlayerInfo> opponent = Battles().OpponentInfo();
    const bool isWaiting = opponent && Battles().RemainingPlayerSpins() < 1 && IsAtRest();
    opponentWait->ToggleVisibility(isWaiting);
    if (!isWaiting) return;
    opponentWait->Populate(opponent->Callsign, SpinCountText(opponent->CurrentSpin, Battles().TotalNumberOfSpins()));
    // after his last spin, the opponent may still have free games
    opponentWait->SetDeed(opponent->IsDone ? "BattleIsDone" : "BattleStillSpinning");
}

void CompetitiveTopBar::RefreshOpponentStats(float rollSeconds) {
    const Ptr<CompetitivePlayerInfo> opponent = Battles().OpponentInfo();
    if (!opponent) return;
    opponentRegularCurrencyTweener.Kill();
    opponentRegularCurrencyTweener =
        TweenUtils::TweenNumber(Parse::Count(opponentCoinsText->Text()), opponent->CurrentBalance, opponentCoinsText, rollSeconds);
    opponentSpinsText->SetText(SpinCountText(opponent->CurrentSpin, Battles().TotalNumberOfSpins()));
    opponentFreeGamesAnimator->SetBool("IsActive", opponent->TotalFreeSpins >= 1);
    if (opponent->TotalFreeSpins >= 1)
        opponentFreeGamesSpinsText->SetText(SpinCountText(opponent->CurrentFreeSpin, opponent->TotalFreeSpins));
    if (opponent->LastUpdate <= lastAlertTimestamp) return;
    lastAlertTimestamp = opponent->LastUpdate;
    AlertAbout(*opponent);
}

void CompetitiveTopBar::AlertAbout(const CompetitivePlayerInfo& opponent) {
    if (opponent.WonFreeGame)
        ShowOpponentNotification(opponentFreeGamesNotification, opponent.Callsign, GetLocalizedString("CompetitiveFreeGamesAlertContent"));
    else if (opponent.LastJackpotWin >= 1)
        ShowOpponentNotification(opponentJackpotNotification, opponent.Callsign, FormatCount(opponent.LastJackpotWin));
    else if (Battles().BetAmount() > 0 && opponent.LastMatchesWin / Battles().BetAmount() >= BigWinBets)
        ShowOpponentNotification(opponentBigWinNotification, opponent.Callsign, FormatCount(opponent.LastMatchesWin));
}

void CompetitiveTopBar::ShowOpponentNotification(const Ref<CompetitiveOpponentNotificationView>& view, const std::string& name,
                                                 const std::string& info) {
    ResetOpponentNotifications();
    opponentNotificationParentAnimator->OwnerSceneObject().SetActive(true);
    view->Show();
    view->Populate(name, info);
    AudioUtils::PlayAudioClip("BattleOpponentEvent");
    opponentNotificationTimedTask = CallAfter(GameSettings().GenericAutoDismissPopupTimeMS() / 1000.0,
                                              {this, [this] { opponentNotificationParentAnimator->SetTrigger("Dismiss"); }});
}

void CompetitiveTopBar::ResetOpponentNotifications() {
    opponentNotificationTimedTask.Stop();
    opponentNotificationParentAnimator->OwnerSceneObject().SetActive(false);
    for (const auto& view : {opponentBigWinNotification, opponentFreeGamesNotification, opponentJackpotNotification}) view->Hide();
}

void CompetitiveTopBar::RefreshPlayerFreeGames() {
    playerFreeGamesAnimator->SetBool("IsActive", OwnerMachineView->IsInFreeGame());
    if (const auto free = Cast<BaseFreeGameLogicController>(OwnerMachineView->ActiveController()))
        playerFreeGamesSpinsText->SetText(SpinCountText(free->CurrentNumberOfSpins(), free->TotalNumberOfFreeSpins()));
}

void CompetitiveTopBar::OnEmoteSent(const Event& event) { playerEmoteView->Display(event.EmoteInfoVo); }

void CompetitiveTopBar::OnEmoteReceived(const Event& event) {
    AudioUtils::PlayAudioClip("Bloop1");
    opponentEmoteView->Display(event.EmoteInfoVo);
}

void CompetitiveTopBar::CheckNetwork() {
    if (const Ref<SceneObject> indicator = OwnerMachineView->PoorConnectionIndicator())
        indicator->SetActive(Battles().Phase() == BattlePhase::Away);
}

void CompetitiveTopBar::OnReconnected(const Event& event) {
    if (event.IsInvalidLocalState) {
        ListenToBattle(false);
        ListenToEmotes(false);
        OwnerMachineView->ActiveController()->OnGameError();
        reloadGamePopupTemplate->Instantiate<ReloadCompetitiveGamePopupView>(OwnerSceneObject().Parent())->Populate();
    } else {
        OnGameUpdate();
        RefreshOpponentStats(0);
    }
}

void CompetitiveTopBar::OnInvalidGame() { OwnerMachineView->ActiveController()->OnGameError(); }

void CompetitiveTopBar::OnGameCompleted(const Event& event) {
    ListenToBattle(false);
    if (event.IsInvalidLocalState) {
        // Stops the machine: the backend has played the rest of the player's spins, so there is nothing left to show before the result.
        OnInvalidGame();
        return ShowResult();
    }
    ListenToRest(true);
    ShowResultWhenIdle();
}

bool CompetitiveTopBar::IsAtRest() const {
    return OwnerMachineView->IsInStandardGame() && OwnerMachineView->CurrentMachineState() == BaseSlotsMachineView::MachineState::Idle;
}

void CompetitiveTopBar::ShowResultWhenIdle() {
    if (IsAtRest()) ShowResult();
}

void CompetitiveTopBar::ShowResult() {
    ListenToBattle(false);
    ListenToRest(false);
    if (BattleMatchView::Current()) return;
    opponentWait->Hide();
    BattleMatchView::Create()->PopulateMatchSummary(Battles().CurrentCompetitiveGameSTO(), {this, &Bar::OnContinue});
}

void CompetitiveTopBar::OnContinue() {
    if (const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView()) lobby->Rooms().SetLandInBattleLobby(true);
    GameEngine::GetService<CorvaneGameModulesManger>()->LoadPlayerHome();
}

void CompetitiveTopBar::OnPlayerProfileButtonClick() {
    CompetitivePlayerInfo own;
    own.ShowStanding(*CorvaneEngine::PlayerStats()->PlayerStatsTO());
    ShowProfile(true, own);
}

void CompetitiveTopBar::OnOpponentProfileButtonClick() {
    ShowProfile(false, *Battles().OpponentInfo());
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordBattleViewOpponentProfile(Battles().CurrentGameId());
}

void CompetitiveTopBar::CloseProfile() {
    if (const auto profile = std::exchange(activeProfile, {})) profile->Close();
}

void CompetitiveTopBar::ShowProfile(bool isLeft, const CompetitivePlayerInfo& player) {
    AudioUtils::PlayButtonSound();
    CloseProfile();
    activeProfile = playerProfileTemplate->Instantiate<InBattlePlayerProfileView>(OwnerSceneObject().Parent());
    activeProfile->Populate(isLeft, player);
}

}
