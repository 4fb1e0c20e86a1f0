#include "backend/slots/SlotsService.h"

#include "backend/ServiceMethod.h"
#include "backend/Turns.h"
#include "backend/players/Account.h"
#include "backend/slots/BattleReferee.h"
#include "backend/slots/BeginnersLuck.h"
#include "backend/slots/ChipsDeadline.h"
#include "backend/slots/PlayLog.h"
#include "backend/slots/SlotGame.h"
#include "engine/core/Log.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/GameModeEnum.h"
#include "game/casino/services/SlotsServiceResponse.h"

namespace Com::Velquor::Server {

namespace {

using namespace Corvane::Backend;
using Corvane::LobbyTypeEnum;

// A machine's record in a reply. The backend doesn't know the classes of the machines' records, so this class writes the JSON that it was
// given.
struct WrittenSlotData : BaseSlotDataSTO {
    void ReadJson(const JsonValue& read) { json = read; }
    JsonValue ToJsonValue() const { return json; }
    JsonValue json;
};
const bool isWritable = Type::Register(typeid(WrittenSlotData), TypeOf<WrittenSlotData>());

Ptr<BaseSlotDataSTO> SlotDataOf(JsonValue json) {
    const auto data = Create<WrittenSlotData>();
    data->json = std::move(json);
    return data;
}

constexpr const char* Slots = "Slots"; // the name of this kind of game in calls of `TakeTurn`

const BattleReferee::Set& Referee() { return BattleReferee::All().First()->set; }
[[noreturn]] void RefuseBattle() { throw Refusal("There is no such battle"); }
bool IsOfBattle(const SlotSession& session) { return session.lobbyType == NameOf(LobbyTypeEnum::Battle); }

// The lobby room in which a request is played. With a battle's id, that is always the room of the battles, as the client may name another
// one after a restart.
LobbyTypeEnum RoomOf(LobbyTypeEnum named, const std::string& battleId) {
    return !battleId.empty() ? LobbyTypeEnum::Battle : named == LobbyTypeEnum::Battle ? LobbyTypeEnum::Lobby : named;
}

// The player at the machine that a request names.
class Seat {
public:
    Seat(Call& call, const std::string& slotConfigId, LobbyTypeEnum room, const std::string& battleId = {})
        : call(call), lobby(RoomOf(room, battleId)), machine(Machine::OfRow(call.Core().Options().cookedFolder, slotConfigId)),
          battle(BattleNamed(battleId)), session(Open()), states(OpenStates()),
          game(machine, *session, *states, [this](Spin& spin) { Settle(spin); }) {}

    bool IsInBattle() const { return lobby == LobbyTypeEnum::Battle; }

    // Refuses a spin if the battle has none left. If the player was away for too long, the backend has played them all for him.
    void RequireASpinLeft() const {
        if (IsInBattle() && !battle.hasSpinLeft) throw Refusal("The battle has no spin left");
    }

    // Takes the cost, and then pays the wins. The client does that in the same order, as both must arrive at the same balances. Returns the
    // reply, to which the features have added their slices.
    template <class Reply> JsonValue Book(const Spin& spin, const Reply& reply) const {
        JsonValue json = JsonValueOf(reply);
        json.Set("SlotData", spin.ToJsonValue());
        Account account(call);
        if (IsInBattle()) {
            Referee().book(call, spin, json);
        } else if (lobby == LobbyTypeEnum::CIVT) {
            account.AppendInvitationalCurrency(-spin.cost);
            account.AppendInvitationalCurrency(spin.record.AllWinnings());
        } else {
            if (spin.cost > 0) account.Bet(spin.cost, EarnsFragments(spin));
            account.Win(spin.record.AllWinnings());
        }
        if (!IsInBattle()) account.Win(spin.record.MysteryProgressivesWins);
        CountForProfile(account, spin);

        for (const SpinHook* hook : SpinHook::All())
            if (hook->set.answer) hook->set.answer(call, spin, json);
        LogSpin(call, spin, game.PlayedOutcome());
        return json;
    }

