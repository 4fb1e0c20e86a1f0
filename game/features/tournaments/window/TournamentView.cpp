#include "game/features/tournaments/window/TournamentView.h"

#include "engine/core/text/Text.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/features/tournaments/TournamentsManagerEvent.h"
#include "game/features/tournaments/window/TournamentInfoView.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/notifications/BaseTooltip.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(TournamentQuickInfoView)
COMPONENT(TournamentLeaderboardListView)
COMPONENT(TournamentView)

namespace {

void OpenTournaments(Ref<BaseViewComponent> view, Ref<PlayerHomeView>, const JsonValue&) {
    Cast<TournamentView>(view)->Populate();
    const Ptr<Tournament> active = Tournaments().ActiveTournament(TournamentDataSource::Regular);
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager())
        analytics->RecordOpenTournaments(active ? OptionalText(active->TournamentTO()->TournamentType) : OptionalText());
}

FirstUse Explanation() {
    if (!GameSettings().AllowTournament()) return {};
    return {"TournamentFeaturePopupView", "$TournamentFUEKey", FirstUse::AtAnyLevel};
}

const LobbyWindow tournamentsWindow("Tournaments", {.assetId = "TournamentView", .fill = OpenTournaments, .chooseFirstUse = Explanation});

}

bool TournamentQuickInfoView::IsValidComponent() {
    return Base::IsValidComponent() && rewardTiles.Count() == TournamentViewHelper::RewardTileCount;
}

void TournamentQuickInfoView::Populate(const Ref<TournamentView>& owner, const Tournament& tournament, TournamentDataSource dataSource) {
    const TournamentTO& record = *tournament.TournamentTO();
    Base::Populate({.time = record.Time(),
                    .isCurrent = owner->IsCurrentTournamentView(),
                    .onRules = {owner.Get(), &TournamentView::DisplayTournamentInfo},
                    .onNavigate = {owner.Get(), &TournamentView::OnNavigationButtonClick},
                    .hasPrevious = bool(Tournaments().PreviousTournament(dataSource))});
    TournamentViewHelper::RenderTournamentRewards(record, rewardTiles);
    // Shows the full prizes once the tournament has ended. Until then, the tiles show less and count up, as if the prizes were still
    // growing.
    GameEngine::AddEventListener(TournamentsManagerEvent::OnTournamentEnded,
                                 {this, [this, shown = tournament.TournamentTO()] {
                                      if (shown->HasEnded()) TournamentViewHelper::RenderTournamentRewards(*shown, rewardTiles);
                                  }});
    TournamentViewHelper::UpdateSourceModifiers(record, sourceTransforms);
    TournamentViewHelper::UpdateScoreTypeModifiers(record, scoreTypeTransforms);
    const std::string game = TournamentViewHelper::OnlyGameOf(record);
    for (int type = 0; type < scoreTypeTransforms.Count() && !game.empty(); ++type)
        scoreTypeTransforms[type]->Find("label")->Get<Label>()->SetText(
            Format(GetLocalizedString(Format("TournamentScoreTypeAt{0}", type)), game));
}

void TournamentLeaderboardListView::Populate(const Ref<TournamentView>& owner, const Tournament& tournament,
                                             const TournamentsManagerEvent& board, TournamentDataSource dataSource) {
    ShowRows(owner, board);
    quickInfoView->Populate(owner, tournament, dataSource);
    Start(FollowRivals(tournament.TournamentTO()));
}

void TournamentLeaderboardListView::ShowRows(const Ref<TournamentView>& owner, const TournamentsManagerEvent& board) {
    Base::Populate(owner, {.topTen = RowsOf(board.TopTenList),
                           .playerPage = RowsOf(board.PlayerLocalList),
                           .isCurrentTournament = owner->IsCurrentTournamentView()});
}

// Loads the leaderboard again every ten seconds, as the other players continue to score.
Routine TournamentLeaderboardListView::FollowRivals(Ptr<TournamentTO> tournament) {
    for (constexpr Seconds BetweenBoards{10};;) {
        co_await BetweenBoards;
        if (tournament->IsActive()) Tournaments().InvokeTournamentLeaderboardService(tournament->Id);
    }
}

void TournamentView::Populate(TournamentDataSource source, bool opensRulesOnFirstEntry) {
    dataSource = source;
    autoLoadTournamentInfoOnFirstEntry = opensRulesOnFirstEntry;
    listParent->RemoveAllChildren();
    GameEngine::AddEventListener(TournamentsManagerEvent::OnTournamentLeaderboardServiceSuccess,
                                 {this, &TournamentView::OnTournamentServiceSuccess});
    DisplayTournament(Tournaments().ActiveTournament(dataSource));
}

