#include "engine/scene/Template.h"
#include "framework/core/GameEngine.h"
#include "game/features/clans/hub/ClansView.h"
#include "game/features/clantournaments/ClanTournamentManager.h"
#include "game/features/tournaments/BoardWatcher.h"
#include "game/features/tournaments/board/LeaderboardListView.h"
#include "game/features/tournaments/board/TournamentInfoViews.h"

namespace Com::Velquor::Corvane {

namespace {

using RewardTiles = List<Ref<TournamentInfoRewardTile>>;

void RenderTournamentRewards(const ClanTournamentInfoTO& tournament, const RewardTiles& tiles) {
    TournamentInfoRewardTile::Render(tiles, {tournament.Prizes, tournament.DefaultPrize, tournament.NumberOfWinners});
}

bool HasId(const Ptr<ClanTournamentInfoTO>& tournament) { return tournament && !tournament->TournamentId.empty(); }

}

// Shows the rules and the prizes of a clan tournament.
class ClanTournamentInfoView : public BaseWindowView {
public:
    void Populate(const ClanTournamentInfoTO& tournament) {
        RenderTournamentRewards(tournament, rewardTiles);
        continueButton->SetOnClick({this, &ClanTournamentInfoView::Close});
    }

private:
    RewardTiles rewardTiles;
    Ref<Button> continueButton;

    FIELDS(ClanTournamentInfoView, BaseWindowView, rewardTiles, continueButton)
};

// The tab of the clans' window with the leaderboard of the running clan tournament, or of the previous one. It fetches the leaderboard
// again when a tournament starts or ends.
class ClanTournamentView : public LeaderboardListView, public ILeaderboardView {
public:
    static constexpr const char* LOCAL_PREF_CLAN_TOURNAMENT_INFO_KEY = "CLAN_TOUR_INFO_";

    void Populate(Ref<ClansView> hub) {
        clansView = std::move(hub);
        NoRankingsTextVisibility(false);
        ShowQuickInfo();
        GameEngine::AddEventListener(ClanTournamentsManagerEvent::OnClanTournamentLeaderboardServiceSuccess,
                                     {this, &ClanTournamentView::OnClanTournamentServiceSuccess});
        LoadCurrent();
    }

    void LoadClanTournamentView(bool current) {
        isCurrent = current;
        watcher->Stop();
        if (current) ClanTournamentManager::Find()->InvokeClanTournamentCurrentLeaderboardService();
        else ClanTournamentManager::Find()->InvokeClanTournamentPreviousLeaderboardService();
    }

    LeaderboadScoreTypeEnum LeaderboardScoreType() const override { return LeaderboadScoreTypeEnum::Coins; }
    void LoadPlayerProfile(const std::string& profileId) override { clansView->LoadPlayerProfile(profileId); }

private:
    void LoadCurrent() { LoadClanTournamentView(true); }

    void OnClanTournamentServiceSuccess(const ClanTournamentsManagerEvent& event) {
        const ClanTournamentLeaderBoardServiceResponse& board = *event.Board;
        displayedTournamentInfo = nullptr;
        if (HasId(board.CurrentTournamentInfo)) {
            displayedTournamentInfo = board.CurrentTournamentInfo;
            if (isCurrent) watcher->WatchEnd(displayedTournamentInfo->Time(), {.onEnded = {this, &ClanTournamentView::OnEnded}});
        } else if (HasId(board.UpcomingTournamentInfo)) {
            displayedTournamentInfo = board.UpcomingTournamentInfo;
            if (isCurrent) watcher->WatchStart(displayedTournamentInfo->Time(), {this, &ClanTournamentView::LoadCurrent});
        }

        Base::Populate(this, {.topTen = RowsOf(board.TopTen),
                              .playerPage = RowsOf(board.MyPage),
                              .isServerConfigured = bool(displayedTournamentInfo),
                              .isCurrentTournament = isCurrent});
        ShowQuickInfo();
        if (displayedTournamentInfo && AreRulesDue(LOCAL_PREF_CLAN_TOURNAMENT_INFO_KEY, displayedTournamentInfo->Time()))
            DisplayTournamentInfo();
    }

    void OnEnded() {
        if (ClanTournamentManager::Find()->IsTournamentRunning()) LoadCurrent();
    }

    void ShowQuickInfo() {
        const Ptr<ClanTournamentInfoTO>& tournament = displayedTournamentInfo;
        prizes->SetActive(bool(tournament));
        if (tournament) RenderTournamentRewards(*tournament, rewardTiles);
        quickInfoView->Populate({.time = tournament ? std::optional(tournament->Time()) : std::nullopt,
                                 .isCurrent = isCurrent,
                                 .onRules = {this, &ClanTournamentView::DisplayTournamentInfo},
                                 .onNavigate = {this, [this] { LoadClanTournamentView(!isCurrent); }},
                                 .hasRules = bool(tournament),
                                 .hasPrevious = bool(tournament)});
    }

    void DisplayTournamentInfo() {
        const auto rules = rulesTemplate->Instantiate<ClanTournamentInfoView>(&clansView->OwnerSceneObject());
        rules->Populate(*displayedTournamentInfo);
        rules->SetOnClose({this, &ClanTournamentView::LoadCurrent});
    }

    Ref<ClansView> clansView;
    Ptr<ClanTournamentInfoTO> displayedTournamentInfo;
    bool isCurrent = true;
    Ptr<BoardWatcher> watcher = Create<BoardWatcher>();

    Ref<BoardQuickInfoView> quickInfoView;
    Ref<SceneObject> prizes;
    RewardTiles rewardTiles;
    Ptr<Template> rulesTemplate;

    FIELDS(ClanTournamentView, LeaderboardListView, quickInfoView, prizes, rewardTiles, rulesTemplate)
};

COMPONENT(ClanTournamentInfoView)
COMPONENT(ClanTournamentView)

namespace {

const ClanHubTab tournamentTab(ClanViewEnum::Tournament, {.fill = PopulateInHub<ClanTournamentView>});

}

}
