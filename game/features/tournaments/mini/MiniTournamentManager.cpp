/*
 * Keeps the configured mini tournaments, finds the one that counts for a machine's present bet,
 * and follows prizes from the server's news to the claim. `RefreshConfig` builds the tournaments
 * from the stored records, and the lookups search what it built. Details are cached by the id of a
 * single run, not of the tournament. Won prizes arrive by socket message or by a check and end up
 * in one list in the records, from which a claim takes its entry. Events are sent after the data
 * have changed, so listeners can read the new state from here.
 */
#include "game/features/tournaments/mini/MiniTournamentManager.h"

#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/config/SlotConfigControllers.h"
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "game/casino/socket/CompetitiveSocketManager.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/gateway/CorvaneSocketsEventsEnum.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/data/player/FetchAfter.h"
#include "game/features/tournaments/TournamentsRecords.h"
#include "game/features/tournaments/WonList.h"
#include "game/features/tournaments/mini/MiniTournamentsState.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

struct MiniTournamentWinSTO : BaseNodeJSIncomingMessageSTO {
    Ptr<MiniTournamentSTOData> Message;

    FIELDS(MiniTournamentWinSTO, BaseNodeJSIncomingMessageSTO, Message)
};

namespace {

const StartUpStep miniStartUp(StartUp::MiniTournaments, RegisterNew<MiniTournamentManager, IMiniTournaments>);

// The first argument of these services is the id of one run of a mini tournament (see `CurrentDetailsId`). The last one also takes the
// player's rank.
constexpr BackendService<MiniTournamentLeaderboardServiceResponse, std::string> MiniTournamentLeaderBoardService{
    "miniTournamentsService", "getMiniTournamentLeaderBoard"};
constexpr BackendService<TournamentCheckForWinServiceResponse, std::string> MiniTournamentCheckForWinService{"miniTournamentsService",
                                                                                                             "checkForPlayerWin"};
constexpr BackendService<MiniTournamentLeaderboardServiceResponse, std::string, std::int64_t> MiniTournamentClaimRewardService{
    "miniTournamentsService", "claimTournamentReward"};

constexpr int LauncherBets = 4;

MiniTournamentsSlice& Records() { return GameEngine::GetStateController<MiniTournamentsState>()->Records(); }

// Keeps the list ascending and free of duplicates. `FindBetMultipliersForLauncher` relies on the
// order when it cuts the list, since that must leave the lowest numbers.
void AddSorted(List<std::int64_t>& numbers, std::int64_t number) {
    if (numbers.Contains(number)) return;
    numbers.Add(number);
    numbers.Sort();
}

}

MiniTournamentManager& MiniTournaments() { return *GameEngine::GetService<MiniTournamentManager>(); }

Ref<IMessagingManager> MiniTournamentManager::TargetMessagingManager() const { return GameEngine::FindService<CompetitiveSocketManager>(); }

void MiniTournamentManager::OnCreated() {
    // Without the socket manager there is nothing to listen to, and news of a prize then comes
    // from `CheckingForWin`.
    if (TargetMessagingManager())
        ListenToMessage<MiniTournamentWinSTO>(CorvaneSocketsEventsEnum::MINI_TOURNAMENT_WIN,
                                              {this, &MiniTournamentManager::OnMiniTournamentWin});
}

void MiniTournamentManager::Destroy() {
    NodeMessagesReceiver::Destroy();
    miniTournamentConfigs.Clear();
    miniTournaments.Clear();
}

MiniTournamentTypeEnum MiniTournamentManager::PreferredMiniTournamentType(GameMode mode) {
    using enum MiniTournamentTypeEnum;
    // Any mode other than `None` and `TeamMiniTournaments` counts as solo play.
    return mode == GameMode::None ? None : mode == GameMode::TeamMiniTournaments ? Team : Solo;
}

