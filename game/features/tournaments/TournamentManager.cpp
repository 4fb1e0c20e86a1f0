#include "game/features/tournaments/TournamentManager.h"

#include "engine/core/text/Parse.h"
#include "engine/ui/graphics/Image.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/FetchAfter.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/tournaments/TournamentServices.h"
#include "game/features/tournaments/TournamentsManagerEvent.h"
#include "game/features/tournaments/TournamentsSettings.h"
#include "game/features/tournaments/TournamentsState.h"
#include "game/features/tournaments/WonList.h"
#include "game/lobby/tiles/menu/MenuTileInfo.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

TournamentsSlice& Slice() { return GameEngine::GetStateController<TournamentsState>()->Records(); }

}

TournamentManager& Tournaments() { return *GameEngine::GetService<TournamentManager>(); }

void TournamentManager::OnCreated() {
    GameEngine::AddEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &TournamentManager::TakeNews});
}

void TournamentManager::RefreshTournaments() {
    using enum TournamentDataSource;
    Destroy();
    schedules = Slice();
    for (const TournamentDataSource source : {Regular, Invitational, Battle}) {
        for (const Ptr<TournamentTO>& record : RecordsOf(source)) {
            if (tournamentsDic.Contains(record->Id)) continue;
            tournamentsDic.Set(record->Id, Create<Tournament>(record));
            tournamentsDic[record->Id]->Watch();
        }
        // The schedule has only the next few tournaments. Fetches the player's data after the last one, to get more.
        if (const Ptr<Tournament> last = GetTournamentById(GetLastTournamentIdInConfig(GetDataSource(source))))
            FetchAfter(last->TournamentTO()->GetEndDate());
    }
}

void TournamentManager::TakeNews() {
    const auto idsOf = [](const TournamentSchedules& of) {
        List<std::string> ids;
        for (const auto& schedule : {of.TournamentsConfigTO, of.InvitationalTournamentsConfigTO, of.CompetitiveTournamentsConfig})
            if (schedule)
                for (const Ptr<TournamentTO>& record : schedule->Tournaments) ids.Add(record ? record->Id : "");
        return ids;
    };
    if (idsOf(Slice()) == idsOf(schedules)) return;
    const auto before = tournamentsDic;
    RefreshTournaments();
    // Takes over the leaderboards (`Details`) of the tournaments that were known before, as the new schedule brings none. Also keeps
    // tournaments that are no longer scheduled, as an open window may show them.
    for (const auto& [id, tournament] : before)
        if (const Ptr<Tournament> same = GetTournamentById(id)) same->Details = tournament->Details;
        else tournamentsDic.Set(id, tournament);
}

void TournamentManager::Destroy() {
    for (const auto& [id, tournament] : tournamentsDic) tournament->Destroy();
    tournamentsDic.Clear();
}

Ptr<TournamentsConfigTO> TournamentManager::GetDataSource(TournamentDataSource dataSource) const {
    switch (dataSource) {
    case TournamentDataSource::Regular: return schedules.TournamentsConfigTO;
    case TournamentDataSource::Invitational: return schedules.InvitationalTournamentsConfigTO;
    case TournamentDataSource::Battle: return schedules.CompetitiveTournamentsConfig;
    default: Throw("dataSource is out of range");
    }
}

List<Ptr<TournamentTO>> TournamentManager::RecordsOf(TournamentDataSource dataSource) const {
    const Ptr<TournamentsConfigTO> config = GetDataSource(dataSource);
    if (!config) return {};
    return config->Tournaments.Where([](const Ptr<TournamentTO>& record) { return record && !record->Id.empty(); });
}

Ptr<Tournament> TournamentManager::GetRunningTournament(TournamentDataSource dataSource) const {
    const Ptr<TournamentTO> running = RecordsOf(dataSource).Find([](const Ptr<TournamentTO>& record) { return record->IsActive(); });
    return running ? GetTournamentById(running->Id) : nullptr;
}

Ptr<Tournament> TournamentManager::BesideActive(TournamentDataSource dataSource, int offset) const {
    const List<Ptr<TournamentTO>> records = RecordsOf(dataSource);
    int active = 0;
    while (records.HasIndex(active + 1) && records[active + 1]->HasStarted()) ++active;
    return records.HasIndex(active + offset) ? GetTournamentById(records[active + offset]->Id) : nullptr;
}

std::string TournamentManager::GetLastTournamentIdInConfig(const Ptr<TournamentsConfigTO>& config) {
    const Ptr<TournamentTO> last = config ? config->Tournaments.At(config->Tournaments.Count() - 1) : nullptr;
    return last ? last->Id : "";
}

List<Ptr<TournamentTO>> TournamentManager::GetTournamentSchedule(bool isInvitational, bool includeExpiredTournaments) const {
    List<Ptr<TournamentTO>> records = RecordsOf(isInvitational ? TournamentDataSource::Invitational : TournamentDataSource::Regular);
    if (!includeExpiredTournaments) records.RemoveAll([](const Ptr<TournamentTO>& record) { return record->HasEnded(); });
    records.Reverse();
    records.Sort([](const Ptr<TournamentTO>& a, const Ptr<TournamentTO>& b) { return a->StartEpochSecond < b->StartEpochSecond; });
    return records;
}

std::optional<std::int64_t> TournamentManager::WonInvitationalTournament(const TournamentTO& tournament) {
    for (const std::string& entry : Text::Split(CorvaneEngine::PlayerStats()->PlayerStatsTO()->InvitationalTournamentWins, ','))
        if (WonList::IsEntryOf(entry, tournament.Id, WonList::Scheduled))
            return Parse::Long(Text::Split(entry, WonList::Scheduled).At(1)).value_or(-1);
    return std::nullopt;
}

