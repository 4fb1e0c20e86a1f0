// Runs the battles, from taking the stakes to paying the winnings. If a player leaves, the backend plays his spins for him, so he can still
// win.
#include "game/features/battles/server/Battles.backend.h"

#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "backend/players/Bots.h"
#include "backend/slots/BattleReferee.h"
#include "backend/slots/SlotGame.h"
#include "backend/slots/SlotsService.h"
#include "game/GameModeEnum.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/services/SlotsServiceResponse.h"
#include "game/features/emotes/EmotesRecords.h"
#include "game/features/leaderboards/Seasons.backend.h"
#include "game/features/tournaments/Tournaments.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// A player has left if nothing has been heard of him for `SilenceMs`, or if no spin has come for `StandstillMs`.
constexpr std::int64_t SilenceMs = 60'000, StandstillMs = 180'000;
// How long the battle's end waits for a player's machine to show his last result.
constexpr std::int64_t ShowingMs = 20'000;
constexpr int BotsFirstSpinMs = 7000, BotsSpinMs = 4000, BotsFreeSpinMs = 1500;
constexpr int BigWinBets = 5;

// What became of the player's last battle. Every `FetchPlayerServiceResponse` repeats it until his client reports that he has seen it.
struct LastBattle {
    Ptr<CompetitiveGameInfoSTO> Record;
    std::string Title;
    bool IsTold = false;
    std::int64_t Refund = 0;

    FIELDS(LastBattle, void, Record, Title, IsTold, Refund)
};

bool IsBot(const BattleSide& side) { return !PlayerStore::IsPlayerId(side.PlayerId); }
Call CallOfSide(const Call& call, const BattleSide& side) { return CallOf(call.Core(), side.PlayerId).value(); }
const Machine& MachineOfSide(const Call& call, const BattleSide& side) {
    return Machine::OfTitle(call.Core().Options().cookedFolder, side.Title);
}

BattleSide& SideOf(RunningBattle& battle, std::string_view playerId) { return battle.Sides[battle.Sides[0].PlayerId == playerId ? 0 : 1]; }

template <class Record>
void PushRecord(const Call& call, const std::string& playerId, CorvaneSocketsEventsEnum event, const Record& record) {
    PushToFighter(call, playerId, event, JsonValueOf(record));
}

void SendEmote(const Call& call, const RunningBattle& battle, const std::string& senderId, const std::string& emoteId) {
    PushToFighter(call, battle.Record.OpponentOf(senderId)->PlayerId, CorvaneSocketsEventsEnum::EMOTE_OUT_OF_SERVER,
                  JsonValue::Object({{"PID", senderId}, {"EmoteVoId", emoteId}}));
}

// The start of a battle

void TakeStake(Call& player, const BattleSearch& search) {
    const int betLevel = Text::Split(player.Config().Setting("CompetitiveMultipliers"), '&').IndexOf(ToText(search.Cost.BetMultiplier)) + 1;
    const std::int64_t stake = search.Cost.TotalCost(search.Spins);
    Account account(player);
    account.Bet(stake, betLevel >= player.Config().WholeSetting("CompetitiveMinimumBetLevelToEarnGems"));
    account.AppendPremiumCurrency(-search.Cost.GemCost);
    account.Stats().TotalBattleBets = Saturate::Add(account.Stats().TotalBattleBets, stake);
}

void Enlist(const Call& call, RunningBattle& battle, const BattleSearch& search) {
    BattleSide& side = battle.Sides.Add({.PlayerId = search.PlayerId, .Title = search.Title, .HeardAt = call.Now(), .MovedAt = call.Now()});
    Call player = CallOfSide(call, side);
    *side.Session = {
        .title = side.Title, .lobbyType = std::string(NameOf(LobbyTypeEnum::Battle)), .seed = std::int64_t(Random().NextBits() >> 1)};
    if (IsBot(side)) {
        SeasonBattleBot(player);
        side.NextMoveAt = call.Now() + BotsFirstSpinMs;
    } else {
        TakeStake(player, search);
    }
    CompetitivePlayerInfo& entry = *battle.Record.PlayersInfo.Add(Create<CompetitivePlayerInfo>());
    entry.GameId = battle.Record.GameId;
    entry.PlayerId = side.PlayerId;
    entry.LastUpdate = call.Now();
    entry.SlotsGameEnum = call.Config().Row<SlotsConfigVO>("SlotsConfig", MachineOfSide(call, side).plan.modes.First().id).GameEnum;
    entry.ShowStanding(Account(player).Stats());
}