void MiniTournamentManager::RefreshConfig() {
    const Ptr<MiniTournamentsConfigTO> config = Records().MiniTournamentsConfigTO;
    // Without a config in the records the present tournaments are kept. Otherwise they are rebuilt
    // from scratch: empty records are skipped, and of two with the same id the first one counts.
    // The cached details of the runs are not touched.
    if (!config) return;
    miniTournamentConfigs.Clear();
    for (const Ptr<MiniTournamentTO>& record : config->Tournaments)
        if (record && !miniTournamentConfigs.Contains(record->Id))
            miniTournamentConfigs.Set(record->Id, Create<MiniTournament>(record, config->MinGapInMinutes));
}

// Returns the first match, also while it pauses between two runs, but not before its very first
// start. Gives null if no tournament of this type has both the game and the bet level.
Ptr<MiniTournament> MiniTournamentManager::FindActiveConfigForGameId(const std::string& gameId, std::int64_t betLevel,
                                                                     MiniTournamentTypeEnum type) const {
    for (const auto& [id, config] : miniTournamentConfigs)
        if (config->TournamentType() == type && config->Started() && config->IsPlayedAt(gameId, betLevel)) return config;
    return nullptr;
}

Ptr<MiniTournament> MiniTournamentManager::LiveConfigOf(const BaseSlotsLogicController& logic) const {
    const Ptr<MiniTournament> config = FindActiveConfigForGameId(logic.SlotsConfigVO()->GameEnum, logic.CurrentSpinMultiplierBetLevel(),
                                                                 PreferredMiniTournamentType(CorvaneEngine::GameMode()));
    // Both checks are needed: `Live()` can be true before the first run, which the search above
    // has ruled out with `Started()`, and a started tournament may be in its pause.
    return config && config->Live() ? config : nullptr;
}

std::string MiniTournamentManager::MiniTournamentId(const BaseSlotsLogicController& logic) const {
    const Ptr<MiniTournament> config = LiveConfigOf(logic);
    return config ? config->Id() : "";
}

void MiniTournamentManager::RequestDetailsFor(const BaseSlotsLogicController& logic) {
    if (const Ptr<MiniTournament> config = LiveConfigOf(logic)) RequestCurrentDetails(*config);
}

// No value means that no tournament is live for this bet or that its details aren't cached yet.
// With details, the result is "solo", the team's name in lower case, or an empty string if the
// player has no team in a team tournament.
std::optional<std::string> MiniTournamentManager::MiniTournamentTeam(const BaseSlotsLogicController& logic) const {
    const Ptr<MiniTournament> config = LiveConfigOf(logic);
    const Ptr<MiniTournamentDetailsTO> details = config ? GetDetails(config->CurrentDetailsId()) : nullptr;
    if (!details) return {};
    if (config->TournamentType() == MiniTournamentTypeEnum::Solo) return "solo";
    return details->MyTeamTO() ? Text::ToLower(details->MyTeamTO()->TeamName) : "";
}

List<CasinoGamesEnum> MiniTournamentManager::TeamMiniTournamentsCasinoGames() const {
    List<CasinoGamesEnum> games;
    for (const auto& [id, config] : miniTournamentConfigs)
        if (config->TournamentType() == MiniTournamentTypeEnum::Team)
            for (const CasinoGamesEnum game : config->Config().CasinoGamesEnums())
                if (!games.Contains(game)) games.Add(game);
    return games;
}

// `levels` is a pointer to a member of the config record, so the same search serves both
// `BetLevels` and `LauncherBetLevels`. Levels of all team tournaments with this game are merged.
List<std::int64_t> MiniTournamentManager::TeamLevels(CasinoGamesEnum game, Levels levels) const {
    List<std::int64_t> found;
    for (const auto& [id, config] : miniTournamentConfigs)
        if (config->TournamentType() == MiniTournamentTypeEnum::Team && config->Config().CasinoGamesEnums().Contains(game))
            for (const std::int64_t level : config->Config().*levels) AddSorted(found, level);
    return found;
}