    Call& call;
    const LobbyTypeEnum lobby;
    const Machine& machine;
    const BattleReferee::Place battle; // the battle that the player is in; empty if there is none
    const Ptr<SlotSession> session;
    const Ptr<BetStates> states;
    SlotGame game;

private:
    // Whether the room offers this bet, and the player's level has unlocked it. For chips he needs no level.
    bool IsOffered(std::int64_t multiplier) const {
        const auto isOpen = [&](const List<std::int64_t>& ladder, const char* unlockLevels) {
            const int step = ladder.IndexOf(multiplier);
            if (step < 0 || lobby == LobbyTypeEnum::CIVT) return step >= 0;
            const List<std::string> levels = Text::Split(call.Config().Setting(unlockLevels), '&', Text::Empties::Drop);
            return levels.IsEmpty() || (levels.HasIndex(step) && Account(call).Stats().Level >= Parse::Int(levels[step]).value());
        };
        const bool isHighRoller = lobby == LobbyTypeEnum::HRR, isBoth = lobby == LobbyTypeEnum::TEAM_MT;
        return (!isHighRoller && isOpen(machine.plan.multipliers, "BetLevelUnlockLevels")) ||
               ((isHighRoller || isBoth) && isOpen(machine.plan.highRollerMultipliers, "HighRollerBetLevelUnlockLevels"));
    }

    // Refuses a bet that isn't on offer, or that the player can't pay. If he lacks the coins, he may have spent them on another device, so
    // the client then restarts.
    void RequireAPayableBet(const Spin& spin) const {
        const MachinePlan& plan = machine.plan;
        const RoundState& bet = spin.round;
        if (!IsOffered(bet.multiplier))
            Throw(Format("{0} offers the player no multiplier {1} in the room {2}", plan.title, bet.multiplier, NameOf(lobby)));
        // Refuses a side bet that the machine doesn't have. But on a machine without side bets, the client of a bought game may send the
        // number of the bought option in its place.
        if (!plan.minBets.HasIndex(bet.sideBet) && !(plan.minBets.Count() == 1 && plan.buy.HasIndex(bet.sideBet)))
            Throw(Format("{0} offers no side bet {1}", plan.title, bet.sideBet));
        const PlayerStatsTO& stats = Account(call).Stats();
        const std::int64_t balance = lobby == LobbyTypeEnum::CIVT ? stats.InvitationalBalance : stats.RegularCurrency;
        if (spin.cost <= balance) return;
        const std::string reason = Format("A cost of {0} is above the balance of {1}", spin.cost, balance);
        Log::Error(reason);
        RefuseDeviceBehind(reason);
    }

    void Settle(Spin& spin) const {
        if (spin.cost > 0 && !IsInBattle()) RequireAPayableBet(spin);
        for (const SpinHook* hook : SpinHook::All())
            if (hook->set.settle) hook->set.settle(call, spin);
    }

    // Counts the spin and its jackpots for the player's profile. If he plays for chips, only a mystery jackpot counts, as it pays coins.
    void CountForProfile(Account& account, const Spin& spin) const {
        ++account.Stats().TotalSpinCount;
        if (lobby != LobbyTypeEnum::CIVT) {
            if (spin.record.ProgressivesWins > 0) account.CountJackpot(spin.record.ProgressivesWins);
            for (const std::int64_t coins : spin.fixedJackpots) account.CountJackpot(coins);
        }
        if (spin.record.MysteryProgressivesWins > 0) account.CountJackpot(spin.record.MysteryProgressivesWins);
    }

    BattleReferee::Place BattleNamed(const std::string& battleId) const {
        if (!IsInBattle()) return {};
        const auto place = Referee().placeOf(call);
        if (!place || place->battleId != battleId || place->title != machine.plan.title) RefuseBattle();
        return *place;
    }

    Ptr<SlotSession> Open() const {
        const Ptr<SlotSession> open = IsInBattle() ? battle.session : call.Player().Get<SlotSession>();
        // Begins a new session for another machine, and also if the player has changed between coins, chips and a battle: a feature that
        // was paid with chips must not pay coins.
        if (open->title != machine.plan.title || IsOfBattle(*open) != IsInBattle() || IsForChips(*open) != (lobby == LobbyTypeEnum::CIVT))
            *open = {.title = machine.plan.title, .seed = open->seed};
        if (open->seed == 0) open->seed = std::int64_t(Random().NextBits() >> 1); // 0 means that no seed was drawn yet
        open->lobbyType = NameOf(lobby);
        return open;
    }

    // Returns the player's meters on this machine. Those for chips are stored apart, so that what he collects with chips is never paid in
    // coins.
    Ptr<BetStates> OpenStates() const {
        if (!machine.plan.state.IsKept()) return Create<BetStates>();
        if (IsInBattle()) return battle.states;
        return call.Player().Get<BetStates>(machine.plan.title + (lobby == LobbyTypeEnum::CIVT ? OfChips : ""));
    }

