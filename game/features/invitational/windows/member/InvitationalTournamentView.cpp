#include "game/features/invitational/windows/member/InvitationalTournamentView.h"

#include "engine/core/text/Text.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/invitational/windows/InvitationalTournamentViewHelpers.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/features/tournaments/TournamentsManagerEvent.h"
#include "game/features/tournaments/board/TournamentInfoViews.h"

namespace Com::Velquor::Corvane {

// A popup with an invitational's prizes, and buttons for its terms and for support.
class InvitationalTournamentInfoView : public BaseWindowView {
public:
    void Populate(const TournamentTO& tournament) {
        termsButtons->SetOnClick({this, [] { InvitationalTournamentViewHelpers::OpenTerms(); }});
        supportButton->SetOnClick({this, [] { InvitationalTournamentViewHelpers::ContactSupport(); }});
        titleTextField->SetText(Text::ToUpper(InvitationalTournamentViewHelpers::Title(tournament)));
        InvitationalTournamentViewHelpers::AddPrizeViews(tournament, *prizeTemplate, prizesParent);
    }

private:
    Ref<Label> titleTextField;
    Ref<SceneObject> prizesParent;
    Ptr<Template> prizeTemplate;
    Ref<Button> termsButtons, supportButton;

    FIELDS(InvitationalTournamentInfoView, BaseWindowView, titleTextField, prizesParent, prizeTemplate, termsButtons, supportButton)
};

COMPONENT(InvitationalTournamentInfoView)
COMPONENT(InvitationalTournamentView)

namespace {

constexpr auto Source = TournamentDataSource::Invitational;

}

void InvitationalTournamentView::Populate(Ref<InvitationalView> owner) {
    using View = InvitationalTournamentView;
    ownerView = std::move(owner);
    NoRankingsTextVisibility(false);
    ShowQuickInfo(nullptr);
    GameEngine::AddEventListener(TournamentsManagerEvent::OnTournamentLeaderboardServiceSuccess, {this, &View::OnTournamentServiceSuccess});
    GameEngine::AddEventListener(InvitationalTournamentEvent::Started, {this, &View::RefreshBalance});
    LoadCurrent();
}

void InvitationalTournamentView::LoadTournamentView(bool current) {
    ownerView->NameTournament();
    displayedTournament = current ? Tournaments().ActiveTournament(Source) : Tournaments().PreviousTournament(Source);
    if (!displayedTournament) return Base::Populate(this, {.isServerConfigured = false});
    watcher->Stop();
    const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner();
    Tournaments().InvokeTournamentLeaderboardService(displayedTournament->Id(), {this, [spinner] {}});
}

bool InvitationalTournamentView::IsCurrentTournamentView() const {
    const Ptr<Tournament> active = Tournaments().ActiveTournament(Source);
    return active && displayedTournament && active->Id() == displayedTournament->Id();
}

void InvitationalTournamentView::OnTournamentServiceSuccess(const TournamentsManagerEvent& board) {
    if (!displayedTournament || displayedTournament->Id() != board.TournamentId) return;
    const Ptr<Tournament> tournament = Tournaments().GetTournamentById(board.TournamentId);
    Base::Populate(this, {.topTen = RowsOf(board.TopTenList),
                          .playerPage = RowsOf(board.PlayerLocalList),
                          .isServerConfigured = bool(tournament),
                          .isCurrentTournament = IsCurrentTournamentView()});
    ShowQuickInfo(tournament);
    if (tournament) {
        const TimeWindow time = tournament->TournamentTO()->Time();
        if (AreRulesDue(LOCAL_PREF_INVITATIONAL_TOURNAMENT_INFO_KEY, time)) DisplayTournamentInfo();
        if (time.IsActive()) watcher->WatchEnd(time, {.onEnded = {this, &InvitationalTournamentView::LoadCurrent}});
    }
    const Ptr<Tournament> active = Tournaments().ActiveTournament(Source), next = Tournaments().NextTournament(Source);
    if (active && active->TournamentTO()->HasEnded() && next)
        watcher->WatchStart(next->TournamentTO()->Time(), {this, &InvitationalTournamentView::LoadCurrent});
}

void InvitationalTournamentView::ShowQuickInfo(const Ptr<Tournament>& tournament) {
    balanceParent->SetActive(false);
    if (!tournament) return quickInfoView->ShowNothing();
    const TournamentTO& record = *tournament->TournamentTO();
    const bool isCurrent = IsCurrentTournamentView();
    quickInfoView->Populate({.time = record.Time(),
                             .isCurrent = isCurrent,
                             .onRules = {this, &InvitationalTournamentView::DisplayTournamentInfo},
                             .onNavigate = {this, [this, isCurrent] { LoadTournamentView(!isCurrent); }},
                             .hasRules = record.HasStarted(),
                             .hasPrevious = bool(Tournaments().PreviousTournament(Source))});
    if (record.IsActive()) RefreshBalance();
}

void InvitationalTournamentView::RefreshBalance() {
    balanceParent->SetActive(true);
    balanceText->SetText(FormatCount(CorvaneEngine::PlayerStats()->InvitationalCurrency()));
}

void InvitationalTournamentView::DisplayTournamentInfo() {
    const auto rules = rulesTemplate->Instantiate<InvitationalTournamentInfoView>(&ownerView->OwnerSceneObject());
    rules->Populate(*displayedTournament->TournamentTO());
    rules->SetOnClose({this, &InvitationalTournamentView::LoadCurrent});
}

std::string InvitationalTournamentView::GetTitleViewLocalization() const {
    return displayedTournament ? InvitationalTournamentViewHelpers::LongTitle(*displayedTournament->TournamentTO()) : "";
}

void InvitationalTournamentView::LoadPlayerProfile(const std::string& profileId) {
    profiles->Open(profileId, "Failed to load Player Profile for Leaderboard.");
}

}
