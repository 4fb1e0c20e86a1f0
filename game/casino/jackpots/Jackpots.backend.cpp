// Lets bets feed the jackpots' pools, pays out the jackpots, and tells all connected players of the amounts.
#include "backend/Launches.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "backend/players/Bots.h"
#include "backend/players/ProfileHook.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "engine/core/files/Digest.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/casino/jackpots/Pool.backend.h"
#include "game/data/gateway/CorvaneSocketsEventsEnum.h"

namespace Com::Velquor::Server {

namespace {

using namespace Corvane::Backend;
using Corvane::CorvaneSocketsEventsEnum;

// How often the bots bet for the jackpots, and the players are told how much each jackpot holds.
constexpr std::int64_t RoundMs = 2000;
// If no player has been connected for longer than this, the time `QuietStartMs` begins anew.
constexpr std::int64_t LongestBreakMs = 60'000;
// For this time after the first player has connected, no bot wins a machine's jackpot. Otherwise each start of the game could begin with a
// toast about it.
constexpr std::int64_t QuietStartMs = 120'000;
// The PoolId of a mystery jackpot: it says in which part of the game the jackpot can be won.
constexpr std::string_view LobbyRoom = "Lobby", HighRollerRoom = "HighRoller", BattleRoom = "Battle";

// What players must still be told about the shared pools, and when the bots last played.
struct JackpotNews {
    std::int64_t LastRoundAt = 0, WatchedSince = 0;
    // `IsStill`: a developer has stopped the bots' bets. `HasChanged`: a jackpot was won or changed by a command since players were last
    // told the amounts.
    bool IsStill = false, HasChanged = false;
    List<Ptr<ProgressivesMessageWinEntry>> Wins;

    FIELDS(JackpotNews, void, LastRoundAt, WatchedSince, IsStill, HasChanged, Wins)
};

// The mystery jackpot that a developer wants his player's next spin to win.
struct AskedMystery {
    std::string RowId;

    FIELDS(AskedMystery, void, RowId)
};

Ptr<JackpotNews> NewsOf(const Call& call) { return call.Core().Store().Shared().Get<JackpotNews>(); }
bool IsStill(const Call& call) { return call.Core().Store().Shared().Peek<JackpotNews>().IsStill; }

// How many coins all bots together bet in a second on games that can win this jackpot. If they bet more, the jackpot would grow faster than
// the number on the screen can count up.
std::int64_t CrowdOf(const SlotsProgressivesDataVO& row) {
    return !Pool::IsMystery(row) ? 4000 : row.PoolId == HighRollerRoom ? 500'000 : 50'000;
}

// What the client was last told about the mystery jackpots: `Runs` has the number of each jackpot's run, and `Launch` the id of the game's
// start. If either has changed, the reply to the next spin tells the client again.
struct ToldMysteries {
    bool operator==(const ToldMysteries&) const = default;

    std::string Launch;
    List<std::int64_t> Runs;

