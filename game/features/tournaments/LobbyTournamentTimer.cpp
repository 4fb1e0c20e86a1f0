#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/assets/views/ThemeHelper.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

using SceneObjectExtensions::ToggleVisibilityForEach;

// The lobby's way to the tournaments: the running one's title, over a line that takes turns between its countdown and what that counts to.
class LobbyTournamentTimer : public BaseViewComponent, public IScreenGuest {
public:
    void Populate(Ref<PlayerHomeView> owner, TournamentDataSource source) {
        ownerHomeView = std::move(owner);
        tournamentDataSource = source;
        leaderboardButton->OnClick().Add({this, &LobbyTournamentTimer::OnLeaderboardClick});
        ToggleButtonEnabled(false);
        Resume();
    }

    void Suspend() override { StopTimer(); }
    void Resume() override {
        if (GameSettings().AllowTournament()) StartTimer();
    }

protected:
    void OnComponentReady() override {
        GameEngine::AddEventListener(TournamentEvents::OnLinkSuccess, {this, &LobbyTournamentTimer::OnLinkSuccess});
    }
    void OnComponentDestroyed() override {
        StopTimer();
        GameEngine::RemoveEventListener(TournamentEvents::OnLinkSuccess, {this, &LobbyTournamentTimer::OnLinkSuccess});
    }

private:
    static float MessageSeconds() { return float(GameSettings().ShortAutoDismissPopupTimeMS()) / 1000; }

    static void ShowOnly(const List<Ref<SceneObject>>& pictures, const List<int>& shown) {
        for (int i = 0; i < pictures.Count(); ++i) pictures[i]->SetActive(shown.Contains(i));
    }

    void StartTimer();
    void StopTimer() { GameEngine::RemoveOnUpdateListener({this, &LobbyTournamentTimer::UpdateTimer}); }
    void RefreshTournaments();
    void ShowActiveTournament();
    void ToggleButtonEnabled(bool isEnabled);
    void UpdateTimer(float seconds);
    void OnLeaderboardClick();

    void OnLinkSuccess() {
        if (tournamentDataSource == TournamentDataSource::Invitational) Resume();
    }

    Ref<PlayerHomeView> ownerHomeView;
    TournamentDataSource tournamentDataSource = TournamentDataSource::None;
    Ptr<TournamentListing> activeTournament, nextTournament;
    float statusMessageTimer = 0;
    bool statusMessageToggle = false;

    Ref<Button> leaderboardButton;
    Ref<Label> titleText, statusText;
    Ref<SceneObject> statusTransform, endedTransform;
    List<Ref<SceneObject>> sourceTransforms, scoreTypeTransforms, activeTransforms;

    FIELDS(LobbyTournamentTimer, BaseViewComponent, leaderboardButton, titleText, statusText, statusTransform, endedTransform,
           sourceTransforms, scoreTypeTransforms, activeTransforms)
};

COMPONENT(LobbyTournamentTimer)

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
    else statusText->SetText(TimeSpanExtensions::ToFriendlyShortString(counted.Countdown(), false, true));
}

void LobbyTournamentTimer::OnLeaderboardClick() {
    if (!ownerHomeView) return;
    if (activeTournament && activeTournament->IsInvitational && !activeTournament->HasEnded()) ownerHomeView->OpenInvitationalView();
    else ownerHomeView->OpenTournamentsView();
}

static const GuestOf<HomeBottomBarView> tournamentTimer(30, [](HomeBottomBarView& bar) {
    const std::string assetId = ThemeHelper::ThemeAssetId("LobbyBottomBarTournamentTimer");
    const auto timer = bar.Guests().Add<LobbyTournamentTimer>(assetId, bar.LeftWing());
    timer->ToggleVisibility(GameSettings().AllowTournament());
    timer->Populate(bar.Lobby(), TournamentDataSource::Regular);
});

}
