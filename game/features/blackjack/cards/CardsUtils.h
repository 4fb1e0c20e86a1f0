#pragma once
#include "engine/core/Color.h"
#include "game/features/blackjack/cards/Card.h"

namespace Com::Velquor {
class Image;
class Label;
}

// The texts, colours and pictures of playing cards.
namespace Com::Velquor::Corvane::CardsUtils {

inline constexpr const char* PlayerCardViewAssetId = "BlackjackCardView";
inline constexpr const char* PlayerCardFaceSpriteId = "BlackjackCardFace1";
inline constexpr const char* PlayerCardBackSpriteId = "BlackjackCardBack1";

std::string PlayerCardSuitSpritePath(CardSuitEnum suit);
// The picture of a jack, queen or king; empty for other ranks.
std::string PlayerCardCourtSpritePath(CardSuitEnum suit, CardRankEnum rank);
// The rank as a card shows it, such as "10" or "K". Empty for `None`.
std::string_view RankText(CardRankEnum rank);
Color SuitColor(CardSuitEnum suit);
// Sets the rank's text and colour, and gives `suitImages` the same colour.
void PopulateRankText(const Ref<Label>& text, CardSuitEnum suit, CardRankEnum rank, const List<Ref<Image>>& suitImages);
// Whether a hand with this card can be a blackjack, which is an ace with a ten, jack, queen or king.
inline bool IsTenOrPicture(const Card& card) { return card.Rank >= CardRankEnum::Ten && card.Rank <= CardRankEnum::Ace; }

}
