#include "backend/slots/SlotsService.h"

#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "backend/slots/SlotGame.h"
#include "game/GameModeEnum.h"
#include "game/casino/services/SlotsServiceResponse.h"
#include "rules/slots/BetLevels.h"

namespace Com::Velquor::Server {

namespace {

using namespace Corvane::Backend;
using Corvane::LobbyTypeEnum;

// A machine's record in a reply. The backend doesn't know the machines' classes, so it is written as it stands.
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

// The player at the machine that a request names.
class Seat {
public:
    Seat(Call& call, const std::string& slotConfigId, LobbyTypeEnum lobby)
        : call(call), lobby(lobby), machine(Machine::OfRow(call.Core().Options().cookedFolder, slotConfigId)), session(Open()),
          states(machine.plan.state.field.empty() ? Create<BetStates>() : call.Player().Get<BetStates>(machine.plan.title)),
          game(machine, *session, *states, [this](Spin& spin) { Settle(spin); }) {}

    // Takes the cost and pays the wins, in the client's order. Gives the reply with what the features add to it.
    template <class Reply> JsonValue Book(const Spin& spin, const Reply& reply) const {
        Account account(call);
        if (lobby == LobbyTypeEnum::CIVT) {
            account.AppendInvitationalCurrency(-spin.cost);
            account.AppendInvitationalCurrency(spin.record.AllWinnings());
        } else {
            if (spin.cost > 0) account.Bet(spin.cost, EarnsFragments(spin.round.multiplier));
            account.Win(spin.record.AllWinnings());
        }
        account.Win(spin.record.MysteryProgressivesWins);
        CountForProfile(account.Stats(), spin);

        JsonValue json = JsonValueOf(reply);
        json.Set("SlotData", spin.ToJsonValue());
        json.Set("PiggyBankAmount", account.Stats().PiggyBankAmount);
        for (const SpinHook* hook : SpinHook::All())
            if (hook->set.answer) hook->set.answer(call, spin, json);
        return json;
    }

    Call& call;
    const LobbyTypeEnum lobby;
    const Machine& machine;
    const Ptr<SlotSession> session;
    const Ptr<BetStates> states;
    SlotGame game;

private:
    void Settle(Spin& spin) const {
        spin.record.LobbyType = session->lobbyType;
        spin.record.IsFromCIVT = lobby == LobbyTypeEnum::CIVT;
        for (const SpinHook* hook : SpinHook::All())
            if (hook->set.settle) hook->set.settle(call, spin);
    }

    void CountForProfile(PlayerStatsTO& stats, const Spin& spin) const {
        ++stats.TotalSpinCount;
        if (spin.record.ProgressivesWins <= 0 || lobby == LobbyTypeEnum::CIVT) return;
        ++stats.TotalJackpotWon;
        std::int64_t& biggest = call.Player().Get<BiggestJackpot>()->Coins;
        biggest = std::max(biggest, spin.record.ProgressivesWins);
    }

    Ptr<SlotSession> Open() const {
        const Ptr<SlotSession> open = call.Player().Get<SlotSession>();
        if (open->title != machine.plan.title) *open = {.title = machine.plan.title, .token = open->token, .seed = open->seed};
        if (open->seed == 0) open->seed = std::int64_t(Random().NextBits() >> 1); // the same in every run of a test
        open->lobbyType = NameOf(lobby);
        return open;
    }

    bool EarnsFragments(std::int64_t multiplier) const {
        using enum Rules::BetLadder;
        const auto ladder = lobby == LobbyTypeEnum::TEAM_MT ? Both : lobby == LobbyTypeEnum::HRR ? HighRoller : Regular;
        const int level = Rules::BetLevelOf(multiplier, machine.plan.multipliers, machine.plan.highRollerMultipliers, ladder);
        return level >=
               call.Config().WholeSetting(ladder == HighRoller ? "HighRollerMinimumBetLevelToEarnGems" : "MinimumBetLevelToEarnGems");
    }
};

JsonValue WithOpeningShares(Call& call, const Machine& machine, JsonValue reply) {
    for (const SpinHook* hook : SpinHook::All())
        if (hook->set.open) hook->set.open(call, machine, reply);
    return reply;
}

void RefuseBattle(const std::string& competitiveGameId) {
    if (!competitiveGameId.empty()) throw Refusal(Pelmont::BaseServiceErrorCodes::GENERAL_ERROR, "There is no such battle");
}

struct NewGameRequest {
    std::string slotConfigId, competitiveGameId;
    std::int64_t betMultiplier = 0;
    LobbyTypeEnum lobbyType{};

