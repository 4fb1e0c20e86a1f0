#include "game/features/blackjack/BlackjackTable.backend.h"

namespace Com::Velquor::Server::Blackjack {

// The cards are shuffled when less than a quarter of them is left. No round needs more than that.
constexpr int DeckSize = 52, ShoeSize = 6 * DeckSize, ShuffleBelow = ShoeSize / 4;
constexpr int MostHands = 4, DealerStandsOn = 17;

int Hand::HardTotal() const {
    int total = 0;
    for (const int card : cards) total += PointsOf(card);
    return total;
}

bool Hand::IsSoft() const {
    return cards.Any([](int card) { return PointsOf(card) == 1; }) && HardTotal() <= 11;
}

bool Table::Deal(std::int64_t bet, Random& random) {
    const bool isFresh = shoe.Count() < ShuffleBelow;
    if (isFresh) {
        shoe.Clear();
        for (int card = 0; card < ShoeSize; ++card) shoe.Add(card % DeckSize);
        random.Shuffle(shoe);
    }
    hands = {{.bet = bet}};
    dealer = {};
    active = 0;
    for (int pass = 0; pass < 2; ++pass) {
        hands[0].cards.Add(Draw());
        dealer.cards.Add(Draw());
    }
    if (dealer.IsBlackjack()) hands[0].state = HandState::Stands;
    Advance();
    return isFresh;
}

bool Table::CanSplit(const Hand& hand) const { return hand.IsPair() && hands.Count() < MostHands; }

bool Table::Allows(Action action) const {
    if (!IsInPlay()) return false;
    const Hand& hand = hands[active];
    switch (action) {
    case Action::Hit: return !hand.isSplitAce;
    case Action::Stand: return true;
    case Action::Split: return CanSplit(hand);
    case Action::Double: return !hand.isSplitAce && hand.cards.Count() == 2;
    }
    return false;
}

void Table::Play(Action action) {
    Hand& hand = hands[active];
    if (action == Action::Split) {
        hand.isSplitAce = PointsOf(hand.cards[0]) == 1;
        Hand added{.cards = {hand.cards.TakeLast()}, .bet = hand.bet, .isSplitAce = hand.isSplitAce};
        hand.cards.Add(Draw());
        added.cards.Add(Draw());
        if (added.IsBlackjack()) added.state = HandState::Stands;
        hands.Add(std::move(added));
    } else {
        if (action != Action::Stand) hand.cards.Add(Draw());
        if (action == Action::Double) hand.bet *= 2;
        if (action != Action::Hit) hand.state = HandState::Stands;
    }
    Advance();
}

// Moves `active` on to the next hand in which the player can choose an action. If there is none, the dealer plays and the round ends.
void Table::Advance() {
    for (; IsInPlay(); ++active) {
        Hand& hand = hands[active];
        const int total = hand.Total();
        const bool hasChoice = hand.state != HandState::Stands && total < 21 && (!hand.isSplitAce || CanSplit(hand));
        hand.state = hasChoice ? HandState::InAction : total > 21 ? HandState::Busted : HandState::Stands;
        if (hasChoice) return;
    }
    Settle();
}

void Table::Settle() {
    // The dealer draws no cards if all hands are busts or blackjacks, as these have already lost or won.
    const bool mustDraw = hands.Any([](const Hand& hand) { return hand.state != HandState::Busted && !hand.IsBlackjack(); });
    while (mustDraw && dealer.Total() < DealerStandsOn) dealer.cards.Add(Draw());

    const auto strengthOf = [](const Hand& hand) { return hand.IsBlackjack() ? 22 : hand.Total() > 21 ? 0 : hand.Total(); };
    const int toBeat = strengthOf(dealer);
    for (Hand& hand : hands) {
        if (hand.state == HandState::Busted) continue;
        const int lead = strengthOf(hand) - toBeat;
        hand.state = lead > 0 ? HandState::Won : lead < 0 ? HandState::Lost : HandState::Tied;
        hand.win = lead < 0 ? 0 : lead == 0 ? hand.bet : hand.IsBlackjack() ? hand.bet * 11 / 5 : hand.bet * 2;
    }
}

std::int64_t Table::Won() const {
    std::int64_t won = 0;
    for (const Hand& hand : hands) won += hand.win;
    return won;
}

std::int64_t Table::Score() const {
    std::int64_t score = 0;
    for (const Hand& hand : hands) score += hand.state == HandState::Won ? hand.win : 0;
    return score;
}

}
