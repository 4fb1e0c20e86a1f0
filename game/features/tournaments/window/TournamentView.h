#pragma once
#include "game/features/tournaments/Tournament.h"
#include "game/features/tournaments/board/LeaderboardListView.h"
#include "game/features/tournaments/board/TournamentInfoViews.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

class BaseTooltip;
class BaseTournamentInfoView;
class PlayerHomeView;
class TournamentsManagerEvent;
class TournamentView;

// The panel beside a tournament's leaderboard. It shows the prizes, and which kinds of wins count in the tournament.
class TournamentQuickInfoView : public BoardQuickInfoView {
public:
    void Populate(const Ref<TournamentView>& owner, const Tournament& tournament, TournamentDataSource dataSource);

protected:
    bool IsValidComponent() override;

private:
    List<Ref<TournamentInfoRewardTile>> rewardTiles;
    List<Ref<SceneObject>> sourceTransforms, scoreTypeTransforms;

    FIELDS(TournamentQuickInfoView, BoardQuickInfoView, rewardTiles, sourceTransforms, scoreTypeTransforms)
};

// A tournament's leaderboard, with a panel beside it that shows the prizes.
class TournamentLeaderboardListView : public LeaderboardListView {
public:
    void Populate(const Ref<TournamentView>& owner, const Tournament& tournament, const TournamentsManagerEvent& board,
                  TournamentDataSource dataSource);
    void ShowRows(const Ref<TournamentView>& owner, const TournamentsManagerEvent& board);

private:
    Routine FollowRivals(Ptr<Backend::TournamentTO> tournament);

    Ref<TournamentQuickInfoView> quickInfoView;

    FIELDS(TournamentLeaderboardListView, LeaderboardListView, quickInfoView)
};

// The window of the current or the previous tournament. When the player opens it for a tournament the first time, the rules open, too,
// unless the tournament has ended.
class TournamentView : public FeatureWindowView, public ILeaderboardView {
public:
    static constexpr const char* LOCAL_PREF_TOURNAMENT_INFO_KEY = "TOUR_INFO_";

    void Populate(TournamentDataSource source = TournamentDataSource::Regular, bool opensRulesOnFirstEntry = true);
    void HideTier();
    void DisplayTournamentInfo();
    void OnNavigationButtonClick();
    bool IsCurrentTournamentView() const { return isCurrent; }

    LeaderboadScoreTypeEnum LeaderboardScoreType() const override;
    void LoadPlayerProfile(const std::string& profileId) override;

protected:
    void OnComponentDestroyed() override { profiles->Close(); }

private:
    void DisplayTournament(const Ptr<Tournament>& tournament);
    void LoadBoard();
    void OnTournamentServiceSuccess(const TournamentsManagerEvent& event);
    void PopulateTier();

    TournamentDataSource dataSource = TournamentDataSource::Regular;
    Ptr<Tournament> displayedTournament;
    bool isCurrent = true, autoLoadTournamentInfoOnFirstEntry = true;
    int boardsAwaited = 0;
    Ptr<BoardProfiles> profiles = Create<BoardProfiles>();

    Ref<SceneObject> loading, listParent, tierButton;
    Ref<Image> tierImage;
    Ref<Label> tierText;
    Ref<BaseTooltip> tierTooltip;
    Ptr<Template> listTemplate, infoViewTemplate;

    OPTIONAL(tierButton, tierImage, tierText, tierTooltip, infoViewTemplate)
    FIELDS(TournamentView, FeatureWindowView, loading, listParent, tierButton, tierImage, tierText, tierTooltip, listTemplate,
           infoViewTemplate)
};

}