    bool EarnsFragments(const Spin& spin) const {
        return spin.BetLevel() >= call.Config().WholeSetting(lobby == LobbyTypeEnum::HRR ? "HighRollerMinimumBetLevelToEarnGems"
                                                                                         : "MinimumBetLevelToEarnGems");
    }
};

JsonValue WithOpeningSlices(Call& call, const Machine& machine, JsonValue reply) {
    for (const SpinHook* hook : SpinHook::All())
        if (hook->set.open) hook->set.open(call, machine, reply);
    return reply;
}

// The session with the round that the player can resume; null if there is none. The round of a battle doesn't count, as it is resumed with
// the battle. A round for chips doesn't count after its tournament, but it stays stored, as the client may still be playing it.
Ptr<SlotSession> UnfinishedSession(Call& call) {
    if (!call.Player().Has<SlotSession>() || IsOfBattle(call.Player().Peek<SlotSession>())) return nullptr;
    const Ptr<SlotSession> session = call.Player().Get<SlotSession>();
    const bool isTooLate = IsForChips(*session) && call.Player().Peek<ChipsDeadline>().HasPassed(call.Now());
    return session->round && !isTooLate ? session : nullptr;
}

JsonValue NewGame(Call& call, const std::string& slotConfigId, const std::string& competitiveGameId, std::int64_t betMultiplier,
                  LobbyTypeEnum lobbyType) {
    if (competitiveGameId.empty()) TakeTurnAtSlots(call, Turn::Enter);
    Seat seat(call, slotConfigId, lobbyType, competitiveGameId);
    RequestNewGameServiceResponse reply;
    reply.SpinToken = TurnsTaken(call.Player(), Slots);
    reply.SlotData = SlotDataOf(seat.game.NewGame(betMultiplier).ToJsonValue());
    LogPlay(call, slotConfigId + " is opened");
    return WithOpeningSlices(call, seat.machine, JsonValueOf(reply));
}

struct SpinRequest {
    std::string slotConfigId;
    std::int64_t betMultiplier = 0;
    std::string competitiveGameId;
    int additionalBetIndex = 0;
    std::string additionalParams;
    std::int64_t spinToken = 0; // ignored: whose turn it is depends on the calling device
    LobbyTypeEnum lobbyType{};

    FIELDS(SpinRequest, void, slotConfigId, betMultiplier, competitiveGameId, additionalBetIndex, additionalParams, spinToken, lobbyType)
};

// Says whether a spin request begins a round or continues one. It continues one if it names a free or bonus game, or if respins are left.
Turn TurnOf(Call& call, const SpinRequest& request) {
    const Machine& machine = Machine::OfRow(call.Core().Options().cookedFolder, request.slotConfigId);
    const Ptr<SlotSession> unfinished = UnfinishedSession(call);
    const bool isRespin = unfinished && unfinished->round->IsRespinning();
    return isRespin || !machine.FindMode(request.slotConfigId)->name.empty() ? Turn::GoOn : Turn::Bet;
}

JsonValue PlaySpin(Call& call, const SpinRequest& request) {
    if (request.competitiveGameId.empty()) TakeTurnAtSlots(call, TurnOf(call, request));
    Seat seat(call, request.slotConfigId, request.lobbyType, request.competitiveGameId);
    seat.RequireASpinLeft();
    const List<std::int64_t>& minBets = seat.machine.plan.minBets;
    LendBeginnersLuck(call, seat.machine, *seat.session,
                      Saturate::Multiply(minBets.At(request.additionalBetIndex, minBets[0]), request.betMultiplier));
    const Spin spin = seat.game.Play(*seat.machine.FindMode(request.slotConfigId),
                                     {request.betMultiplier, request.additionalBetIndex, request.additionalParams});
    BaseSpinSlotsServiceResponse reply;
    reply.SpinToken = TurnsTaken(call.Player(), Slots);
    return seat.Book(spin, reply);
}

struct PurchaseRequest {
    std::string slotConfigId;
    std::int64_t betMultiplier = 0;
    int hyperBonusIndex = 0, additionalBetIndex = 0;
    std::string additionalParam;
    LobbyTypeEnum lobbyType{};

