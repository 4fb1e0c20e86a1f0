#include "engine/core/text/Text.h"
#include "game/features/blackjack/round/BlackjackPlayer.h"
#include "tests/support/BasicStrategy.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor::Corvane {
namespace {

namespace House = Server::Blackjack;
using House::Action;

// The ranks in a text like "A T 9".
List<CardRankEnum> RanksOf(std::string_view cards) {
    return Text::Split(cards, ' ').Select([](const std::string& card) {
        return CardRankEnum(std::string_view("--23456789TJQKA").find(card));
    });
}

// Plays a hand with a bet of 100. The cards are dealt in this order: player, dealer, player, hole card, and so on.
House::Table Played(std::string_view cards, std::string_view actions) {
    House::Table table{.stacked = RanksOf(cards).Select([](CardRankEnum rank) { return House::CardOf(rank, CardSuitEnum::Spades); })};
    table.Deal(100, Random::Shared());
    for (const std::string& name : Text::Split(actions, ' ', Text::Empties::Drop)) {
        EXPECT_TRUE(table.Allows(ValueOf<Action>(name))) << name;
        table.Play(ValueOf<Action>(name));
    }
    return table;
}

TEST(BlackjackRulesTest, TheHousePaysByTheRulesOnItsFelt) {
    const struct {
        const char *cards, *actions, *hands;
    } rounds[] = {{"T 9 K T", "Stand", "Won 200"},
                  {"T T 8 8", "Stand", "Tied 100"},
                  {"T T 6 6 K", "Hit", "Busted 0"},
                  {"T A 8 6", "Stand", "Won 200"},    // the dealer stands on a soft 17
                  {"T A 8 5 T 3", "Stand", "Lost 0"}, // the dealer's soft 16 turns hard
                  {"T 6 2 T T", "Stand", "Won 200"},  // the dealer busts
                  {"A 6 K 5", "", "Won 220"},         // the dealer draws nothing against a blackjack
                  {"A A K K", "", "Tied 100"},
                  {"5 K 6 A", "", "Lost 0"},          // the dealer's blackjack ends the hand before a double
                  {"5 T 6 6 T 5", "Hit", "Tied 100"}, // with 21 points he is not asked again
                  {"5 T 6 7 9", "Double", "Won 400"},
                  {"T T 2 7 K", "Double", "Busted 0"},
                  {"8 T 8 9 3 T 9", "Split Double Stand", "Won 400, Lost 0"},
                  {"A 6 A 5 K 9 T", "Split", "Won 220, Lost 0"}, // a split ace gets only one card; with a king it is a blackjack
                  {"A T A 7 A 9 2 8", "Split Split", "Lost 0, Won 200, Won 200"}};
    for (const auto& round : rounds) {
        SCOPED_TRACE(round.cards);
        const House::Table table = Played(round.cards, round.actions);
        EXPECT_FALSE(table.IsInPlay());
        EXPECT_EQ(Text::Join(table.hands.Select([](const House::Hand& hand) { return Format("{0} {1}", hand.state, hand.win); }), ", "),
                  round.hands);
        EXPECT_TRUE(table.stacked.IsEmpty() && table.shoe.Count() == 312) << "it takes exactly those cards";
    }
}

TEST(BlackjackRulesTest, AHandAllowsOnlyItsOwnActions) {
    const struct {
        const char *cards, *actions, *allowed;
    } turns[] = {{"8 5 8 5", "", "Hit Stand Split Double"},
                 {"T 5 K 5", "", "Hit Stand Double"},
                 {"2 5 2 5 2", "Hit", "Hit Stand"},
                 {"A 5 A 5 A 3", "Split", "Stand Split"},
                 {"8 5 8 5 8 8 8 8 8 8", "Split Split Split", "Hit Stand Double"},
                 {"T T T T", "Stand", ""}};
    for (const auto& turn : turns) {
        const House::Table table = Played(turn.cards, turn.actions);
        const List<Action> allowed = ValuesOf<Action>().Where([&](Action action) { return table.Allows(action); });
        EXPECT_EQ(Text::Join(allowed.Select([](Action action) { return std::string(NameOf(action)); }), " "), turn.allowed) << turn.cards;
        EXPECT_FALSE(table.Allows(Action(5)));
    }
}

// The result of a round varies by 1.15 bets, so the average of 300,000 rounds is exact to 0.2 %.
TEST(BlackjackRulesTest, BasicStrategyGetsNearlyAllOfItsStakesBack) {
    Random random(21);
    House::Table table;
    std::int64_t staked = 0, won = 0;
    for (int round = 0; round < 300'000; ++round) {
        table.Deal(2, random);
        while (table.IsInPlay()) table.Play(House::BasicStrategy(table));
        for (const House::Hand& hand : table.hands) staked += hand.bet;
        won += table.Won();
    }
    const double percent = 100.0 * double(won) / double(staked);
    RecordProperty("return", std::to_string(percent));
    EXPECT_GE(percent, 97);
    EXPECT_LE(percent, 99);
}

TEST(BlackjackRulesTest, TheClientTotalsTheCardsThatAreFaceUp) {
    const struct {
        const char* cards;
        int total;
        bool isBlackjack = false, canSplit = false;
    } hands[] = {{"A K", 21, true}, {"A 6", 17},     {"A 6 T", 17}, {"A A", 12, false, true},
                 {"A A 9", 21},     {"A A A K", 13}, {"T Q", 20},   {"K Q J", 30}};
    for (const auto& expected : hands) {
        SCOPED_TRACE(expected.cards);
        BlackjackHand hand(nullptr);
        for (const CardRankEnum rank : RanksOf(expected.cards)) hand.Cards.Add(Create<Card>(CardSuitEnum::Clubs, rank))->FaceUp();
        EXPECT_EQ(hand.IsBlackJack(), expected.isBlackjack);
        EXPECT_EQ(hand.CanSplit(), expected.canSplit);
        hand.AddCard(Create<Card>(CardSuitEnum::Clubs, CardRankEnum::King));
        EXPECT_EQ(hand.HandTotal(), expected.total);
    }
}

}
}
