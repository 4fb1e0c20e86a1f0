// Brings two players together who search for a battle at the same stake, or a player and a bot. Nobody is charged before both are ready.
#include "backend/players/Account.h"
#include "backend/players/Bots.h"
#include "backend/slots/Machine.h"
#include "engine/core/values/Random.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/features/battles/CompetitiveGameInfoVO.h"
#include "game/features/battles/server/Battles.backend.h"
#include "game/features/tournaments/Tournaments.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr int LeastSearchMs = 3000, MostSearchMs = 5000, ReadyPatienceMs = 5000;

BattleSearch* SearchOf(BattleHall& hall, std::string_view playerId) {
    const int index = hall.Searches.FindIndex([&](const BattleSearch& search) { return search.PlayerId == playerId; });
    return index < 0 ? nullptr : &hall.Searches[index];
}

bool CanPayFor(const Call& call, const BattleSearch& search) {
    std::optional<Call> player = CallOf(call.Core(), search.PlayerId);
    return player && Account(*player).Stats().RegularCurrency >= search.Cost.TotalCost(search.Spins);
}

// Turns the player's request for a battle into a search for an opponent. Returns nothing if that battle isn't open to him.
std::optional<BattleSearch> SearchFor(Call& call, const CompititiveRequestGameSTOData& request) {
    GameConfig& config = call.Config();
    const Ptr<TournamentTO> arena = RunningTournament(call, TournamentDataSource::Battle);
    const Ptr<SlotsConfigVO> game = config.Rows<SlotsConfigVO>("SlotsConfig").Get(request.BaseGameId);
    const auto row = game ? config.Rows<CompetitiveGameInfoVO>("CompetitiveGamesInfo").Get(game->CompetitiveGameInfoId) : nullptr;
    if (!arena || !row || !arena->CasinoGameList.Contains(game->GameEnum) || request.Spins != arena->NoOfSpins) return std::nullopt;

    const MachinePlan& plan = Machine::OfRow(call.Core().Options().cookedFolder, game->Id).plan;
    const int level = Account(call).Stats().Level;
    for (const CompetitiveGameCostInfo& tier :
         CompetitiveGameCostInfo::Tiers({config.Setting("CompetitiveMultipliers"), config.Setting("CompetitiveGameGemCost"),
                                         config.Setting("CompetitiveBetLockLevels"), config.Setting("CompetitiveRanksEconomy"),
                                         config.WholeSetting("CompetitiveMinBet")}))
        // A machine calculates its wins from its own minimum bet, so it can be played only for a stake with the same minimum bet.
        if (tier.BetMultiplier == request.Multiplier && tier.MinBet == plan.minBets.First() && level >= tier.UnlockLevel &&
            level >= row->UnlockLevel)
            return BattleSearch{.PlayerId = call.Player().Id(), .Title = plan.title, .Cost = tier, .Spins = request.Spins};
    return std::nullopt;
}

void AskIfReady(const Call& call, BattleSearch& search, const std::string& opponentId) {
    search.OpponentId = opponentId;
    search.DueAt = call.Now() + ReadyPatienceMs;
    PushToFighter(call, search.PlayerId, CorvaneSocketsEventsEnum::GAME_START_PLAYER_READY_REQUEST);
}

void LookForOpponent(const Call& call, BattleHall& hall, BattleSearch& search) {
    search.OpponentId.clear();
    search.IsReady = false;
    search.DueAt = call.Now() + Random().Range(LeastSearchMs, MostSearchMs);
    for (BattleSearch& other : hall.Searches)
        if (&other != &search && other.OpponentId.empty() && other.Cost == search.Cost && other.Spins == search.Spins) {
            AskIfReady(call, other, search.PlayerId);
            return AskIfReady(call, search, other.PlayerId);
        }
}

// Ends the player's search. If an opponent was found for him, that opponent's search goes on.
bool EndSearch(const Call& call, const std::string& playerId) {
    if (!call.Core().Store().Shared().Peek<BattleHall>().Searches.Any([&](const auto& search) { return search.PlayerId == playerId; }))
        return false;
    const Ptr<BattleHall> hall = BattleHallOf(call);
    const std::string opponentId = SearchOf(*hall, playerId)->OpponentId;
    hall->Searches.RemoveAll([&](const BattleSearch& search) { return search.PlayerId == playerId; });
    if (BattleSearch* left = SearchOf(*hall, opponentId)) LookForOpponent(call, *hall, *left);
    return true;
}

void FailSearch(const Call& call, const std::string& playerId, const char* reason) {
    EndSearch(call, playerId);
    PushToFighter(call, playerId, CorvaneSocketsEventsEnum::GAME_START_ERROR, JsonValue::Object({{"Message", reason}}));
}