void CountBattleSpin(const Call& call, RunningBattle& battle, BattleSide& side, const Spin& spin) {
    CompetitivePlayerInfo& entry = *battle.Record.InfoOf(side.PlayerId);
    const BaseSlotDataSTO& wins = spin.record;
    const RoundState& round = spin.round;
    const bool isInFeature = round.IsOpen() && !round.mode.empty();
    entry.CurrentSpin += spin.cost > 0;
    entry.LastMatchesWin = wins.MatchesWins;
    entry.LastTotalAdditionalWins = wins.TotalAdditionalPay;
    entry.LastJackpotWin = Saturate::Add(wins.ProgressivesWins, wins.MysteryProgressivesWins);
    entry.CurrentBalance = Saturate::Add(entry.CurrentBalance, wins.WinningsWithMystery());
    entry.WonFreeGame = isInFeature && spin.IsInBaseGame();
    entry.CurrentFreeSpin = isInFeature ? round.spinsPlayed : 0;
    entry.TotalFreeSpins = isInFeature ? round.spinsPlayed + round.spinsLeft : 0;
    entry.IsDone = entry.CurrentSpin >= battle.Record.Spins && !round.IsOpen();
    battle.Record.LastUpdate = entry.LastUpdate = std::max(entry.LastUpdate + 1, call.Now());
    side.HeardAt = side.MovedAt = call.Now();
}

void TellOpponent(const Call& call, const RunningBattle& battle, const BattleSide& side) {
    PushRecord(call, battle.Record.OpponentOf(side.PlayerId)->PlayerId, CorvaneSocketsEventsEnum::SPIN_UPDATE_MSG,
               *battle.Record.InfoOf(side.PlayerId));
}

// Plays a spin for a bot, or for a player who is away. The spin doesn't count for quests or other features: no reply could tell the player
// about it.
void SpinFor(const Call& call, RunningBattle& battle, BattleSide& side) {
    const bool winsNothing = IsBot(side) && BattleHallOf(call)->BotFate != BattleBotFate::usual;
    SlotGame game(MachineOfSide(call, side), *side.Session, *side.States, [&](Spin& spin) {
        if (winsNothing) spin.record.MatchesWins = spin.record.TotalAdditionalPay = spin.record.ProgressivesWins = 0;
    });
    CountBattleSpin(call, battle, side, game.Play(game.NextMode(), {battle.Record.BetMultiplier}));
}

void MoveBot(const Call& call, RunningBattle& battle, BattleSide& bot) {
    SpinFor(call, battle, bot);
    Random mood;
    bot.NextMoveAt = call.Now() + (bot.Session->round ? BotsFreeSpinMs : mood.Range(BotsSpinMs - 800, BotsSpinMs + 800));
    TellOpponent(call, battle, bot);

    const CompetitivePlayerInfo& entry = *battle.Record.InfoOf(bot.PlayerId);
    bot.HasSeenAll = entry.IsDone;
    const bool isLucky = entry.WonFreeGame || entry.LastMatchesWin >= BigWinBets * battle.Cost.BetPerSpin();
    const bool isBehind = entry.CurrentBalance < battle.Record.OpponentOf(bot.PlayerId)->CurrentBalance;
    const char* emote = entry.CurrentSpin == 1 && !bot.Session->round ? "goodLuck"
                        : isLucky                                     ? "party"
                        : entry.IsDone                                ? isBehind ? "wellPlayed" : "cool"
                                                                      : nullptr;
    if (emote && mood.Chance(0.6)) SendEmote(call, battle, bot.PlayerId, emote);
}

void PlayOut(const Call& call, RunningBattle& battle, BattleSide& side) {
    while (side.Session->round || battle.Record.InfoOf(side.PlayerId)->CurrentSpin < battle.Record.Spins) SpinFor(call, battle, side);
    side.HasSeenAll = true;
    TellOpponent(call, battle, side);
}

// The end of a battle

void Dismiss(const Call& call, const RunningBattle& battle, const BattleSide& side) {
    Call player = CallOfSide(call, side);
    LastBattle& last = *player.Player().Get<LastBattle>();
    last = {.Record = battle.Record.IsDecided() ? Create<CompetitiveGameInfoSTO>(battle.Record) : nullptr,
            .Title = side.Title,
            .Refund = last.Refund};
}

