#include "game/lobby/bottombar/LobbyBarWidgets.h"

#include "framework/core/GameEngine.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/chainsales/ChainSalesContract.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(FeatureLock)
COMPONENT(LobbyDailyRewards)
COMPONENT(LobbyTournamentTimer)
COMPONENT(LobbyInvitationalTournamentTimer)
COMPONENT(LobbyChainSalesTimer)

using SceneObjectExtensions::ToggleVisibilityForEach;

namespace {

float MessageSeconds() { return float(GameSettings().ShortAutoDismissPopupTimeMS()) / 1000; }

void ShowOnly(const List<Ref<SceneObject>>& pictures, const List<int>& shown) {
    for (int i = 0; i < pictures.Count(); ++i) pictures[i]->SetActive(shown.Contains(i));
}

// To its end once it has started, else to its start.
TimeSpan CountdownOf(const TournamentListing& tournament) {
    return std::max(TimeSpan(), (tournament.HasStarted() ? tournament.End : tournament.Start) - ServerTime::UtcNow());
}

}

void FeatureLock::Guard(bool isOpen, Delegate<void()> action) {
    onOpen = isOpen ? std::move(action) : nullptr;
    padlock->OwnerSceneObject().SetActive(!isOpen);
    OwnerSceneObject().Get<Button>()->OnClick().Add({this, &FeatureLock::OnClick});
}

void FeatureLock::OnClick() {
    if (onOpen) {
        AudioUtils::PlayButtonSound();
        return onOpen();
    }
    AudioUtils::PlaySadButtonSound();
    padlock->SetTrigger("Wiggle");
    lockTooltip->ToggleTooltip(true);
}

void LobbyTournamentTimer::OnComponentReady() {
    GameEngine::AddEventListener(TournamentEvents::OnLinkSuccess, {this, &LobbyTournamentTimer::OnLinkSuccess});
}

void LobbyTournamentTimer::OnComponentDestroyed() {
    StopTimer();
    GameEngine::RemoveEventListener(TournamentEvents::OnLinkSuccess, {this, &LobbyTournamentTimer::OnLinkSuccess});
}

void LobbyTournamentTimer::Populate(Ref<PlayerHomeView> owner, TournamentDataSource source) {
    ownerHomeView = std::move(owner);
    tournamentDataSource = source;
    leaderboardButton->OnClick().Add({this, &LobbyTournamentTimer::OnLeaderboardClick});
    ToggleButtonEnabled(false);
}

void LobbyTournamentTimer::OnLinkSuccess() {
    if (tournamentDataSource == TournamentDataSource::Invitational && GameSettings().AllowTournament()) StartTimer();
}

void LobbyTournamentTimer::RefreshTournaments() {
    activeTournament = ITournaments::Active(tournamentDataSource);
    nextTournament = ITournaments::Next(tournamentDataSource);
    GameEngine::LogEntry("Active Tournaments: {0}, Next Tournament: {1}", activeTournament ? activeTournament->Title : "",
                         nextTournament ? nextTournament->Title : "");
}

void LobbyTournamentTimer::ToggleButtonEnabled(bool isEnabled) {
    leaderboardButton->SetInteractable(isEnabled);
    statusTransform->SetActive(isEnabled);
    if (isEnabled) return;
    titleText->SetText(GetLocalizedString("TournamentUnavailable"));
    for (const auto* parts : {&sourceTransforms, &scoreTypeTransforms, &activeTransforms}) ToggleVisibilityForEach(*parts, false);
}

void LobbyTournamentTimer::ShowActiveTournament() {
    RefreshTournaments();
    ToggleButtonEnabled(bool(activeTournament));
    if (!activeTournament) return;
    titleText->SetText(activeTournament->Title);
    ShowOnly(sourceTransforms, activeTournament->SourceIcons);
    ShowOnly(scoreTypeTransforms, {activeTournament->ScoreTypeIcon});
}

void LobbyTournamentTimer::StartTimer() {
    statusMessageToggle = false;
    statusMessageTimer = MessageSeconds();
    ShowActiveTournament();
    if (activeTournament) GameEngine::AddOnUpdateListener({this, &LobbyTournamentTimer::UpdateTimer});
}