    FIELDS(ToldMysteries, void, Launch, Runs)
};

JsonValue SharedAmounts(const Call& call) {
    Dictionary<std::string, ProgressivesMessagePoolValuesEntry> byTag;
    for (const auto& [id, row] : Pool::Rows(call)) {
        if (Pool::IsOwn(*row)) continue;
        ProgressivesMessagePoolValuesEntry& entry = byTag.Ensure(row->PoolTag);
        entry.PoolTag = row->PoolTag;
        entry.Values.Add({row->JackpotType, Pool(call, *row).Amount()});
    }
    return JsonValue::Object({{"Values", JsonValueOf(byTag.Values())}});
}

Ptr<ProgressivesDataTO> OwnAmounts(const Call& call) {
    ProgressivesDataTO own{.LocalProgressivesMapKeys = List<std::string>()};
    for (const std::string& id : call.Player().Keys<PoolState>()) {
        const Ptr<SlotsProgressivesDataVO> row = Pool::Rows(call).Get(id);
        if (!row || !Pool::IsOwn(*row)) continue;
        own.LocalProgressivesMapKeys->Add(id);
        own.LocalProgressivesMapVals.Add(Pool(call, *row).Size());
    }
    return Create<ProgressivesDataTO>(std::move(own));
}

// What a reply tells about jackpots: the amounts of the player's own ones, and which mystery jackpots are running or come next. The amounts
// of shared jackpots are sent by socket.
ProgressivesSlice JackpotsOf(const Call& call) {
    using Rooms = CurrentMysteryProgressiveTO;
    Rooms running{MysteryConfigs(), MysteryConfigs(), MysteryConfigs()}, next = running;
    for (const auto& [id, row] : Pool::Rows(call)) {
        if (!Pool::IsMystery(*row)) continue;
        const Pool pool(call, *row);
        const auto room = row->PoolId == HighRollerRoom ? &Rooms::HighRoller : row->PoolId == BattleRoom ? &Rooms::Battle : &Rooms::Lobby;
        if (pool.IsOpen()) (running.*room)->Add(pool.Config());
        if (const auto config = pool.NextConfig()) (next.*room)->Add(config);
    }
    return {OwnAmounts(call), Create<Rooms>(std::move(running)), Create<Rooms>(std::move(next))};
}

ToldMysteries MysteriesToTell(const Call& call) {
    ToldMysteries now{LatestLaunch(call.Player())};
    for (const auto& [id, row] : Pool::Rows(call)) {
        if (!Pool::IsMystery(*row)) continue;
        const Pool pool(call, *row);
        now.Runs.AddRange({pool.Run(), pool.IsOpen()});
    }
    return now;
}

// Empties the pool for a winner, and returns the coins that it held. `seed` is what the jackpot pays besides, if that depends on the bet.
// It is already paid, so it only counts in the sum that other players are told.
std::int64_t WinPool(const Call& call, Pool& pool, ProgressivesMessageWinEntry winner, std::int64_t seed) {
    if (Pool::IsMystery(pool.row)) winner.mysteryProgressiveConfigId = pool.Config()->Id;
    const std::int64_t size = pool.Empty();
    winner.WonVoId = pool.row.Id;
    winner.Amount = Saturate::Add(size, seed);
    NewsOf(call)->HasChanged = true;
    if (pool.row.SendNotification) NewsOf(call)->Wins.Add(Create<ProgressivesMessageWinEntry>(winner));
    return size;
}

std::int64_t PlayerWins(Call& call, Pool& pool, const Spin& spin) {
    const Corvane::PlayerStatsTO& stats = Account(call).Stats();
    // Sends the amounts before the pool is emptied, so that the player's meter stops at what he has won.
    if (!Pool::IsOwn(pool.row))
        call.Core().Sockets().Push(stats.PlayerId, int(CorvaneSocketsEventsEnum::PROGS_VALUES), SharedAmounts(call));
    return WinPool(call, pool,
                   {.PID = stats.PlayerId,
                    .Callsign = stats.CallSign,
                    .GameId = spin.machine.plan.title,
                    .FBId = stats.FacebookId ? ToText(stats.FacebookId) : "",
                    .ProfileImage = stats.ProfileImage},
                   pool.row.IsDynamicSeed ? Saturate::Multiply(pool.row.PoolSeed, spin.round.multiplier) : 0);
}

bool PlaysForMystery(const Call& call, const Pool& pool, const Spin& spin) {
    const bool isHighRoller = spin.record.LobbyType == NameOf(Corvane::LobbyTypeEnum::HRR);
    const std::string_view room = isHighRoller ? HighRollerRoom : spin.IsInBattle() ? BattleRoom : LobbyRoom;
    if (pool.row.PoolId != room || !pool.IsOpen()) return false;
    if (!pool.Games().IsEmpty() && !pool.Games().Contains(spin.machine.plan.title)) return false;
    if (room == BattleRoom) return true; // in a battle, even the lowest bet can win a mystery jackpot
    const std::string& levels =
        call.Config().Setting(isHighRoller ? "HighRollerBetLevelsToUnlockMysteryProgressives" : "BetLevelsToUnlockMysteryProgressives");
    return Text::Split(levels, '&').Contains(ToText(spin.BetLevel()));
}

// Whether the client can show a mystery jackpot that this spin wins. It shows one while it counts up the spin's win, but not for a
// purchase, after a wheel or another jackpot, or while a feature goes on.
bool CanShowMystery(const Spin& spin) {
    return spin.kind == Spin::Kind::Ordinary && spin.step.wheel.empty() && spin.jackpotsWon.IsEmpty() && !spin.round.IsOpen();
}

// Adds a share of the bet to each mystery jackpot that can be won in this room, on this machine and with this bet. The spin can win only
// the largest of them, as the player's meter shows that one. Chips of a tournament can win, but add nothing.
void PlayForMysteries(Call& call, Spin& spin) {
    const std::string asked = call.Player().Has<AskedMystery>() ? call.Player().Peek<AskedMystery>().RowId : "";
    std::optional<Pool> best;
    for (const auto& [id, row] : Pool::Rows(call)) {
        if (!Pool::IsMystery(*row)) continue;
        Pool pool(call, *row);
        if (!PlaysForMystery(call, pool, spin)) continue;
        if (!spin.IsForChips()) pool.Feed(spin.cost);
        if (!best || id == asked || (best->row.Id != asked && pool.Size() > best->Size())) best.emplace(pool);
    }
    if (!best || !CanShowMystery(spin)) return;
    const bool isAsked = best->row.Id == asked;
    if (!isAsked && (IsStill(call) || !best->FallsToPlayer(spin.cost))) return;
    if (isAsked) call.Player().Remove<AskedMystery>();
    spin.record.MysteryProgressiveVoId = best->row.Id;
    spin.record.MysteryProgressiveConfigTO = JsonValueOf(*best->Config());
    spin.record.MysteryProgressivesWins = PlayerWins(call, *best, spin);
}

// Adds a part of the bet to the pools of the machine's jackpots, and pays the pools of those that this spin has won. The coins with which
// these jackpots start are already paid. Chips of a tournament neither feed nor empty the pools.
void SettleJackpots(Call& call, Spin& spin) {
    if (spin.cost > 0) PlayForMysteries(call, spin);
    for (const auto& [id, row] : Pool::Rows(call)) {
        if (Pool::IsMystery(*row) || spin.IsForChips() || row->BaseSlotConfigId != spin.machine.plan.title || row->Increment <= 0) continue;
        Pool pool(call, *row);
        pool.Feed(spin.cost);
        if (spin.jackpotsWon.Contains(id))
            spin.record.ProgressivesWins = Saturate::Add(spin.record.ProgressivesWins, PlayerWins(call, pool, spin));
    }
}

// Tells the client how much the player's own jackpots hold, and which mystery jackpots are running if that has changed since it was last
// told. If this spin has won a mystery jackpot, a later spin tells of the change, as the player must still see that jackpot on his meter
// while the reels turn.
void AnswerJackpots(Call& call, const Spin& spin, JsonValue& reply) {
    const ToldMysteries now = MysteriesToTell(call);
    const bool areNew = now.Launch.empty() || call.Player().Peek<ToldMysteries>() != now;
    if (!areNew || spin.kind == Spin::Kind::Purchase || spin.record.MysteryProgressivesWins > 0)
        return AddSlice(reply, ProgressivesSlice{OwnAmounts(call)});
    *call.Player().Get<ToldMysteries>() = now;
    AddSlice(reply, JackpotsOf(call));
}

const SpinHook jackpotSpins({.settle = SettleJackpots, .answer = AnswerJackpots});

const PlayerPayloadHook jackpotPayload([](Call& call, Corvane::FetchPlayerServiceResponse& payload) {
    payload.Slices.Add(JackpotsOf(call));
    call.Player().Remove<ToldMysteries>(); // the payload may not reach the client, so the next spin tells of the jackpots again
});

GetPlayerProgressivesDataServiceResponse GetProgressivesData(Call& call) {
    GetPlayerProgressivesDataServiceResponse reply;
    reply.PlayerTO = Create<Corvane::PlayerStatsTO>(Account(call).Stats());
    reply.ProgressivesDataTO = OwnAmounts(call);
    return reply;
}
const ServiceMethod getProgressivesData("playerService/getProgressivesData", GetProgressivesData);

void BotWins(const Call& call, Pool& pool) {
    Random random;
    const Bot bot = Bots(call).Numbered(random.Index(Bots::Count));
    const std::string& cooked = call.Core().Options().cookedFolder;
    const std::string game = !Pool::IsMystery(pool.row) ? pool.row.BaseSlotConfigId
                                                        : random.Pick(pool.Games().IsEmpty() ? Machine::Titles(cooked) : pool.Games());
    const std::int64_t seed = pool.row.IsDynamicSeed ? pool.row.PoolSeed * random.Pick(Machine::OfTitle(cooked, game).plan.multipliers) : 0;
    const std::int64_t size =
        WinPool(call, pool, {.PID = bot.id, .Callsign = bot.callSign, .GameId = game, .ProfileImage = bot.avatar}, seed);
    if (std::optional<Call> winner = CallOf(call.Core(), bot.id)) Account(*winner).CountJackpot(Saturate::Add(size, seed));
}

// Shows a made-up jackpot in a bot's profile as its largest one, unless the bot has really won more.
const ProfileHook botsJackpots([](Call& call, Corvane::LoadPlayerProfileServiceResponse& profile) {
    if (const std::optional<Bot> bot = Bots(call).Find(call.Player().Id()))
        profile.BiggestJackpotWon =
            std::max(profile.BiggestJackpotWon, bot->level * Random(Digest::Crc32(bot->id)).RangeLong(5'000, 60'000));
});

void PlayRound(const Call& call) {
    const bool isQuiet = call.Now() - NewsOf(call)->WatchedSince < QuietStartMs;
    for (const auto& [id, row] : Pool::Rows(call)) {
        if (Pool::IsOwn(*row)) continue;
        Pool pool(call, *row);
        const auto bets = std::int64_t(double(CrowdOf(*row) * RoundMs) / 1000 * Random().Range(0.7f, 1.3f));
        pool.Feed(bets);
        if ((Pool::IsMystery(*row) || !isQuiet) && pool.FallsToCrowd(bets, CrowdOf(*row))) BotWins(call, pool);
    }
}

// Every `RoundMs` while a player is connected, lets the bots bet for the jackpots, and tells all players the new amounts and who has won.
const TickHook jackpotRounds([](BackendCore& core) {
    const Call call(core);
    const JackpotNews& known = core.Store().Shared().Peek<JackpotNews>();
    const std::int64_t passed = call.Now() - known.LastRoundAt;
    const bool isWatched = core.Sockets().Count() > 0, isRoundDue = isWatched && std::abs(passed) >= RoundMs;
    if (!isRoundDue && known.Wins.IsEmpty()) return;

    const Ptr<JackpotNews> news = NewsOf(call);
    if (!isWatched) return news->Wins.Clear();
    if (isRoundDue) {
        news->LastRoundAt = call.Now();
        if (std::abs(passed) > LongestBreakMs) news->WatchedSince = call.Now();
        if (!news->IsStill) PlayRound(call);
        else if (!news->HasChanged) return;
        news->HasChanged = false;
    }

    for (const auto& winner : std::exchange(news->Wins, {}))
        core.Sockets().PushToAll(int(CorvaneSocketsEventsEnum::PROGS_WIN), JsonValue::Object({{"Winner", JsonValueOf(*winner)}}));
    core.Sockets().PushToAll(int(CorvaneSocketsEventsEnum::PROGS_VALUES), SharedAmounts(call));
});

const SocketMessage jackpotGreeting(SocketMessage::Connected, [](Call& call, const JsonValue&) {
    call.Core().Sockets().Push(call.Player().Id(), int(CorvaneSocketsEventsEnum::PROGS_VALUES), SharedAmounts(call));
});

const DevCommand jackpotCommand("jackpot <still | live | win <row> | next <row> | add <row> <coins>>",
                                [](Call& call, const DevCommand::Words& words) {
                                    const std::string& verb = words[0];
                                    if (verb == "still" || verb == "live") {
                                        NewsOf(call)->IsStill = verb == "still";
                                        return std::string("ok");
                                    }
                                    Pool pool(call, call.Config().Row<SlotsProgressivesDataVO>("SlotsProgressivesData", words[1]));
                                    if (verb == "add") pool.Add(double(Parse::Long(words[2]).value())), NewsOf(call)->HasChanged = true;
                                    else if (verb == "win" && !Pool::IsOwn(pool.row) && pool.IsOpen()) BotWins(call, pool);
                                    else if (verb == "next" && Pool::IsMystery(pool.row))
                                        call.Player().Get<AskedMystery>()->RowId = pool.row.Id;
                                    else Throw(Format("{0} cannot do that", pool.row.Id));
                                    return Format("{0} holds {1:n0}", pool.row.Id, pool.Size());
                                });

}

}
