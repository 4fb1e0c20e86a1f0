#include "backend/DueHook.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "backend/slots/SlotsService.h"
#include "backend/slots/Spin.h"
#include "backend/slots/UsualBet.h"
#include "engine/core/text/Parse.h"
#include "engine/core/values/Random.h"
#include "game/features/bingo/BingoRecords.h"
#include "game/features/inbox/Inbox.backend.h"

// Each player plays bingo rounds of his own. A card is dealt when he opens a machine, or spins after the pause between two rounds. His
// first bet decides the card's tier, and from then on one ball drops for every `SpendThreshold` coins that he bets. A complete row, column
// or diagonal wins a scratch card, which he finds in the inbox.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr BingoConfigTO Game{.Size = 5, .MinNumber = 1, .MaxNumber = 75, .GapInMinutes = 1};
constexpr std::int64_t MinuteMs = 60'000;
// How long after a round the next card can be dealt. This is ten seconds less than the client's pause, as the client begins the pause six
// seconds before the round ends.
constexpr std::int64_t PauseMs = Game.GapInMinutes * MinuteMs - 10'000;

struct BingoRound {
    bool IsWon() const { return !Line().IsEmpty(); }
    std::int64_t End() const { return PaidAt ? std::min(PaidAt, Start + Minutes * MinuteMs) : Start + Minutes * MinuteMs; }
    bool IsHit(int cell) const { return Cells[cell] == 0 || Dropped.Contains(Cells[cell]); }

    // The cells of the first complete line: a row, else a column, else a diagonal. Empty if no line is complete.
    List<int> Line() const {
        constexpr int size = Game.Size;
        List<std::pair<int, int>> lines; // the first cell of each line, and the step to its next cell
        for (int row = 0; row < size; ++row) lines.Add({row * size, 1});
        for (int column = 0; column < size; ++column) lines.Add({column, size});
        lines.AddRange({{0, size + 1}, {size - 1, size - 1}});
        for (const auto& [first, step] : lines) {
            List<int> cells;
            for (int cell = first; cells.Count() < size && Cells.HasIndex(cell) && IsHit(cell); cell += step) cells.Add(cell);
            if (cells.Count() == size) return cells;
        }
        return {};
    }

    // Drops `count` more balls, but none after the one that wins.
    void Drop(std::int64_t count) {
        for (; count > 0 && !Hopper.IsEmpty() && !IsWon(); --count) Dropped.Add(Hopper.TakeLast());
    }

    void TakeTier(const BingoTierVO& tier) {
        Tier = tier.Id, Threshold = std::max<std::int64_t>(tier.SpendThreshold, 1), Minutes = tier.TimeInMinutes;
    }

    std::int64_t Number = 0, Start = 0, PaidAt = 0;
    std::string Tier;
    std::int64_t Threshold = 1, Spend = 0;
    int Minutes = 0;
    bool HasBegun = false; // whether the player has bet in this round; his first bet decides the `Tier`, and so the prize
    List<int> Cells, Hopper, Dropped;

    FIELDS(BingoRound, void, Number, Start, PaidAt, Tier, Threshold, Spend, Minutes, HasBegun, Cells, Hopper, Dropped)
};

List<Ptr<BingoTierVO>> Tiers(Call& call) { return call.Config().Rows<BingoTierVO>("BingoTiers").Values(); }

// The highest tier that this bet is enough for, or else the lowest tier.
Ptr<BingoTierVO> TierFor(Call& call, std::int64_t bet) {
    Ptr<BingoTierVO> reached;
    for (const Ptr<BingoTierVO>& tier : Tiers(call))
        if (!reached || tier->MinBet <= bet) reached = tier;
    return reached;
}

void PayOnce(Call& call, BingoRound& round) {
    if (round.PaidAt || !round.IsWon()) return;
    round.PaidAt = call.Now();
    PostToInbox(call, {.TemplateId = "BingoCardRewardCollection", .ScratcherType = round.Tier});
}

List<int> Shuffled(Random& random, int first, int count) {
    List<int> numbers;
    while (numbers.Count() < count) numbers.Add(first + numbers.Count());
    random.Shuffle(numbers);
    return numbers;
}

// Deals the next card. If the former card has won and isn't paid yet, pays it first.
void DealCard(Call& call, BingoRound& round) {
    constexpr int perColumn = Game.MaxNumber / Game.Size;
    PayOnce(call, round);
    // A random generator of its own, so that dealing a card doesn't change what the reels draw.
    Random random(std::hash<std::string>()(Format("{0} {1} {2}", call.Player().Id(), round.Number, call.Now())));
    round = {.Number = round.Number + 1, .Start = call.Now(), .Hopper = Shuffled(random, 1, Game.MaxNumber)};
    round.TakeTier(*TierFor(call, UsualBetInSteps(call))); // a guess: the card's tier depends on the bet that begins the round
    round.Cells.Resize(Game.Size * Game.Size);
    for (int column = 0; column < Game.Size; ++column) {
        const List<int> numbers = Shuffled(random, column * perColumn + 1, perColumn);
        for (int row = 0; row < Game.Size; ++row) round.Cells[row * Game.Size + column] = numbers[row];
    }
    round.Cells[round.Cells.Count() / 2] = 0;
}