List<std::int64_t> MiniTournamentManager::TeamMultipliers(CasinoGamesEnum game, Levels levels) const {
    List<std::int64_t> multipliers;
    if (const Ptr<SlotsConfigVO> row = GameEngine::GetConfigController<SlotsConfigConfigController>()->GetGameConfigVO(game))
        for (const std::int64_t level : TeamLevels(game, levels)) AddSorted(multipliers, row->GetMultiplierFromBetLevel(int(level)));
    // Two bet levels can have the same multiplier, which is then listed once, so the result may be
    // shorter than the list of levels. A game without a config row gives an empty list.
    return multipliers;
}

List<std::int64_t> MiniTournamentManager::FindBetMultipliersForGame(const SlotsConfigVO& game) const {
    return TeamMultipliers(game.CasinoGamesEnum(), &MiniTournamentTO::BetLevels);
}

List<std::int64_t> MiniTournamentManager::FindBetMultipliersForLauncher(CasinoGamesEnum game) const {
    List<std::int64_t> multipliers = TeamMultipliers(game, &MiniTournamentTO::LauncherBetLevels);
    if (!multipliers.IsEmpty()) return multipliers;
    multipliers = TeamMultipliers(game, &MiniTournamentTO::BetLevels);
    // Without launcher levels of their own, the tournaments offer their lowest usual bets: 1, 2,
    // 5, 10, 20 and 50 become 1, 2, 5 and 10. Taking the minimum keeps `Resize` from lengthening a
    // shorter list.
    multipliers.Resize(std::min(multipliers.Count(), LauncherBets));
    return multipliers;
}

bool MiniTournamentManager::IsBetLevelUnlocked(int playerLevel, int betLevelIndex, const SlotsConfigVO& game) const {
    const List<std::int64_t> levels = FindBetLevelsForGame(game.CasinoGamesEnum());
    // An index outside the tournaments' levels isn't restricted here, so it counts as unlocked.
    // That differs from the end of the method, where a bet level without an unlock level counts as
    // locked.
    if (!levels.HasIndex(betLevelIndex)) return true;
    List<std::int64_t> unlockLevels = GameSettings().BetLevelUnlockLevelsList();
    unlockLevels.AddRange(GameSettings().HighRollerBetLevelUnlockLevelsList());
    // Bet levels count from 1, and the high rollers' unlock levels follow the usual ones. With 10
    // usual entries, bet level 12 has index 11, which is the second entry for high rollers.
    const std::int64_t index = levels[betLevelIndex] - 1;
    return unlockLevels.HasIndex(index) && playerLevel >= unlockLevels[index];
}

Routine MiniTournamentManager::FetchingDetails(std::string configId, std::string detailsId) {
    constexpr int Gone = ServicesErrorCodes::MINI_TOURNAMENT_NOT_FOUND;
    auto fetch = MiniTournamentLeaderBoardService(
        detailsId, {.hasSpinner = false, .expectedError = Gone, .caller = "MiniTournamentManager.OnFetchDetailsFailed"});
    co_await fetch;
    if (fetch) co_return UpdateDetails(fetch->MiniTournamentDetailsTO, false);
    // Other errors say nothing about whether the tournament still exists, so they leave the config
    // and the cached details as they are. Only the code for a tournament that wasn't found leads
    // to the removal below.
    if (fetch.ResultCode() != Gone) co_return;

    miniTournamentConfigs.Remove(configId);
    miniTournaments.Remove(detailsId);
    Ptr<MiniTournamentDetailsTO> gone = fetch.Reply() ? fetch->MiniTournamentDetailsTO : nullptr;
    // Listeners get a details object in any case. If the reply has none, or one of another
    // tournament, a bare record stands in for it, with the id of the run and not that of the
    // config.
    if (!gone || !gone->IsOf(configId))
        gone = Create<MiniTournamentDetailsTO>(MiniTournamentDetailsTO{Create<MiniTournamentTO>(MiniTournamentTO{.Id = detailsId})});
    GameEngine::Dispatch<MiniTournamentEvent>(MiniTournamentEvent::MiniTournamentRemoved, gone);
}

