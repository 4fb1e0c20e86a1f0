#include "backend/ServiceMethod.h"
#include "backend/Turns.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "engine/core/text/Format.h"
#include "engine/core/text/Parse.h"
#include "game/features/blackjack/BlackjackTable.backend.h"
#include "game/features/leaderboards/Seasons.backend.h"
#include "game/features/tournaments/Tournaments.backend.h"

namespace Com::Velquor::Server::Blackjack {

using namespace Corvane;

namespace {

// The table at which the player sits. If he leaves during a round, the round waits until he comes back or gives it up.
struct BlackjackSeat {
    Table table;
    bool isCIVT = false;
    std::string invitationalId; // the invitational tournament in which the round was dealt
    int betLevelIndex = 0, betMultiplierIndex = 0;

    FIELDS(BlackjackSeat, void, table, isCIVT, invitationalId, betLevelIndex, betMultiplierIndex)
};

constexpr const char *Game = "Blackjack", *OnlyTable = "blackjack";

// What the client is sent

Ptr<BlackjackHandSTO> RecordOf(const Hand& hand, int index) {
    const auto faceUp = [](int card) { return BlackjackCardSTO::Of(SuitOf(card), RankOf(card), CardStateEnum::FaceUp); };
    return Create<BlackjackHandSTO>(BlackjackHandSTO{.Cards = hand.cards.Select(faceUp),
                                                     .HandState = std::string(NameOf(hand.state)),
                                                     .HandIndex = index,
                                                     .Win = hand.win,
                                                     .CurrentBet = hand.bet,
                                                     .IsSplitAce = hand.isSplitAce,
                                                     .CanOnlySplit = hand.isSplitAce});
}

Ptr<BlackjackGameSTO> RecordOf(Call& call, const BlackjackSeat& seat) {
    const Table& table = seat.table;
    BlackjackPlayerSTO player{.PlayerId = call.Player().Id(),
                              .ActiveHandIndex = std::min(table.active, table.hands.Count() - 1),
                              .BetLevelIndex = seat.betLevelIndex,
                              .BetMultiplierIndex = seat.betMultiplierIndex};
    for (const Hand& hand : table.hands) player.Hands.Add(RecordOf(hand, player.Hands.Count()));

    // Until the dealer's turn, a blank card is sent in place of the dealer's hidden second card.
    const Ptr<BlackjackHandSTO> dealersHand = RecordOf(table.dealer, 0);
    if (table.IsInPlay()) dealersHand->Cards[1] = BlackjackCardSTO::Of(CardSuitEnum::None, CardRankEnum::None);

    return Create<BlackjackGameSTO>(BlackjackGameSTO{.GameId = OnlyTable,
                                                     .CurrentPlayerIndex = table.IsInPlay() ? 0 : 1,
                                                     .PlayersIds = {player.PlayerId},
                                                     .Players = {Create<BlackjackPlayerSTO>(player)},
                                                     .Dealer = Create<BlackjackPlayerSTO>(BlackjackPlayerSTO{.Hands = {dealersHand}}),
                                                     .IsFromCIVT = seat.isCIVT,
                                                     .InvitationalId = seat.invitationalId});
}

BaseBlackjackServiceResponse ReplyFor(Call& call, const BlackjackSeat& seat) {
    BaseBlackjackServiceResponse reply;
    reply.GameId = OnlyTable;
    reply.PlayersIds = {call.Player().Id()};
    if (!seat.table.hands.IsEmpty()) reply.GameSTO = RecordOf(call, seat);
    reply.BJToken = TurnsTaken(call.Player(), Game);
    return reply;
}

bool HasLostItsInvitational(Call& call, const BlackjackSeat& seat) {
    const Ptr<TournamentTO> running = seat.isCIVT ? RunningTournament(call, TournamentDataSource::Invitational) : nullptr;
    return seat.isCIVT && (!running || running->Id != seat.invitationalId);
}

// Tells the client about a round that the player hasn't finished. If it was played for the chips of a tournament that is over, ends it
// instead, and he loses his stake. Otherwise he could not sit down at another table.
void AddPendingGame(Call& call, FetchPlayerServiceResponse& payload) {
    const Ptr<BlackjackSeat> seat = call.Player().Has<BlackjackSeat>() ? call.Player().Get<BlackjackSeat>() : nullptr;
    if (seat && HasLostItsInvitational(call, *seat)) seat->table.Forfeit();
    if (!seat || !seat->table.IsInPlay()) return;
    TellOfRound(call.Player(), Game);
    payload.Slices.Add(BlackjackSlice{RecordOf(call, *seat)});
}

// Stakes and wins

const std::string& CurrencyOf(Call& call, const BlackjackSeat& seat) {
    return call.Config().Setting(seat.isCIVT ? "InvitationalCurrencyId" : "RegularCurrencyId");
}

void TakeStake(Call& call, const BlackjackSeat& seat, std::int64_t stake) {
    if (stake == 0) return;
    Account account(call);
    account.Charge(CurrencyOf(call, seat), stake);
    account.CoinsSpendingToLoyaltyFragments(stake, !seat.isCIVT && call.Config().FlagSetting("BlackjackAllowGemEarning"));
}

// The running invitational tournament. Null at a table for coins, or if no such tournament is running.
Ptr<TournamentTO> InvitationalAt(Call& call, const BlackjackSeat& seat) {
    return seat.isCIVT ? RunningTournament(call, TournamentDataSource::Invitational) : nullptr;
}

BaseBlackjackServiceResponse PayAndReply(Call& call, const BlackjackSeat& seat) {
    const std::int64_t won = seat.table.Won();
    if (won > 0) Account(call).Grant(CurrencyOf(call, seat), won);
    const TournamentDataSource source = seat.isCIVT ? TournamentDataSource::Invitational : TournamentDataSource::Regular;
    if (const Ptr<TournamentTO> running = RunningTournament(call, source);
        running && running->TournamentTypeEnum() == TournamentTypeEnum::BlackJack && (!seat.isCIVT || running->Id == seat.invitationalId))
        ScoreInTournament(call, source, seat.table.Score());
    if (!seat.isCIVT) ScoreInSeason(call, LeaderboardType::Winnings, seat.table.Score());
    return ReplyFor(call, seat);
}

std::int64_t EntryOf(Call& call, const std::string& setting, int index) {
    const std::optional<std::int64_t> entry = Parse::Long(Text::Split(call.Config().Setting(setting), '&').At(index));
    if (!entry) throw Refusal(Format("{0} has no entry {1}", setting, index));
    return *entry;
}

// What the client can ask for

// Lets the player sit down at a table. If he has left a round unfinished, it ends, and he loses his stake: if it were played out here, he
// would never hear of the win.
BaseBlackjackServiceResponse NewGame(Call& call, bool isCIVT) {
    const Ptr<BlackjackSeat> seat = call.Player().Get<BlackjackSeat>();
    TakeTurn(call, Game, Turn::Enter, seat->table.IsInPlay());
    seat->table = {.stacked = seat->table.stacked};
    seat->isCIVT = isCIVT;
    return ReplyFor(call, *seat);
}

struct RoundRequest {
    std::string gameId;
    std::int64_t bet = 0;
    int betLevelIndex = 0, betMultiplierIndex = 0;
    bool isCIVT = false;

