/*
 * Keeps the tab in step with the clock. Populate looks up the active and the next tournament and
 * builds the schedule, and from then on OnUpdate notices when a tournament starts or ends.
 * Depending on that, it changes over to the next one or loads the standings, and it refreshes the
 * timer and the labels. The flag hasActiveTournamentStarted remembers that a start has been seen,
 * so that it leads to one request and not to one per update.
 */
#include "game/features/invitational/windows/member/InvitationalMainView.h"

#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Layout.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/invitational/windows/InvitationalTournamentViewHelpers.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

// A tile for one past, running or coming tournament.
class InvitationalTournamentScheduleTileView : public BaseViewComponent {
public:
    void Populate(const TournamentTO& tournament) {
        titleText->SetText(InvitationalTournamentViewHelpers::LongTitle(tournament));
        dateText->SetText(tournament.GetStartDate().ToShortDateString());
        InvitationalTournamentViewHelpers::AddPrizeViews(tournament, *prizeViewTemplate, prizesParent);
    }

private:
    Ref<Label> titleText, dateText;
    Ref<SceneObject> prizesParent;
    Ptr<Template> prizeViewTemplate;

    FIELDS(InvitationalTournamentScheduleTileView, BaseViewComponent, titleText, dateText, prizesParent, prizeViewTemplate)
};

COMPONENT(InvitationalTournamentScheduleTileView)
COMPONENT(InvitationalMainView)

void InvitationalMainView::Populate(const Ref<InvitationalView>& owner) {
    window = owner;
    playButton->SetOnClick({owner->HomeView().Get(), &PlayerHomeView::OpenInvitationalLobby});
    RefreshTournaments();
    if (!activeTournament) Hide();

    ShowSchedule();
    // A player without chips may still be due some, which the reply would bring. With 1 chip or
    // more, the request is spared.
    if (activeTournament && CorvaneEngine::PlayerStats()->InvitationalCurrency() < 1) RefreshStandings();
    OnUpdate();
}

// Lists the tournaments with the past ones first, and scrolls to the first that has not ended.
void InvitationalMainView::ShowSchedule() {
    const List<Ptr<TournamentTO>> tournaments = Tournaments().GetTournamentSchedule(true, true);
    // The old tiles must go first, because the scroll code below uses an index in the list as the
    // index of a child.
    scheduleParent->RemoveAllChildren();
    for (const Ptr<TournamentTO>& tournament : tournaments)
        scheduleTileTemplate->Instantiate<InvitationalTournamentScheduleTileView>(scheduleParent)->Populate(*tournament);

    const int current = tournaments.FindIndex([](const Ptr<TournamentTO>& tournament) { return !tournament->HasEnded(); });
    // The index is negative if all tournaments have ended or the list is empty. There is nothing
    // to scroll to then.
    if (current < 0) return;
    // The new tiles get their positions from the layout, so it has to be rebuilt before these are
    // read.
    Layout::Rebuild(schedule->OwnerSceneObject());
    const auto placeOf = [&](int tile) { return scheduleParent->Children()[tile]->LocalPosition().x; };
    // Shifts the content left by the distance between the two tiles. With the first at x = 100 and
    // the current one at x = 700, the content moves to -600.
    schedule->SetContentPosition({placeOf(0) - placeOf(current), 0});
    schedule->SetNormalizedPosition(schedule->NormalizedPosition());
}

void InvitationalMainView::RefreshTournaments() {
    // Stores the new tournament and keeps the old one for comparison. On the first call there is
    // no old one, so the block below is skipped and Populate decides whether to load the
    // standings.
    const Ptr<Tournament> before = std::exchange(activeTournament, Tournaments().ActiveTournament(TournamentDataSource::Invitational));
    nextTournament = Tournaments().NextTournament(TournamentDataSource::Invitational);
    if (!activeTournament) return;
    if (before && before != activeTournament) {
        window->NameTournament();
        RefreshStandings();
    }
    // A tournament that is already running counts as seen, so OnUpdate reacts only to a start that
    // is yet to come.
    hasActiveTournamentStarted = activeTournament->TournamentTO()->HasStarted();
}

// Loads the standings. If the tournament has started, the reply also brings the chips that the player gets to bet in it.
void InvitationalMainView::RefreshStandings() {
    const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner();
    // The callback does nothing but own a copy of the hold, which keeps the spinner up until the
    // callback is released.
    Tournaments().InvokeTournamentLeaderboardService(activeTournament->Id(), {this, [spinner] {}});
}

void InvitationalMainView::OnUpdate() {
    if (!activeTournament) return;
    // Until the next tournament starts, the ended one stays in place, and the next one only lends
    // its times to the timer.
    if (activeTournament->TournamentTO()->HasEnded() && nextTournament && nextTournament->TournamentTO()->HasStarted())
        RefreshTournaments();
    // If the active one ended at 12:00 and the next starts at 15:00, the timer counts down to
    // 15:00. If there is no next one, it stays with the ended one.
    const TournamentTO &active = *activeTournament->TournamentTO(),
                       &counted = active.HasEnded() && nextTournament ? *nextTournament->TournamentTO() : active;
    // The exchange runs only while the tournament is active, and it returns false just once, so
    // the standings are requested a single time at the start.
    if (active.IsActive() && !std::exchange(hasActiveTournamentStarted, true)) RefreshStandings();
    timeText->UpdateTimer(counted.HasStarted() ? counted.Time().end : counted.Time().start);
    RefreshLabels();
}

void InvitationalMainView::RefreshLabels() {
    const bool isLive = activeTournament && activeTournament->TournamentTO()->IsActive();
    const std::int64_t chips = CorvaneEngine::PlayerStats()->InvitationalCurrency();
    activeParent->SetActive(isLive);
    inactiveParent->SetActive(!isLive);
    balanceParent->SetActive(isLive);
    balanceText->SetText(FormatCount(chips));
    // Checking isLive first guards the access to activeTournament, which may be null. Chips can be
    // left and still be too few: 40 chips do not allow play if the lowest bet is 50.
    const bool canPlay = isLive && chips >= activeTournament->LowestBetLevel();
    // Tells the player that he has played all his chips, but not during a request, as its reply may bring chips.
    const bool hasPlayedAll = isLive && !canPlay && !GameEngine::UIManager()->HasBlockerSpinner();
    playButton->SetInteractable(canPlay);
    playText->SetText(GetLocalizedString(hasPlayedAll ? "InvitationalTournamentNotEnoughChips" : "InvitationalPlay"));
    timeRemainingParent->SetActive(isLive);
    timeUntilParent->SetActive(!isLive && nextTournament);
    timeText->ToggleVisibility(isLive || nextTournament);
}

}
