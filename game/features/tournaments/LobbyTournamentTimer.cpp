/*
 * Keeps the lobby's tournament button up to date. `ShowActiveTournament` reads the listings again
 * and sets the title and the countdown. It runs when the timer starts, on updates of the player's
 * state, and as the countdown's callback. Two routines meanwhile alternate the text and the icon,
 * using the listings and the message that it has stored. `Resume` and `Suspend` switch the
 * listener, the routines and the countdown on and off together.
 */
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/services/assets/views/ThemeHelper.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

using SceneObjectExtensions::ToggleVisibilityForEach;

// The lobby's button that opens the tournaments. It shows the title of the running or next tournament. The text below alternates between a
// countdown and "Ends in" or "Starts in". The icon beside it alternates between a trophy, the kinds of wins that count, and whether all of
// them add up or only the largest counts.
class LobbyTournamentTimer : public BaseViewComponent, public IScreenGuest {
public:
    void Populate(Ref<PlayerHomeView> owner, TournamentDataSource source) {
        ownerHomeView = std::move(owner);
        tournamentDataSource = source;
        leaderboardButton->OnClick().Add({this, &LobbyTournamentTimer::OnLeaderboardClick});
        // Shows the button as unavailable until `Resume` finds a tournament. It stays so if the
        // settings don't allow tournaments.
        ToggleButtonEnabled(false);
        Resume();
    }

    void Suspend() override {
        GameEngine::RemoveEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &LobbyTournamentTimer::ShowActiveTournament});
        StopTimer();
    }
    void Resume() override {
        if (!GameSettings().AllowTournament()) return;
        GameEngine::AddEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &LobbyTournamentTimer::ShowActiveTournament});
        StartTimer();
    }

protected:
    // Lets the texts and icons alternate again. They stop whenever a window hides the lobby's bar.
    void OnEnable() override {
        // Without an owner, `Populate` hasn't run yet, and it will call `Resume` itself.
        if (ownerHomeView) Resume();
    }
    void OnComponentReady() override {
        GameEngine::AddEventListener(TournamentEvents::OnLinkSuccess, {this, &LobbyTournamentTimer::OnLinkSuccess});
    }

private:
    void StartTimer();
    void StopTimer();
    void RefreshTournaments();
    void ShowActiveTournament();
    void ToggleButtonEnabled(bool isEnabled);
    // The tournament that the button is about: the active one, or the next one once the active one
    // has ended. Needs an active tournament. The reference points into the stored listings, so
    // don't keep it across `RefreshTournaments`.
    const TournamentListing& Counted() const {
        return activeTournament->HasEnded() && nextTournament ? *nextTournament : *activeTournament;
    }
    Routine TakeTurns();
    Routine ShowMarks();
    void OnLeaderboardClick();

    void OnLinkSuccess() {
        if (tournamentDataSource == TournamentDataSource::Invitational) Resume();
    }

    Ref<PlayerHomeView> ownerHomeView;
    TournamentDataSource tournamentDataSource = TournamentDataSource::None;
    Ptr<TournamentListing> activeTournament, nextTournament;
    std::string statusMessage; // the text "Ends in" or "Starts in"
    Running turns, markTurns;

    Ref<Button> leaderboardButton;
    Ref<Label> titleText;
    Ref<SimpleCountdownTimer> statusText;
    Ref<SceneObject> statusTransform, endedTransform, trophy;
    List<Ref<SceneObject>> sourceTransforms, scoreTypeTransforms, activeTransforms;

    FIELDS(LobbyTournamentTimer, BaseViewComponent, leaderboardButton, titleText, statusText, statusTransform, endedTransform, trophy,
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
    // Switching on leaves `activeTransforms` alone, since they also depend on whether the
    // tournament is running. `ShowActiveTournament` sets them right after.
    if (isEnabled) return;
    titleText->SetText(GetLocalizedString("TournamentUnavailable"));
    ToggleVisibilityForEach(activeTransforms, false);
}