void Decide(const Call& call, RunningBattle& battle) {
    CompetitiveGameInfoSTO& record = battle.Record;
    const BattleBotFate fate = BattleHallOf(call)->BotFate;
    for (const BattleSide& side : battle.Sides)
        if (IsBot(side) && (fate == BattleBotFate::win || fate == BattleBotFate::tie))
            record.InfoOf(side.PlayerId)->CurrentBalance =
                record.OpponentOf(side.PlayerId)->CurrentBalance + (fate == BattleBotFate::win ? battle.Cost.BetPerSpin() : 0);

    const CompetitivePlayerInfo &first = *record.PlayersInfo[0], &second = *record.PlayersInfo[1];
    record.IsTie = first.CurrentBalance == second.CurrentBalance;
    if (!record.IsTie) record.WinnerId = (first.CurrentBalance > second.CurrentBalance ? first : second).PlayerId;
}

void PayFighter(const Call& call, const RunningBattle& battle, const BattleSide& side) {
    Call player = CallOfSide(call, side);
    Account account(player);
    PlayerStatsTO& stats = account.Stats();
    const std::int64_t payout = battle.Record.PayoutOf(side.PlayerId);
    account.Win(payout);
    stats.TotalBattleWins = Saturate::Add(stats.TotalBattleWins, payout);
    ++stats.BattlesPlayed;
    if (battle.Record.WinnerId == side.PlayerId) {
        ++stats.BattlesWon;
        stats.BiggestBattleWin = std::max(stats.BiggestBattleWin, payout);
        stats.HighestShields = std::max(stats.HighestShields, stats.Shields += battle.Cost.WinRank);
        if (!IsBot(side)) {
            ScoreInTournament(player, TournamentDataSource::Battle, battle.Cost.WinRank);
            ScoreInSeason(player, LeaderboardType::Battle, battle.Cost.WinRank);
        }
    } else if (!battle.Record.IsTie) {
        ++stats.BattlesLost;
        stats.Shields = std::max<std::int64_t>(0, stats.Shields - battle.Cost.LossRank);
    }
    battle.Record.InfoOf(side.PlayerId)->ShowStanding(stats);
}

void EndIfOver(const Call& call, const Ptr<RunningBattle>& battle) {
    if (!battle->Sides.All([](const BattleSide& side) { return side.HasSeenAll; })) return;
    Decide(call, *battle);
    for (const BattleSide& side : battle->Sides) PayFighter(call, *battle, side);
    for (const BattleSide& side : battle->Sides)
        if (!IsBot(side)) Dismiss(call, *battle, side);
    BattleHallOf(call)->Battles.Remove(battle);
    // Tell all devices of a player, as he may have the battle open on two of them.
    for (const BattleSide& side : battle->Sides)
        call.Core().Sockets().Push(side.PlayerId, int(CorvaneSocketsEventsEnum::GAME_COMPLETED_MSG), JsonValueOf(battle->Record));
}

// Ends a battle without a result, and pays the stakes back. The client restarts when it hears that its battle isn't valid, and then shows
// the refund.
void CallOff(const Call& call, const Ptr<RunningBattle>& battle) {
    const std::int64_t stake = battle->Cost.TotalCost(battle->Record.Spins);
    for (const BattleSide& side : battle->Sides) {
        if (IsBot(side)) continue;
        Call player = CallOfSide(call, side);
        Account(player).Win(stake);
        Account(player).AppendPremiumCurrency(battle->Cost.GemCost);
        player.Player().Get<LastBattle>()->Refund += stake;
        Dismiss(call, *battle, side);
    }
    BattleHallOf(call)->Battles.Remove(battle);
    for (const BattleSide& side : battle->Sides)
        PushToFighter(call, side.PlayerId, CorvaneSocketsEventsEnum::VALIDATE_ONGOING_GAME_RESPONSE,
                      JsonValue::Object({{"GameId", battle->Record.GameId}, {"IsValid", false}}));
}

// What the backend does for bots and for players who have left

enum class BattleChore { None, MoveBot, PlayOut };

BattleChore ChoreFor(const Call& call, const BattleHall& hall, const RunningBattle& battle, const BattleSide& side) {
    const std::int64_t now = call.Now();
    if (side.HasSeenAll) return BattleChore::None;
    if (IsBot(side) && hall.BotFate != BattleBotFate::stall) return now >= side.NextMoveAt ? BattleChore::MoveBot : BattleChore::None;
    const bool hasLeft =
        now - side.HeardAt >= SilenceMs || now - side.MovedAt >= (battle.Record.InfoOf(side.PlayerId)->IsDone ? ShowingMs : StandstillMs);
    return hasLeft ? BattleChore::PlayOut : BattleChore::None;
}