void LobbyTournamentTimer::StopTimer() { GameEngine::RemoveOnUpdateListener({this, &LobbyTournamentTimer::UpdateTimer}); }

void LobbyTournamentTimer::UpdateTimer(float seconds) {
    if (activeTournament && activeTournament->HasEnded() && nextTournament && nextTournament->HasStarted()) ShowActiveTournament();
    if (!activeTournament) return StopTimer();

    const bool hasEnded = activeTournament->HasEnded();
    const TournamentListing& counted = hasEnded && nextTournament ? *nextTournament : *activeTournament;
    ToggleVisibilityForEach(activeTransforms, activeTournament->IsRunning());
    endedTransform->SetActive(hasEnded);

    statusMessageTimer -= seconds;
    if (statusMessageTimer < 0) {
        statusMessageToggle = !statusMessageToggle;
        statusMessageTimer = MessageSeconds() * (statusMessageToggle ? 1 : 2);
    }
    if (statusMessageToggle)
        statusText->SetText(GetLocalizedString(counted.HasEnded() ? "Ended" : counted.HasStarted() ? "EndsIn" : "StartsIn"));
    else statusText->SetText(TimeSpanExtensions::ToFriendlyShortString(CountdownOf(counted), false, true));
}

void LobbyTournamentTimer::OnLeaderboardClick() {
    if (!ownerHomeView) return;
    if (activeTournament && activeTournament->IsInvitational && !activeTournament->HasEnded()) ownerHomeView->OpenInvitationalView();
    else ownerHomeView->OpenTournamentsView();
}

void LobbyInvitationalTournamentTimer::OnComponentReady() {
    GameEngine::AddEventListener(TournamentEvents::OnLinkSuccess, {this, &LobbyInvitationalTournamentTimer::OnLinkSuccess});
}

void LobbyInvitationalTournamentTimer::OnComponentDestroyed() {
    GameEngine::RemoveEventListener(TournamentEvents::OnLinkSuccess, {this, &LobbyInvitationalTournamentTimer::OnLinkSuccess});
}

void LobbyInvitationalTournamentTimer::OnLinkSuccess() {
    if (GameSettings().IsInvitationalEnabled()) Populate();
}

void LobbyInvitationalTournamentTimer::Populate() {
    const auto* tournaments = GameEngine::FindService<ITournaments>();
    isVisibleSet = tournaments && tournaments->IsInvitationalMember();
    ToggleVisibilityForEach(visibleWhenActive, isVisibleSet);
    ApplyStates();
}

void LobbyInvitationalTournamentTimer::ApplyStates() {
    if (!animator || !IsVisible()) return;
    animator->SetBool(Visible, isVisibleSet);
    animator->SetBool(Active, isActiveSet);
}

void LobbyInvitationalTournamentTimer::OnUpdate() {
    if (!isVisibleSet) return;
    auto tournament = ITournaments::Active(TournamentDataSource::Invitational);
    if (!tournament || tournament->HasEnded()) tournament = ITournaments::Next(TournamentDataSource::Invitational);
    const bool isAnnounced = tournament && !tournament->HasEnded();
    ToggleVisibilityForEach(visibleWhenActive, isAnnounced);
    if (!isAnnounced) return;
    isActiveSet = tournament->IsRunning();
    ApplyStates();
    invitationalNotificationText->SetText(TimeSpanExtensions::ToFriendlyString(CountdownOf(*tournament), true));
}

void LobbyChainSalesTimer::Populate(Ref<HomeBottomBarView> bar) {
    bottomBarView = std::move(bar);
    StartTimer();
}

void LobbyChainSalesTimer::StartTimer() { GameEngine::AddOnUpdateListener({this, &LobbyChainSalesTimer::RefreshLabel}); }

void LobbyChainSalesTimer::StopTimer() { GameEngine::RemoveOnUpdateListener({this, &LobbyChainSalesTimer::RefreshLabel}); }

void LobbyChainSalesTimer::RefreshLabel() {
    const auto* sale = GameEngine::FindService<IChainSales>();
    if (const auto end = sale ? sale->EndTime() : std::nullopt)
        chainSalesNotificationText->SetText(TimeSpanExtensions::ToFriendlyString(*end - ServerTime::UtcNow(), true, false));
    else bottomBarView->UpdateChainSalesNotification();
}

}