bool IsNextCardDue(const Call& call, const BingoRound& round) {
    return round.Number == 0 || call.Now() >= round.End() + (round.HasBegun ? PauseMs : 0);
}

// The round to send in a reply. If the next card is due, deals it first. Null if the config has no bingo.
const BingoRound* UpToDateRound(Call& call) {
    if (Tiers(call).IsEmpty() || !call.Config().FlagSetting("AllowBingo")) return nullptr;
    const BingoRound& round = call.Player().Peek<BingoRound>();
    if (IsNextCardDue(call, round)) DealCard(call, *call.Player().Get<BingoRound>());
    return &round;
}

// If the round is over, mails its prize, which would otherwise come only when the player next opens a machine.
void PayFinishedRound(Call& call) {
    if (call.Player().Has<BingoRound>() && IsNextCardDue(call, call.Player().Peek<BingoRound>()))
        PayOnce(call, *call.Player().Get<BingoRound>());
}

// Adds the card to the reply. Once the card's prize is paid, the card isn't sent as won any more, or a restarted client would claim it
// again.
void AddCard(Call& call, const BingoRound& round, bool isFirstSpin, JsonValue& reply) {
    List<int> hits;
    for (int cell = 0; cell < round.Cells.Count(); ++cell)
        if (round.IsHit(cell)) hits.Add(cell);
    const List<int> line = round.Line();
    const BingoCardTO card{.BingoRoundId = round.Number,
                           .CardConfigId = round.Tier,
                           .CardConfigCells = round.Cells,
                           .DroppedNumbers = Text::Join(round.Dropped, ","),
                           .HitIndices = Text::Join(hits, ","),
                           .CurrentSpend = round.Spend,
                           .SpendThreshold = round.Threshold,
                           .IsWon = !line.IsEmpty() && !round.PaidAt,
                           .WinningPattern = line,
                           .MaxWinners = 1,
                           .NumberOfWinners = round.PaidAt != 0,
                           .StartEpochMillisecond = round.HasBegun ? round.Start : call.Now(),
                           .TimeInMinutes = round.Minutes,
                           .CardType = round.Tier,
                           .TierName = round.Tier,
                           .IsRoundRunning = call.Now() < round.End(),
                           .IsFirstSpinInRound = isFirstSpin};
    AddSlice(reply, BingoSlotsSlice{Create<BingoCardTO>(card)});
}

// Counts the bet, and returns whether it is the round's first. The round's time starts with the first bet, as the card may have been dealt
// long before.
bool CountBet(Call& call, const Spin& spin) {
    BingoRound& round = *call.Player().Get<BingoRound>();
    const bool isFirst = !std::exchange(round.HasBegun, true);
    if (isFirst) {
        round.Start = call.Now();
        round.TakeTier(*TierFor(call, spin.Bet()));
    }
    const std::int64_t before = std::exchange(round.Spend, Saturate::Add(round.Spend, spin.cost));
    round.Drop(round.Spend / round.Threshold - before / round.Threshold);
    return isFirst;
}

void CountSpin(Call& call, const Spin& spin, JsonValue& reply) {
    const BingoRound* round = UpToDateRound(call);
    if (!round) return;
    const bool counts = spin.cost > 0 && spin.IsForCoins() && call.Now() < round->End() && !round->IsWon();
    const bool isFirst = counts && CountBet(call, spin);
    AddCard(call, *round, isFirst, reply);
}

void ShowCard(Call& call, const Machine&, JsonValue& reply) {
    if (const BingoRound* round = UpToDateRound(call)) AddCard(call, *round, false, reply);
}

// Pays the prize only once, so the client may repeat this request.
BingoClaimServiceResponse ClaimReward(Call& call) {
    const Ptr<BingoRound> round = call.Player().Get<BingoRound>();
    if (!round->IsWon()) RefuseDeviceBehind("The bingo card has not won"); // the player's other device has got the next card already
    PayOnce(call, *round);
    BingoClaimServiceResponse reply;
    reply.InboxTO = InboxOf(call);
    return reply;
}

std::string ChangeRound(Call& call, const DevCommand::Words& words) {
    if (!UpToDateRound(call)) Throw("Bingo is switched off");
    const Ptr<BingoRound> round = call.Player().Get<BingoRound>();
    if (words[0] == "balls") round->Drop(Parse::Int(words[1]).value());
    else if (words[0] == "win") round->Drop(Game.MaxNumber);
    else if (words[0] == "end") round->Start = call.Now() - round->Minutes * MinuteMs;
    else if (words[0] == "card") DealCard(call, *round), round->TakeTier(call.Config().Row<BingoTierVO>("BingoTiers", words[1]));
    else Throw("There is no such change");
    round->HasBegun = true;
    return ToJson(*round);
}

const PlayerPayloadHook bingoConfig([](Call&, FetchPlayerServiceResponse& payload) {
    payload.Slices.Add(BingoSlice{Create<BingoConfigTO>(Game)});
});
const DueHook finishedRound(PayFinishedRound);
const SpinHook bingoBalls({.answer = CountSpin, .open = ShowCard});
const ServiceMethod claimReward("bingoService/claimReward", ClaimReward);
const DevCommand bingoCommand("bingo balls <n> | win | end | card <tier>", ChangeRound);

}

}