    FIELDS(NewGameRequest, void, slotConfigId, competitiveGameId, betMultiplier, lobbyType)
};

JsonValue NewGame(Call& call, const NewGameRequest& request) {
    RefuseBattle(request.competitiveGameId);
    Seat seat(call, request.slotConfigId, request.lobbyType);
    RequestNewGameServiceResponse reply;
    reply.SlotData = SlotDataOf(seat.game.NewGame(request.betMultiplier).ToJsonValue());
    reply.SpinToken = ++seat.session->token;
    return WithOpeningShares(call, seat.machine, JsonValueOf(reply));
}

// Any token is accepted, because a client's is not always fresh. It only tells a repeated request from the next one.
struct SpinRequest {
    std::string slotConfigId;
    std::int64_t betMultiplier = 0;
    std::string competitiveGameId;
    int additionalBetIndex = 0;
    std::string additionalParams;
    std::int64_t spinToken = 0;
    LobbyTypeEnum lobbyType{};

    FIELDS(SpinRequest, void, slotConfigId, betMultiplier, competitiveGameId, additionalBetIndex, additionalParams, spinToken, lobbyType)
};

JsonValue PlaySpin(Call& call, const SpinRequest& request) {
    RefuseBattle(request.competitiveGameId);
    Seat seat(call, request.slotConfigId, request.lobbyType);
    const Spin spin = seat.game.Play(*seat.machine.FindMode(request.slotConfigId),
                                     {request.betMultiplier, request.additionalBetIndex, request.additionalParams});
    BaseSpinSlotsServiceResponse reply;
    reply.SpinToken = ++seat.session->token;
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
    if (request.lobbyType == LobbyTypeEnum::CIVT) throw Refusal(Pelmont::BaseServiceErrorCodes::GENERAL_ERROR, "Chips buy no feature");
    Seat seat(call, request.slotConfigId, request.lobbyType);
    const Spin spin =
        seat.game.Purchase(request.hyperBonusIndex, {request.betMultiplier, request.additionalBetIndex, request.additionalParam});
    PurchaseFreeGameServiceResponse reply;
    reply.HyperBonusIndex = request.hyperBonusIndex;
    return seat.Book(spin, reply);
}

JsonValue Resume(Call& call) {
    const Ptr<SlotSession> session = call.Player().Get<SlotSession>();
    if (!session->round) throw Refusal(Pelmont::BaseServiceErrorCodes::GENERAL_ERROR, "There is no game to resume");
    RequestResumeGameServiceResponse reply;
    reply.BaseGameSlotData = SlotDataOf(session->round->baseRecord);
    reply.CurrentGameSTO = SlotDataOf(InterruptedRecord(*session->round));
    reply.SpinToken = ++session->token;
    return WithOpeningShares(call, Machine::OfTitle(call.Core().Options().cookedFolder, session->title), JsonValueOf(reply));
}

// What has been won so far stays paid.
Pelmont::BaseServiceResponse CancelResume(Call& call) {
    const Ptr<SlotSession> session = call.Player().Get<SlotSession>();
    *session = {.token = session->token, .seed = session->seed};
    return {};
}

const ServiceMethod newGame("slotsService/requestNewGameV2", NewGame);
const ServiceMethod spin("slotsService/spinV2", PlaySpin, {.repeat = Repeat::ByToken});
const ServiceMethod purchase("slotsService/purchaseFreeGameV2", Purchase, {.repeat = Repeat::WithinRetryTime});
const ServiceMethod resume("slotsService/requestResumeGame", Resume);
const ServiceMethod resumeBattle("slotsService/requestResumeCompetitiveGame", Resume);
const ServiceMethod cancelResume("slotsService/cancelResumeGameSession", CancelResume);

const PlayerPayloadHook lastSpin([](Call& call, Corvane::FetchPlayerServiceResponse& payload) {
    if (!call.Player().Has<SlotSession>()) return;
    if (const auto& round = call.Player().Get<SlotSession>()->round) payload.LastSpinSTO = SlotDataOf(InterruptedRecord(*round));
});

}

}
