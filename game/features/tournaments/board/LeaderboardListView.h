#pragma once
#include "engine/core/Color.h"
#include "engine/core/Routine.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/tournaments/LeaderboardRecords.h"

namespace Com::Velquor {
class Button;
class Image;
class Label;
class Template;
}

namespace Com::Velquor::Corvane {

class PlayerProfileImageView;
class PlayerProfileViewV2;

ENUM(LeaderboadScoreTypeEnum, None, Coins, Shields, Chip)

using LeaderboardRows = List<Ptr<ILeaderboardTileDataTO>>;

template <class Row> LeaderboardRows RowsOf(const List<Ptr<Row>>& records) {
    LeaderboardRows rows;
    for (const Ptr<Row>& record : records)
        if (record) rows.Add(record);
    return rows;
}

// What a leaderboard needs of the window that contains it.
class ILeaderboardView {
public:
    virtual ~ILeaderboardView() = default;

    virtual LeaderboadScoreTypeEnum LeaderboardScoreType() const = 0;
    virtual void LoadPlayerProfile(const std::string& profileId) = 0;
};

// Opens the profiles of players whose rows are tapped. Only one is open at a time.
class BoardProfiles : public Object {
public:
    // Loads the player's profile and shows it in place of the open one. If loading fails, the log names `caller`.
    void Open(const std::string& profileId, const char* caller);
    void Close();

private:
    Routine Opening(std::string profileId, const char* caller);

    Ref<PlayerProfileViewV2> playerProfileView;
};

// The base class of a leaderboard's rows. A tap on a row opens the profile of its player or clan. A window that lists clans must load the
// asset "ClansProfilePopupView" for that.
class BaseLeaderboardTileView : public BaseViewComponent {
protected:
    // `tint` is the row's colour, unless it is the player's own row or his clan's.
    void Present(Ref<ILeaderboardView> owner, Ptr<ILeaderboardTileDataTO> row, Color tint);

    List<Ref<SceneObject>> medals; // shown for the first ranks
    Color topColor;

private:
    void OnProfileClick();

    Ref<ILeaderboardView> ownerBoardView;
    Ptr<ILeaderboardTileDataTO> dataTo;

    Ref<Image> backgroundImage;
    Ref<Button> profileButton;
    Ref<PlayerProfileImageView> profileImageView;
    Ref<SceneObject> clanLogoView, ownMark;
    Ref<Label> nameText;
    Color ownColor;

    FIELDS(BaseLeaderboardTileView, BaseViewComponent, backgroundImage, profileButton, profileImageView, clanLogoView, nameText, medals,
           ownMark, topColor, ownColor)
};

// A row with the player's or clan's rank and score.
class LeaderboardTileView : public BaseLeaderboardTileView {
public:
    void Populate(const Ref<ILeaderboardView>& owner, const Ptr<ILeaderboardTileDataTO>& row, bool isTop10);

private:
    Ref<Label> rankText, scoreText;
    Ref<SceneObject> shieldImage, coinImage, chipImage;
    Color lowerColor; // the colour of rows below the top ten

    FIELDS(LeaderboardTileView, BaseLeaderboardTileView, rankText, scoreText, shieldImage, coinImage, chipImage, lowerColor)
};

// A winner of the last season.
class LeaderboardTileWinnerView : public BaseLeaderboardTileView {
public:
    void Populate(Ref<ILeaderboardView> owner, Ptr<ILeaderboardTileDataTO> row);

    FIELDS(LeaderboardTileWinnerView, BaseLeaderboardTileView)
};

// The list of a leaderboard: the top ten, and then the rows around the player.
class LeaderboardListView : public BaseViewComponent {
public:
    struct Board {
        LeaderboardRows lastSeasonWinners, topTen, playerPage;
        bool isServerConfigured = true;
        std::optional<bool> isCurrentTournament; // whether the tournament is the one that runs now; no value for a season's leaderboard
    };

    void Populate(Ref<ILeaderboardView> owner, const Board& board);

protected:
    bool IsValidComponent() override;
    virtual void NoRankingsTextVisibility(bool isVisible);
    virtual std::string GetTitleViewLocalization() const;

private:
    void ShowNote(const char* key);
    void CreateLine(const Template& line, std::string_view text);
    void CreateWinners(const LeaderboardRows& rows);
    void CreateTiles(const LeaderboardRows& rows, bool isTop10);

    Ref<ILeaderboardView> ownerBoardView;

    Ref<Label> noRankingsText;
    Ref<SceneObject> tileParent;
    // `separatorTemplate` and `leaderboardTileTitleView` must contain one label each.
    Ptr<Template> tileTemplate, separatorTemplate, leaderboardTileTitleView;
    Ptr<Template> lastSeasonTemplate, winnerTemplate; // the row of the last season's winners, and the view of one winner in it
    std::string titleLocalization;

    OPTIONAL(leaderboardTileTitleView, lastSeasonTemplate, winnerTemplate)
    FIELDS(LeaderboardListView, BaseViewComponent, noRankingsText, tileParent, tileTemplate, separatorTemplate, leaderboardTileTitleView,
           lastSeasonTemplate, winnerTemplate, titleLocalization)
};

}
