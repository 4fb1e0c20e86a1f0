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
// The figure of a jack, queen or king; empty for other ranks.
std::string PlayerCardCourtSpritePath(CardSuitEnum suit, CardRankEnum rank);
// Empty for None.
std::string_view RankText(CardRankEnum rank);
Color SuitColor(CardSuitEnum suit);
// Also tints the images.
void PopulateRankText(const Ref<Label>& text, CardSuitEnum suit, CardRankEnum rank, const List<Ref<Image>>& suitImages);
// The ace counts too.
inline bool IsTenOrPicture(const Card& card) { return card.Rank >= CardRankEnum::Ten && card.Rank <= CardRankEnum::Ace; }

}

// What a deck is made of. An unknown type is logged and has nothing.
namespace Com::Velquor::Corvane::CardsEnumsUtils {

List<CardSuitEnum> GetDeckSuits(CardDeckTypeEnum deckType);
List<CardRankEnum> GetDeckRanks(CardDeckTypeEnum deckType);

}
