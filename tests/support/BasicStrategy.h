/*
 * Chooses a move for the active hand from its cards and the dealer's first card. The order of the
 * checks matters: a pair that isn't split, or a double that the table doesn't allow, is then
 * judged by its total.
 */
#pragma once
#include "game/features/blackjack/BlackjackTable.backend.h"

namespace Com::Velquor::Server::Blackjack {

// The move of blackjack's basic strategy, from its chart for six decks and a dealer who stands on every 17.
inline Action BasicStrategy(const Table& table) {
    const Hand& hand = table.hands[table.active];
    const int first = PointsOf(table.dealer.cards[0]), up = first == 1 ? 11 : first, total = hand.Total();
    const auto against = [up](int lowest, int highest) { return up >= lowest && up <= highest; };
    if (table.Allows(Action::Split)) {
        const int pair = PointsOf(hand.cards[0]);
        if (pair == 1 || pair == 8 || ((pair == 2 || pair == 3 || pair == 7) && up <= 7) || (pair == 6 && up <= 6) ||
            (pair == 4 && against(5, 6)) || (pair == 9 && up <= 9 && up != 7))
            return Action::Split;
    }
    const bool isSoft = hand.IsSoft();
    // Soft 13 and 14 double from a 5, 15 and 16 from a 4, 17 and 18 from a 3, each up to a 6.
    const bool doubles = isSoft ? total >= 13 && total <= 18 && against(5 - (total - 13) / 2, 6)
                                : (total == 9 && against(3, 6)) || (total == 10 && up <= 9) || (total == 11 && up <= 10);
    if (doubles && table.Allows(Action::Double)) return Action::Double;
    // Soft 18 stands, except against 9, 10 or an ace.
    const bool stands = isSoft ? total >= (up >= 9 ? 19 : 18) : total >= (up >= 7 ? 17 : up >= 4 ? 12 : 13);
    return stands ? Action::Stand : Action::Hit;
}

}