const TickHook battleChores([](BackendCore& core) {
    const Call call(core);
    const BattleHall& known = core.Store().Shared().Peek<BattleHall>();
    const int due = known.Battles.FindIndex([&](const Ptr<RunningBattle>& battle) {
        return battle->Sides.Any([&](const BattleSide& side) { return ChoreFor(call, known, *battle, side) != BattleChore::None; });
    });
    if (due < 0) return;

    const Ptr<BattleHall> hall = BattleHallOf(call);
    const Ptr<RunningBattle> battle = hall->Battles[due];
    const bool couldPlay = Guarded([&] {
        for (BattleSide& side : battle->Sides) {
            const BattleChore chore = ChoreFor(call, *hall, *battle, side);
            if (chore == BattleChore::MoveBot) MoveBot(call, *battle, side);
            if (chore == BattleChore::PlayOut) PlayOut(call, *battle, side);
        }
    });
    couldPlay ? EndIfOver(call, battle) : CallOff(call, battle);
});

// Spins and other requests of machines that are played in a battle

// What the player can do on the machine of his battle. After the battle he can't spin any more, but he can open the machine, which then
// shows the result.
std::optional<BattleReferee::Place> PlaceOfFighter(Call& call) {
    if (const Ptr<RunningBattle> battle = BattleOf(call)) {
        const CompetitiveGameInfoSTO& record = battle->Record;
        const BattleSide& side = SideOf(*battle, call.Player().Id());
        return {{record.GameId, side.Title, record.BetMultiplier, !record.InfoOf(side.PlayerId)->IsDone, side.Session, side.States}};
    }
    const LastBattle& last = call.Player().Peek<LastBattle>();
    if (!last.Record) return std::nullopt;
    return {{last.Record->GameId, last.Title, last.Record->BetMultiplier, false, Create<SlotSession>(), Create<BetStates>()}};
}

void BookBattleSpin(Call& call, const Spin& spin, JsonValue& reply) {
    const Ptr<RunningBattle> battle = BattleOf(call);
    const Ptr<CompetitivePlayerInfo> entry = battle->Record.InfoOf(call.Player().Id());
    if (spin.cost > 0 && entry->CurrentSpin >= battle->Record.Spins) Throw("The battle has no further spin that is paid for");
    if (spin.round.multiplier != battle->Record.BetMultiplier || spin.round.sideBet != 0) Throw("That is not the battle's bet");

    BattleSide& side = SideOf(*battle, entry->PlayerId);
    CountBattleSpin(call, *battle, side, spin);
    ++Account(call).Stats().TotalBattleSpinCount;
    SetIn(reply, &BaseSpinSlotsServiceResponse::LastCompetitivePlayerInfo, JsonValueOf(*entry));
    SetIn(reply, &BaseSpinSlotsServiceResponse::LastCompetitivePlayerInfoUpdate, entry->LastUpdate);
    TellOpponent(call, *battle, side);
}

const BattleReferee referee({.placeOf = PlaceOfFighter, .book = BookBattleSpin});

// Messages from the clients over the game socket

// Returns the player's battle, or null, and notes there that a message came from him.
Ptr<RunningBattle> HearFrom(Call& call) {
    const Ptr<RunningBattle> battle = BattleOf(call);
    if (battle) SideOf(*battle, call.Player().Id()).HeardAt = call.Now();
    return battle;
}

void TakeRenderedResult(Call& call, const JsonValue&) {
    const Ptr<RunningBattle> battle = HearFrom(call);
    if (!battle || !battle->Record.InfoOf(call.Player().Id())->IsDone) return;
    SideOf(*battle, call.Player().Id()).HasSeenAll = true;
    EndIfOver(call, battle);
}

// The player's running battle, or else his last one; null if its id isn't the one in `data`.
Ptr<CompetitiveGameInfoSTO> NamedBattle(Call& call, const JsonValue& data) {
    const Ptr<RunningBattle> running = HearFrom(call);
    const auto record = running ? Create<CompetitiveGameInfoSTO>(running->Record) : call.Player().Peek<LastBattle>().Record;
    return record && record->GameId == FromJsonValue<ValidateOngoingGameRequestSTO>(data)->GameId ? record : nullptr;
}

void ValidateBattle(Call& call, const JsonValue& data) {
    PushToFighter(call, call.Player().Id(), CorvaneSocketsEventsEnum::VALIDATE_ONGOING_GAME_RESPONSE,
                  JsonValue::Object({{"GameId", data["GameId"]}, {"IsValid", bool(NamedBattle(call, data))}}));
}