    FIELDS(RoundRequest, void, gameId, bet, betLevelIndex, betMultiplierIndex, isCIVT)
};

BaseBlackjackServiceResponse StartRound(Call& call, const RoundRequest& request) {
    const Ptr<BlackjackSeat> seat = call.Player().Get<BlackjackSeat>();
    TakeTurn(call, Game, Turn::Bet, seat->table.IsInPlay());
    seat->isCIVT = request.isCIVT;
    const std::int64_t minBet = EntryOf(call, seat->isCIVT ? "BlackjackCIVTMinBetsStr" : "BlackjackMinBetsStr", request.betLevelIndex);
    if (request.bet != minBet * EntryOf(call, "BlackjackMinBetMultipliersStr", request.betMultiplierIndex))
        throw Refusal("The table does not offer that bet");
    if (!seat->isCIVT && Account(call).Stats().Level < EntryOf(call, "BlackjackBetLevelUnlockLevels", request.betLevelIndex))
        throw Refusal("The player's level does not open that table");

    TakeStake(call, *seat, request.bet);
    const Ptr<TournamentTO> invitational = InvitationalAt(call, *seat);
    seat->invitationalId = invitational ? invitational->Id : "";
    seat->betLevelIndex = request.betLevelIndex;
    seat->betMultiplierIndex = request.betMultiplierIndex;
    const bool isFreshDeck = seat->table.Deal(request.bet, Random::Shared());
    BaseBlackjackServiceResponse reply = PayAndReply(call, *seat);
    reply.IsFreshDeck = isFreshDeck;
    return reply;
}

BaseBlackjackServiceResponse Act(Call& call, const std::string&, int actionCode) {
    const Ptr<BlackjackSeat> seat = call.Player().Get<BlackjackSeat>();
    TakeTurn(call, Game, Turn::GoOn, seat->table.IsInPlay());
    const auto action = Action(actionCode);
    if (!seat->table.Allows(action)) throw Refusal("The hand does not allow that");
    TakeStake(call, *seat, seat->table.CostOf(action));
    seat->table.Play(action);
    return PayAndReply(call, *seat);
}

BaseServiceResponse CancelResume(Call& call) {
    const Ptr<BlackjackSeat> seat = call.Player().Get<BlackjackSeat>();
    TakeTurn(call, Game, Turn::Enter, seat->table.IsInPlay());
    seat->table.Forfeit();
    return {};
}

// Sets the cards that are dealt next, for example "stack AS 9 KH 10D". A round deals to the player, the dealer, the player and the dealer
// again. Cards without a suit letter get one suit after the other.
std::string StackCards(Call& call, const DevCommand::Words& words) {
    const List<std::string> ranks = Text::Split("2 3 4 5 6 7 8 9 10 J Q K A", ' ');
    List<int> cards;
    for (const std::string& word : words) {
        const std::size_t suit = std::string_view("CDHS").find(word.back());
        const bool hasSuit = suit != std::string_view::npos;
        const int rank = ranks.IndexOf(word.substr(0, word.size() - hasSuit));
        if (rank < 0) Throw(Format("\"{0}\" is no card", word));
        cards.Add(CardOf(CardRankEnum(rank + 2), CardSuitEnum(1 + (hasSuit ? suit : cards.Count() * 3 % 4))));
    }
    call.Player().Get<BlackjackSeat>()->table.stacked = cards;
    return "ok";
}

const ServiceMethod newGame("BlackjackService/requestNewGame", NewGame);
const ServiceMethod startRound("BlackjackService/requestStartRound", StartRound, RunsOnce);
const ServiceMethod playerAction("BlackjackService/requestPlayerAction", Act, RunsOnce);
const ServiceMethod cancelResume("BlackjackService/requestCancelResume", CancelResume, {.lead = Lead::Nothing});
const PlayerPayloadHook pendingGame(AddPendingGame);
const DevCommand stack("stack <card>...", StackCards);

}

}