void TournamentView::DisplayTournament(const Ptr<Tournament>& tournament) {
    if (!tournament) return SetTitle(GetLocalizedString("Tournaments"));
    SetTitle(Text::ToUpper(TournamentViewHelper::GetTournamentTitle(*tournament->TournamentTO())));
    isCurrent = tournament == Tournaments().ActiveTournament(dataSource);
    displayedTournament = tournament;
    LoadBoard();
}

void TournamentView::OnNavigationButtonClick() {
    const Ptr<Tournament> active = Tournaments().ActiveTournament(dataSource);
    // Compares ids, as the same tournament may be another object by now.
    const bool isActive = active && active->Id() == displayedTournament->Id();
    DisplayTournament(isActive ? Tournaments().PreviousTournament(dataSource) : active);
}

void TournamentView::LoadBoard() {
    listParent->RemoveAllChildren();
    ++boardsAwaited;
    loading->SetActive(true);
    Tournaments().InvokeTournamentLeaderboardService(displayedTournament->Id(),
                                                     {this, [this] { loading->SetActive(--boardsAwaited > 0); }});
}

void TournamentView::OnTournamentServiceSuccess(const TournamentsManagerEvent& event) {
    const Ptr<Tournament> tournament = Tournaments().GetTournamentById(event.TournamentId);
    if (!tournament || tournament->TournamentTO()->IsInvitational) return;
    const Ptr<UserTournamentDetailsTO> before = std::exchange(tournament->Details, event.Details);
    if (!displayedTournament || displayedTournament->Id() != event.TournamentId) return;
    displayedTournament = tournament; // takes the new object, as `RefreshTournaments` may have replaced the old one

    // If a leaderboard is shown already, only its rows change. But if the player has moved to another tier, for example because he has
    // bought coins, the leaderboard is made anew, with the prizes of that tier.
    const bool isSameLeague = !before || !event.Details || before->TierName == event.Details->TierName;
    if (const auto shown = listParent->GetInChildren<TournamentLeaderboardListView>(); shown && isSameLeague)
        return shown->ShowRows(this, event);
    listParent->RemoveAllChildren();
    listTemplate->Instantiate<TournamentLeaderboardListView>(listParent)->Populate(this, *tournament, event, dataSource);
    if (autoLoadTournamentInfoOnFirstEntry && tournament->IsFirstTime(LOCAL_PREF_TOURNAMENT_INFO_KEY) &&
        !tournament->TournamentTO()->HasEnded())
        DisplayTournamentInfo();
    PopulateTier();
}

void TournamentView::HideTier() {
    if (const auto button = std::exchange(tierButton, {})) button->SetActive(false);
}

void TournamentView::PopulateTier() {
    if (!tierButton) return;
    const TournamentTO& record = *displayedTournament->TournamentTO();
    const Ptr<TournamentTierTO> highest = displayedTournament->HighestTier();
    const Ptr<TournamentTierTO> tier = record.HasStarted() ? displayedTournament->PlayerTier()
                                       : highest ? displayedTournament->TierForBalance(CorvaneEngine::PlayerStats()->RegularCurrency())
                                                 : nullptr;
    const bool hasTiers = !record.Tiers.IsEmpty() || record.TournamentTierEnum() == TournamentLeagueTypeEnum::Tier;
    tierButton->SetActive(hasTiers && (tier || record.HasEnded()));

    const std::string name = tier ? tier->Name : "bronze";
    const std::string shownName = GetLocalizedString(TournamentManager::GetLocalizationKeyForTier(name));
    const std::string hintKey = record.HasEnded() ? "TournamentTierTooltipEnded"
                                                  : Format("TournamentTierTooltip{0}{1}", record.HasStarted() ? "" : "NotStarted",
                                                           tier && tier == highest ? "Top" : "");
    tierText->SetText(shownName);
    TournamentManager::ShowTier(tierImage, name);
    tierTooltip->Populate(Format(GetLocalizedString(hintKey), shownName));
}

void TournamentView::DisplayTournamentInfo() {
    if (!infoViewTemplate) return;
    const auto rules = infoViewTemplate->Instantiate<BaseTournamentInfoView>(&OwnerSceneObject());
    if (!rules->Populate(*displayedTournament->TournamentTO())) return rules->Destroy();
    rules->SetOnClose({this, [this] { Tournaments().InvokeTournamentLeaderboardService(displayedTournament->Id()); }});
}

LeaderboadScoreTypeEnum TournamentView::LeaderboardScoreType() const {
    const bool isOfBattles = displayedTournament->TournamentTO()->TournamentTypeEnum() == TournamentTypeEnum::Competitive;
    return isOfBattles ? LeaderboadScoreTypeEnum::Shields : LeaderboadScoreTypeEnum::Coins;
}

void TournamentView::LoadPlayerProfile(const std::string& profileId) {
    profiles->Open(profileId, "Failed to load leader board player profiled.");
}

}