void RejoinBattle(Call& call, const JsonValue& data) {
    PlayerReconnectedInfoSTO answer;
    answer.GameInfo = NamedBattle(call, data);
    answer.IsValid = bool(answer.GameInfo);
    PushRecord(call, call.Player().Id(), CorvaneSocketsEventsEnum::PLAYER_RECONNECT_TO_GAME_RESPONSE, answer);
}

void RelayEmote(Call& call, const JsonValue& data) {
    const Ptr<RunningBattle> battle = HearFrom(call);
    const std::string emoteId = FromJsonValue<OutboundEmoteMessageSTO>(data)->EmoteVoId;
    if (battle && call.Config().Rows<EmoteInfoVO>("EmotesInfo").Contains(emoteId)) SendEmote(call, *battle, call.Player().Id(), emoteId);
}

const SocketMessage battleMessages[] = {
    {int(CorvaneSocketsEventsEnum::PING_INTO_SERVER), [](Call& call, const JsonValue&) { HearFrom(call); }},
    {int(CorvaneSocketsEventsEnum::CLIENT_RESULT_RENDERED), TakeRenderedResult},
    {int(CorvaneSocketsEventsEnum::VALIDATE_ONGOING_GAME_REQUEST), ValidateBattle},
    {int(CorvaneSocketsEventsEnum::PLAYER_RECONNECT_TO_GAME_REQUEST), RejoinBattle},
    {int(CorvaneSocketsEventsEnum::EMOTE_INTO_SERVER), RelayEmote}};

const PlayerPayloadHook battlePayload([](Call& call, FetchPlayerServiceResponse& payload) {
    BattlesSlice slice{.IsBattleSuspended = call.Core().Store().Shared().Peek<BattleHall>().IsSuspended};
    if (const Ptr<RunningBattle> running = BattleOf(call)) {
        slice.CompetitiveInfo = Create<CompetitiveGameInfoSTO>(running->Record);
    } else if (call.Player().Has<LastBattle>()) {
        const LastBattle& last = call.Player().Peek<LastBattle>();
        if (!last.IsTold) slice.CompetitiveInfo = last.Record;
        slice.RedeemedBattleFee = last.Refund;
    }
    payload.Slices.Add(slice);
});

BaseServiceResponse RecordBattleSeen(Call& call) {
    LastBattle& last = *call.Player().Get<LastBattle>();
    last.IsTold = true;
    last.Refund = 0;
    return {};
}

const ServiceMethod battleSeen("playerService/recordBattleSeen", RecordBattleSeen);

// The command `battle`. `bot` sets how bots play (see `BattleBotFate`), `void` ends the player's battle without a result, and `suspend`
// refuses new searches for opponents.
std::string ChangeBattles(Call& call, const DevCommand::Words& words) {
    const std::string& verb = words[0];
    const Ptr<BattleHall> hall = BattleHallOf(call);
    if (verb == "suspend" || verb == "open") hall->IsSuspended = verb == "suspend";
    else if (verb == "bot" && NameOf(ValueOf(words[1], BattleBotFate::usual)) == words[1])
        hall->BotFate = ValueOf(words[1], BattleBotFate::usual);
    else if (verb == "void" && BattleOf(call)) CallOff(call, BattleOf(call));
    else Throw("There is no such change, or no battle to make it in");
    return "ok";
}

const DevCommand battleCommand("battle <bot <usual | win | lose | tie | stall | absent> | void | suspend | open>", ChangeBattles);

}

Ptr<RunningBattle> BattleOf(Call& call) {
    const int index = call.Core().Store().Shared().Peek<BattleHall>().Battles.FindIndex(
        [&](const Ptr<RunningBattle>& battle) { return bool(battle->Record.InfoOf(call.Player().Id())); });
    return index < 0 ? nullptr : BattleHallOf(call)->Battles[index];
}

void BeginBattle(const Call& call, const BattleSearch& first, const BattleSearch& second) {
    const Ptr<BattleHall> hall = BattleHallOf(call);
    RunningBattle& battle = *hall->Battles.Add(Create<RunningBattle>());
    battle.Cost = first.Cost;
    CompetitiveGameInfoSTO& record = battle.Record;
    record.GameId = Format("battle-{0}", ++hall->BattlesBegun);
    record.PlayersIds = first.PlayerId + "&" + second.PlayerId;
    record.MinBet = first.Cost.MinBet;
    record.BetMultiplier = first.Cost.BetMultiplier;
    record.Spins = first.Spins;
    record.LastUpdate = call.Now();
    for (const BattleSearch& search : {first, second}) Enlist(call, battle, search);
    for (const BattleSide& side : battle.Sides) PushRecord(call, side.PlayerId, CorvaneSocketsEventsEnum::START_GAME, record);
}

}