List<int> TournamentManager::CIVTBetLevels() const {
    return schedules.InvitationalTournamentsConfigTO ? schedules.InvitationalTournamentsConfigTO->CIVTBetLevels : List<int>();
}

bool TournamentManager::ShouldShowBetLevel(int betLevel, bool isInvitational) const {
    const List<int> levels = CIVTBetLevels();
    return !isInvitational || levels.IsEmpty() || levels.Contains(betLevel);
}

void TournamentManager::InvokeTournamentLeaderboardService(const std::string& tournamentId, Delegate<void()> onAnswered) {
    if (!tournamentId.empty()) return void(Start(LoadingBoard(tournamentId, std::move(onAnswered))));
    GameEngine::LogError("A tournament ID must be available to invoke leader board service");
    onAnswered();
}

Routine TournamentManager::LoadingBoard(std::string tournamentId, Delegate<void()> onAnswered) {
    auto board = TournamentLeaderBoardService(tournamentId, DefaultLeaderboardRange, DefaultLeaderboardRange,
                                              {.hasSpinner = false, .caller = "TournamentManager.OnLeaderboardServiceFail"});
    co_await board;
    if (board) GameEngine::Dispatch<TournamentsManagerEvent>(*board.Reply());
    onAnswered();
}

void TournamentManager::CheckForWin(const std::string& tournamentId) {
    if (WonList::Has(Slice().WonTournaments, tournamentId, WonList::Scheduled)) return;
    GameEngine::LogEntry("Invoking TournamentCheckForWinService service");
    Start(CheckingForWin(tournamentId));
}

Routine TournamentManager::CheckingForWin(std::string tournamentId) {
    auto check = TournamentCheckForWinService(tournamentId, {.hasSpinner = false, .caller = "Tournament.OnFetchScoreFailed"});
    co_await check;
    if (!check) co_return;
    std::string won = check->WonTournamentsIds;
    GameEngine::LogEntry("OnFetchScoreSuccess WonTournamentsIds [{0}]", won);
    if (won.empty()) co_return;
    // Leaves out prizes for which a claim is on its way, as the backend may have made this list before the claim.
    for (const std::string& claimed : claimsUnderWay) won = WonList::Without(won, claimed, WonList::Scheduled);
    Slice().WonTournaments = won;
}

bool TournamentManager::Claim(const std::string& tournamentId, std::int64_t rank, const std::string& tier, std::int64_t reward) {
    const bool isDue = WonList::Has(Slice().WonTournaments, tournamentId, WonList::Scheduled);
    Slice().WonTournaments = WonList::Without(Slice().WonTournaments, tournamentId, WonList::Scheduled);
    Start(Claiming(tournamentId, rank, tier, reward));
    return isDue;
}

Routine TournamentManager::Claiming(std::string tournamentId, std::int64_t rank, std::string tier, std::int64_t reward) {
    claimsUnderWay.Add(tournamentId);
    auto claim = TournamentClaimRewardService(tournamentId, rank, tier.empty() ? std::nullopt : std::optional(tier),
                                              {.hasSpinner = false, .caller = "TournamentResultView.OnClaimFail"});
    co_await claim;
    claimsUnderWay.Remove(tournamentId);
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (!claim || !analytics) co_return;
    const auto data = Create<AnalyticsData>();
    data->Set("tournament_id", tournamentId);
    data->Set("reward_type", GameSettings().RegularCurrencyId());
    data->Set("reward_amount", reward);
    analytics->RecordCustomEvent("claim_tournament_reward", data);
}

Ptr<MenuTileInfo> TournamentManager::MenuTileInfoForTournament(TournamentDataSource dataSource) const {
    const auto tile = Create<MenuTileInfo>("Battle", GameSettings<TournamentsSettings>().BattleTileId(), "");
    tile->messages = MessageInfoForDataSource(dataSource);
    return tile;
}

List<TileMessageInfo> TournamentManager::MessageInfoForDataSource(TournamentDataSource dataSource) const {
    List<TileMessageInfo> messages;
    DateTime from;
    for (const Ptr<Tournament>& tournament : {ActiveTournament(dataSource), NextTournament(dataSource)}) {
        if (!tournament) continue;
        const TimeWindow time = tournament->TournamentTO()->Time();
        messages.Add({"StartsIn", true, time.start, from, time.start});
        messages.Add({"EndsIn", false, time.end, time.start, time.end});
        from = time.end;
    }
    messages.Add({.MessageLocKey = "Ended", .EnableDimmer = true, .DisplayStart = from});
    return messages;
}

std::string TournamentManager::GetAssetIdForTierSprite(std::string_view tier) {
    if (tier.empty()) return {};
    const std::string id = LOC_PREFIX_TIER + Text::ToUpper(Text::Left(tier, 1)) + Text::ToLower(Text::Substring(tier, 1)) + "Icon";
    if (GameEngine::GetVO<IAssetManifestVO>(id)) return id;
    GameEngine::LogWarning("Unable to find Sprite Asset for tier {0}", id);
    return "TournamentTierBronzeIcon";
}

void TournamentManager::ShowTier(const Ref<Image>& image, std::string_view tier) {
    image->OwnerSceneObject().SetActive(!tier.empty());
    if (!tier.empty()) ImageExtension::LoadSprite(image, GetAssetIdForTierSprite(tier));
}

}
