/*
 * Fills a leaderboard's list from a `Board`: last season's winners, then either a note or two
 * groups of ranked rows, made from templates under `tileParent`. The list hands its owner to the
 * rows. A ranked row asks that owner for the score type, and taps on players go back to it, while
 * a clan's popup is opened by the row itself. Separately, a player's profile is loaded and then
 * takes the place of the open one.
 */
#include "game/features/tournaments/board/LeaderboardListView.h"

#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "game/data/player/PlayerServices.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/clans/hub/lists/ClanProfilePopupView.h"
#include "game/profile/images/PlayerProfileImageView.h"
#include "game/profile/popup/PlayerProfileViewV2.h"

namespace Com::Velquor::Corvane {

COMPONENT(LeaderboardTileView)
COMPONENT(LeaderboardTileWinnerView)
COMPONENT(LeaderboardListView)

void BoardProfiles::Open(const std::string& profileId, const char* caller) { Start(Opening(profileId, caller)); }

// The id is taken by value because the coroutine goes on after `Open` has returned. `caller` stays
// a bare pointer, so pass text that outlives the load, such as a literal.
Routine BoardProfiles::Opening(std::string profileId, const char* caller) {
    auto profile = LoadPlayerProfileService(profileId, {.caller = caller});
    co_await profile;
    if (!profile) co_return;
    // Closing waits for a successful load, so the old profile stays open while the new one loads
    // and also if that fails. When two loads overlap, the one that ends last replaces the other's
    // view.
    Close();
    playerProfileView = PlayerProfileViewV2::Instantiate(profile.Reply());
}

void BoardProfiles::Close() {
    // The member is emptied before the view is destroyed, so a second call does nothing.
    if (const auto view = std::exchange(playerProfileView, {})) view->Destroy();
}

void BaseLeaderboardTileView::Present(Ref<ILeaderboardView> owner, Ptr<ILeaderboardTileDataTO> row, Color tint) {
    ownerBoardView = std::move(owner);
    dataTo = std::move(row);
    backgroundImage->SetTint(dataTo->IsDisplayingMyData() ? ownColor : tint);
    ownMark->SetActive(dataTo->IsDisplayingMyData());
    profileButton->SetOnClick({this, &BaseLeaderboardTileView::OnProfileClick});
    const ClanBasicInfoTO* clan = dataTo->ClanBasicInfoTo();
    profileImageView->ToggleVisibility(!clan);
    if (clan) GameEngine::GetService<IClanLooks>()->ShowMiniLogo(clanLogoView, clan->Logo);
    else profileImageView->Populate(dataTo->ProfileImageUrl());
    nameText->SetText(dataTo->TileTitle());
    // Ranks count from 1 and medals from 0, so rank 2 shows `medals[1]` alone, and a rank above
    // the number of medals shows none.
    for (int i = 0; i < medals.Count(); ++i) medals[i]->SetActive(i + 1 == dataTo->TileRank());
}

void BaseLeaderboardTileView::OnProfileClick() {
    const ClanBasicInfoTO* clan = dataTo->ClanBasicInfoTo();
    if (!clan) ownerBoardView->LoadPlayerProfile(dataTo->DataId());
    else if (const auto popup = ClanProfilePopupView::Instantiate()) popup->Populate(*clan);
}

void LeaderboardTileWinnerView::Populate(Ref<ILeaderboardView> owner, Ptr<ILeaderboardTileDataTO> row) {
    Present(std::move(owner), std::move(row), topColor);
}

void LeaderboardTileView::Populate(const Ref<ILeaderboardView>& owner, const Ptr<ILeaderboardTileDataTO>& row, bool isTop10) {
    using enum LeaderboadScoreTypeEnum;
    Present(owner, row, isTop10 ? topColor : lowerColor);
    rankText->SetText(IntegerExtensions::FormatWithCommas(row->TileRank()));
    // A medal replaces the number: with three medals, rank 3 has index 2 and hides the text, while
    // rank 4 has index 3, which doesn't exist, and shows it.
    rankText->OwnerSceneObject().SetActive(!medals.HasIndex(row->TileRank() - 1));
    scoreText->SetText(IntegerExtensions::FormatWithCommas(row->TileScore()));

    const LeaderboadScoreTypeEnum scoreType = owner->LeaderboardScoreType();
    shieldImage->SetActive(scoreType == Shields);
    coinImage->SetActive(scoreType == Coins);
    chipImage->SetActive(scoreType == Chip);
}

bool LeaderboardListView::IsValidComponent() {
    return Base::IsValidComponent() && (titleLocalization.empty() || HasLocalizedString(titleLocalization));
}

void LeaderboardListView::Populate(Ref<ILeaderboardView> owner, const Board& board) {
    ownerBoardView = std::move(owner);
    NoRankingsTextVisibility(false);
    tileParent->RemoveAllChildren();
    // Winners come before the two early returns, so they stay in the list even if a note is shown.
    // A board with winners needs `lastSeasonTemplate` and `winnerTemplate`, though both fields are
    // optional.
    if (!board.lastSeasonWinners.IsEmpty()) CreateWinners(board.lastSeasonWinners);
    if (!board.isServerConfigured) return ShowNote("LeaderboardTournamentNotFound");
    if (board.topTen.IsEmpty()) return ShowNote("LeaderboardNoRankings");

    // The first test asks whether there is a value at all, and the second reads it: no value gives
    // the season's text, true the current tournament's and false the previous one's.
    CreateLine(*separatorTemplate, GetLocalizedString(!board.isCurrentTournament   ? "LeaderboardCurrentSeason"
                                                      : *board.isCurrentTournament ? "LeaderboardCurrentTournament"
                                                                                   : "LeaderboardPreviousTournament"));
    if (const std::string title = GetTitleViewLocalization(); leaderboardTileTitleView && !title.empty())
        CreateLine(*leaderboardTileTitleView, title);
    CreateTiles(board.topTen, true);
    CreateLine(*separatorTemplate, GetLocalizedString("LeaderboardTop10"));
    CreateTiles(board.playerPage, false);
}

void LeaderboardListView::NoRankingsTextVisibility(bool isVisible) { noRankingsText->OwnerSceneObject().SetActive(isVisible); }

std::string LeaderboardListView::GetTitleViewLocalization() const {
    return titleLocalization.empty() ? "" : GetLocalizedString(titleLocalization);
}

void LeaderboardListView::ShowNote(const char* key) {
    NoRankingsTextVisibility(true);
    noRankingsText->SetText(GetLocalizedString(key));
}

void LeaderboardListView::CreateLine(const Template& line, std::string_view text) {
    line.Instantiate(tileParent)->GetInChildren<Label>()->SetText(text);
}

void LeaderboardListView::CreateWinners(const LeaderboardRows& rows) {
    CreateLine(*separatorTemplate, GetLocalizedString("LeaderboardLastSeasonWinners"));
    const Ref<SceneObject> podium = lastSeasonTemplate->Instantiate(tileParent);
    for (const Ptr<ILeaderboardTileDataTO>& row : rows)
        winnerTemplate->Instantiate<LeaderboardTileWinnerView>(podium)->Populate(ownerBoardView, row);
}

void LeaderboardListView::CreateTiles(const LeaderboardRows& rows, bool isTop10) {
    // Rows must not be null here. `RowsOf` builds a fitting list, as it leaves out empty records.
    for (const Ptr<ILeaderboardTileDataTO>& row : rows) {
        const auto tile = tileTemplate->Instantiate<LeaderboardTileView>(tileParent);
        tile->OwnerSceneObject().SetName(Format("rank{0}", row->TileRank()));
        tile->Populate(ownerBoardView, row, isTop10);
    }
}

}