void MiniTournamentManager::UpdateDetails(const Ptr<MiniTournamentDetailsTO>& details, bool playerContributed) {
    // The id is the cache's key, so details without one can't be stored, and no event is sent for
    // them.
    if (!details || details->Id().empty()) return;
    miniTournaments.Set(details->Id(), details);
    // The player's data include his prize, so fetch them after the tournament's end. The socket announces a prize only if he is at a
    // machine.
    if (details->Ranked())
        for (const auto& [id, config] : miniTournamentConfigs)
            if (details->IsOf(id)) FetchAfter(config->CurrentEndTime());
    GameEngine::Dispatch<MiniTournamentEvent>(MiniTournamentEvent::DetailsUpdated, details, playerContributed);
}

std::string MiniTournamentManager::WonMiniTournaments() const { return Records().WonMiniTournaments; }
void MiniTournamentManager::SetWonMiniTournaments(std::string_view entries) { Records().WonMiniTournaments = entries; }

// Takes over the list of prizes that the player can claim, but only at a machine. In the lobby he claims them, and a late reply might still
// have those that he has just claimed.
void MiniTournamentManager::TakeWonList(const std::string& entries, Ptr<MiniTournamentDetailsTO> details) {
    const bool isAtMachine = GameEngine::GetService<CasinoGamesManager>()->CurrentCasinoGame() != CasinoGamesEnum::None;
    // An unchanged list is dropped here, so the same news arriving by socket and by a check sends
    // one event.
    if (!isAtMachine || entries == WonMiniTournaments()) return;
    SetWonMiniTournaments(entries);
    GameEngine::Dispatch<MiniTournamentEvent>(MiniTournamentEvent::WonMiniTournamentsUpdated, std::move(details));
}

void MiniTournamentManager::OnMiniTournamentWin(Ptr<MiniTournamentWinSTO> message) {
    // The socket message has no details, so listeners of `WonMiniTournamentsUpdated` must expect
    // null. `CheckingForWin` passes the details it was started with.
    if (message->Message) TakeWonList(message->Message->mini_tournament_result, nullptr);
}

Routine MiniTournamentManager::CheckingForWin(Ptr<MiniTournamentDetailsTO> details) {
    auto check = MiniTournamentCheckForWinService(details->Id(), {.hasSpinner = false, .caller = "MiniTournamentManager.OnCheckWinFailed"});
    co_await check;
    // A failed check or an empty answer leaves the list alone, so neither can wipe out prizes that
    // are waiting to be claimed.
    if (check && !check->WonTournamentsIds.empty()) TakeWonList(check->WonTournamentsIds, details);
}

bool MiniTournamentManager::Claim(const std::string& detailsId, std::int64_t rank, std::int64_t reward) {
    // This must be read before the next line removes the entry. As the entry goes before the
    // server has replied, a second call for the same run returns false unless the list has been
    // renewed in between. The request itself is sent whatever the result is.
    const bool isDue = WonList::Has(WonMiniTournaments(), detailsId, WonList::Mini);
    SetWonMiniTournaments(WonList::Without(WonMiniTournaments(), detailsId, WonList::Mini));
    Start(Claiming(detailsId, rank, reward));
    return isDue;
}

// The server gets the run's id and the rank, while `reward` serves just for the analytics event.
// That event is recorded after a successful claim, and a reply without details leaves the team and
// type empty.
Routine MiniTournamentManager::Claiming(std::string detailsId, std::int64_t rank, std::int64_t reward) {
    auto claim = MiniTournamentClaimRewardService(detailsId, rank, {.hasSpinner = false, .caller = "TournamentResultView.OnClaimFail"});
    co_await claim;
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (!claim || !analytics) co_return;
    const Ptr<MiniTournamentDetailsTO> details = claim->MiniTournamentDetailsTO;
    const auto data = Create<AnalyticsData>();
    data->Set("mini_tournament_id", detailsId);
    data->Set("win_amount", reward);
    data->Set("mini_tournament_team", details ? details->MyTeam : "");
    data->Set("mini_tournament_type", details && details->MiniTournamentTO ? details->MiniTournamentTO->MiniTournamentType : "");
    analytics->RecordCustomEvent("claim_mini_tournament_reward", data);
}

}
