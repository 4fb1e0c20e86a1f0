#include "game/features/blackjack/round/BlackjackHand.h"

#include "engine/core/text/Text.h"
#include "game/features/blackjack/cards/CardsUtils.h"

namespace Com::Velquor::Corvane {

int BlackjackUtils::CardValue(CardRankEnum rank) {
    if (rank == CardRankEnum::Ace) return 11;
    return rank >= CardRankEnum::One && rank <= CardRankEnum::King ? std::min(int(rank), 10) : 0;
}

int BlackjackUtils::CalculateBlackjackCardsTotal(const List<Ptr<Card>>& cards) {
    int total = 0;
    bool hasAce = false;
    for (const Ptr<Card>& card : cards) {
        if (!card->IsFaceUp()) continue;
        hasAce |= card->Rank == CardRankEnum::Ace;
        total += card->Rank == CardRankEnum::Ace ? 1 : CardValue(card->Rank);
    }
    return hasAce && total + 10 <= BestTotal ? total + 10 : total;
}

std::string BlackjackHand::CardsAnalyticsStr() const {
    return Text::Join(Cards.Select([](const Ptr<Card>& card) { return std::string(CardsUtils::RankText(card->Rank)); }), ",");
}

}