    FIELDS(PurchaseRequest, void, slotConfigId, betMultiplier, hyperBonusIndex, additionalBetIndex, additionalParam, lobbyType)
};

JsonValue Purchase(Call& call, const PurchaseRequest& request) {
    if (request.lobbyType == LobbyTypeEnum::CIVT) throw Refusal("Chips buy no feature");
    TakeTurnAtSlots(call, Turn::Bet);
    Seat seat(call, request.slotConfigId, request.lobbyType);
    const Spin spin =
        seat.game.Purchase(request.hyperBonusIndex, {request.betMultiplier, request.additionalBetIndex, request.additionalParam});
    PurchaseFreeGameServiceResponse reply;
    reply.HyperBonusIndex = request.hyperBonusIndex;
    return seat.Book(spin, reply);
}

JsonValue Continue(Call& call, const SlotSession& session) {
    RequestResumeGameServiceResponse reply;
    reply.BaseGameSlotData = SlotDataOf(session.round->baseRecord);
    reply.CurrentGameSTO = SlotDataOf(InterruptedRecord(*session.round));
    reply.SpinToken = TurnsTaken(call.Player(), Slots);
    LogPlay(call, session.title + " is resumed");
    return WithOpeningSlices(call, Machine::OfTitle(call.Core().Options().cookedFolder, session.title), JsonValueOf(reply));
}

JsonValue Resume(Call& call) {
    const Ptr<SlotSession> session = UnfinishedSession(call);
    if (!session) RefuseDeviceBehind("There is no game to resume");
    TakeTurnAtSlots(call, Turn::GoOn);
    return Continue(call, *session);
}

// Replies with the unfinished round of the player's battle. If there is none, the reply has no current record, and the reels stand as in a
// new game.
JsonValue ResumeBattle(Call& call) {
    const auto place = Referee().placeOf(call);
    if (!place) RefuseBattle();
    const Machine& machine = Machine::OfTitle(call.Core().Options().cookedFolder, place->title);
    Seat seat(call, machine.plan.modes.First().id, LobbyTypeEnum::Battle, place->battleId);
    if (seat.session->round) return Continue(call, *seat.session);
    RequestResumeGameServiceResponse reply;
    reply.BaseGameSlotData = SlotDataOf(seat.game.NewGame(place->multiplier).ToJsonValue());
    return JsonValueOf(reply);
}

// Ends an unfinished round. What it has won so far is already paid.
Pelmont::BaseServiceResponse CancelResume(Call& call) {
    TakeTurnAtSlots(call, Turn::Enter);
    const Ptr<SlotSession> session = call.Player().Get<SlotSession>();
    LogPlay(call, session->title + " is not resumed");
    *session = {.seed = session->seed};
    return {};
}

const ServiceMethod newGame("slotsService/requestNewGameV2", NewGame);
const ServiceMethod spin("slotsService/spinV2", PlaySpin, RunsOnce);
const ServiceMethod purchase("slotsService/purchaseFreeGameV2", Purchase, RunsOnce);
const ServiceMethod resume("slotsService/requestResumeGame", Resume, RunsOnce);
const ServiceMethod resumeBattle("slotsService/requestResumeCompetitiveGame", ResumeBattle);
const ServiceMethod cancelResume("slotsService/cancelResumeGameSession", CancelResume);

const PlayerPayloadHook lastSpin([](Call& call, Corvane::FetchPlayerServiceResponse& payload) {
    const Ptr<SlotSession> unfinished = UnfinishedSession(call);
    if (!unfinished) return;
    TellOfRound(call.Player(), Slots);
    JsonValue record = InterruptedRecord(*unfinished->round);
    // The lobby's coin counter leaves out the AccumulatedWinnings, which the player sees only at the end of a free game or of respins that
    // hold symbols. All other features show their wins after each spin, so for them there is nothing to leave out.
    if (unfinished->round->mode.empty() && unfinished->round->respinsLeft < 1) record.Set("AccumulatedWinnings", 0);
    payload.Slices.Add(Corvane::SlotsSlice{SlotDataOf(std::move(record))});
});

}

void TakeTurnAtSlots(Call& call, Turn turn) { TakeTurn(call, Slots, turn, bool(UnfinishedSession(call))); }

Ptr<SlotSession> LatestSession(Call& call) {
    const auto battle = Referee().placeOf(call);
    return battle && battle->hasSpinLeft ? battle->session : call.Player().Get<SlotSession>();
}

}