void LobbyTournamentTimer::ShowActiveTournament() {
    RefreshTournaments();
    ToggleButtonEnabled(bool(activeTournament));
    if (!activeTournament) return;
    const bool hasEnded = activeTournament->HasEnded();
    const TournamentListing& counted = Counted();
    titleText->SetText(counted.Title);
    ToggleVisibilityForEach(activeTransforms, activeTournament->IsRunning());
    // This follows the active tournament, even when the title and the countdown already belong to
    // the next one.
    endedTransform->SetActive(hasEnded);
    // Say the active tournament ended at 11:57 and the next starts at 12:00. At 11:58 the button
    // has the next one's title and "StartsIn", and counts down two minutes.
    statusMessage = GetLocalizedString(counted.HasStarted() ? "EndsIn" : "StartsIn");
    // The counted tournament has ended only if no next one is known. Its countdown gets no
    // callback, as a time already past could call this method over and over.
    if (counted.HasEnded()) statusText->Populate(counted.End);
    else statusText->Populate(counted.HasStarted() ? counted.End : counted.Start, {this, &LobbyTournamentTimer::ShowActiveTournament});
}

void LobbyTournamentTimer::StartTimer() {
    // `Resume` can come without a `Suspend` before it, for example from `OnEnable`. Without this
    // stop, old and new routines could alternate the same text.
    StopTimer();
    ShowActiveTournament();
    turns = Start(TakeTurns());
    markTurns = Start(ShowMarks());
}

void LobbyTournamentTimer::StopTimer() {
    turns.Stop();
    markTurns.Stop();
    statusText->Stop();
}

// Alternates between the countdown and `statusMessage`. The countdown comes first, and stays twice as long.
Routine LobbyTournamentTimer::TakeTurns() {
    // The setting is in milliseconds. With 3000, the message stays for 3 seconds and the countdown
    // for 6, except that the first countdown lasts only 3.
    const Seconds turn{GameSettings().ShortAutoDismissPopupTimeMS() / 1000.0};
    const Seconds twoTurns{2 * turn.left};
    co_await turn;
    while (true) {
        statusText->SetSentence(statusMessage);
        co_await turn;
        statusText->SetSentence("{0}");
        co_await twoTurns;
    }
}

Routine LobbyTournamentTimer::ShowMarks() {
    const Seconds turn{GameSettings().ShortAutoDismissPopupTimeMS() / 1000.0};
    for (int place = 0;; ++place) {
        // The list is built anew for each turn, because the tournaments can change in between. The
        // trophy is always in it, so it is never empty and the modulo below can't divide by zero.
        List<Ref<SceneObject>> marks{trophy};
        if (activeTournament) {
            marks.Add(scoreTypeTransforms.At(Counted().ScoreTypeIcon, trophy));
            for (const int source : Counted().SourceIcons) marks.Add(sourceTransforms.At(source, trophy));
        }
        // Hides every icon rather than just the last one shown, as that one may no longer be in
        // the new list.
        for (const auto* parts : {&sourceTransforms, &scoreTypeTransforms}) ToggleVisibilityForEach(*parts, false);
        trophy->SetActive(false);
        // With the trophy, one score type and two sources there are four marks, so place 5 shows
        // the mark at index 1, the score type.
        marks[place % marks.Count()]->SetActive(true);
        co_await turn;
    }
}

void LobbyTournamentTimer::OnLeaderboardClick() {
    if (!ownerHomeView) return;
    // An invitational tournament that has ended opens the general window instead.
    if (activeTournament && activeTournament->IsInvitational && !activeTournament->HasEnded()) ownerHomeView->OpenInvitationalView();
    else ownerHomeView->OpenTournamentsView();
}

// The class is visible only in here, so this registration is what brings the button into the
// bottom bar. It shows the regular tournaments, so `OnLinkSuccess` does nothing for it.
static const GuestOf<HomeBottomBarView> tournamentTimer(30, [](HomeBottomBarView& bar) {
    const std::string assetId = ThemeHelper::ThemeAssetId("LobbyBottomBarTournamentTimer");
    const auto timer = bar.Guests().Add<LobbyTournamentTimer>(assetId, bar.LeftWing());
    timer->Populate(bar.Lobby(), TournamentDataSource::Regular);
});

}