void FindMatch(Call& call, const JsonValue& data) {
    using enum CorvaneSocketErrorCodesEnum;
    const std::string& playerId = call.Player().Id();
    const Ptr<BattleHall> hall = BattleHallOf(call);
    const auto error = hall->IsSuspended ? COMPETITIVE_DISABLED : BattleOf(call) ? PLAYER_ALREADY_IN_GAME : NO_ERROR;
    if (error != NO_ERROR)
        return PushToFighter(call, playerId, CorvaneSocketsEventsEnum::ERROR,
                             JsonValue::Object({{"PID", playerId}, {"Error", int(error)}}));

    // Ends the player's former search, if any: the client asks again after its socket has broken.
    EndSearch(call, playerId);
    const std::optional<BattleSearch> search = SearchFor(call, *FromJsonValue<CompititiveRequestGameSTOData>(data));
    if (!search || !CanPayFor(call, *search)) return FailSearch(call, playerId, "That battle is not open to this player");
    LookForOpponent(call, *hall, hall->Searches.Add(*search));
}

BattleSearch BotsSearch(const Call& call, const BattleSearch& players) {
    const auto& rows = call.Config().Rows<CompetitiveGameInfoVO>("CompetitiveGamesInfo");
    const auto games = rows.Values().Where([](const auto& row) { return row->DisplayOrder != 0; });
    return {.PlayerId = players.OpponentId, .Title = Random().Pick(games)->Id, .Cost = players.Cost, .Spins = players.Spins};
}

void TakeReadiness(Call& call, const JsonValue& data) {
    const Ptr<BattleHall> hall = BattleHallOf(call);
    BattleSearch* own = SearchOf(*hall, call.Player().Id());
    if (!own || own->OpponentId.empty()) return;
    if (!FromJsonValue<OutboundValidatePlayerReadyMessage>(data)->IsReady) return void(EndSearch(call, call.Player().Id()));
    own->IsReady = true;
    const BattleSearch* other = SearchOf(*hall, own->OpponentId);
    if (other && !other->IsReady) return;

    const BattleSearch first = *own, second = other ? *other : BotsSearch(call, first);
    for (const BattleSearch& search : {first, second})
        if (PlayerStore::IsPlayerId(search.PlayerId) && !CanPayFor(call, search))
            return FailSearch(call, search.PlayerId, "The stake is above the balance");
    hall->Searches.RemoveAll(
        [&](const BattleSearch& search) { return search.PlayerId == first.PlayerId || search.PlayerId == second.PlayerId; });
    BeginBattle(call, first, second);
}

// Picks a bot as the player's opponent, if possible one with another profile picture than his, as the two are shown side by side.
std::string RivalOf(const Call& call, const std::string& playerId) {
    const std::string own = CallOf(call.Core(), playerId).value().Player().Get<PlayerStatsTO>()->ProfileImage;
    const Bots bots(call);
    Bot rival;
    for (int attempt = 0; attempt < 9 && (rival.id.empty() || rival.avatar == own); ++attempt)
        rival = bots.Numbered(Random().Index(Bots::Count));
    return rival.id;
}

const TickHook overdueSearches([](BackendCore& core) {
    const Call call(core);
    const BattleHall& known = core.Store().Shared().Peek<BattleHall>();
    const int due = known.Searches.FindIndex([&](const BattleSearch& search) {
        const bool waitsForPlayer = search.OpponentId.empty() && known.BotFate == BattleBotFate::absent;
        return !search.IsReady && !waitsForPlayer && search.DueAt <= call.Now();
    });
    if (due < 0) return;
    const Ptr<BattleHall> hall = BattleHallOf(call);
    BattleSearch& search = hall->Searches[due];
    if (search.OpponentId.empty()) AskIfReady(call, search, RivalOf(call, search.PlayerId));
    else FailSearch(call, std::string(search.PlayerId), "The player did not answer");
});

void CancelSearch(Call& call, const JsonValue&) {
    PushToFighter(call, call.Player().Id(), CorvaneSocketsEventsEnum::CANCEL_FIND_MATCH_RESPONSE,
                  JsonValue::Object({{"Success", EndSearch(call, call.Player().Id())}}));
}

void ForgetSearch(Call& call, const JsonValue&) { EndSearch(call, call.Player().Id()); }

const SocketMessage searchMessages[] = {{int(CorvaneSocketsEventsEnum::REQUEST_MATCH), FindMatch},
                                        {int(CorvaneSocketsEventsEnum::GAME_START_PLAYER_READY_RESPONSE), TakeReadiness},
                                        {int(CorvaneSocketsEventsEnum::CANCEL_FIND_MATCH), CancelSearch},
                                        {SocketMessage::Disconnected, ForgetSearch}};

}

}
