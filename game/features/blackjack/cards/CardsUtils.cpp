#include "game/features/blackjack/cards/CardsUtils.h"

#include "engine/core/text/Format.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/StringExtensions.h"

namespace Com::Velquor::Corvane {

namespace {

bool IsRed(CardSuitEnum suit) { return suit == CardSuitEnum::Diamonds || suit == CardSuitEnum::Hearts; }

}

std::string CardsUtils::PlayerCardSuitSpritePath(CardSuitEnum suit) { return Format("Blackjack{0}1", suit); }

std::string CardsUtils::PlayerCardCourtSpritePath(CardSuitEnum suit, CardRankEnum rank) {
    return rank >= CardRankEnum::Jack && rank <= CardRankEnum::King ? Format("Blackjack{0}{1}", IsRed(suit) ? "Red" : "Blue", rank) : "";
}

std::string_view CardsUtils::RankText(CardRankEnum rank) {
    constexpr std::string_view texts[] = {"", "A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K", "A"};
    return std::size_t(rank) < std::size(texts) ? texts[int(rank)] : "";
}

Color CardsUtils::SuitColor(CardSuitEnum suit) {
    if (IsRed(suit)) return StringExtensions::HexToColor("8a1213");
    return StringExtensions::HexToColor("000000", suit == CardSuitEnum::Clubs || suit == CardSuitEnum::Spades ? 1 : 0);
}

void CardsUtils::PopulateRankText(const Ref<Label>& text, CardSuitEnum suit, CardRankEnum rank, const List<Ref<Image>>& suitImages) {
    const Color color = SuitColor(suit);
    if (text) {
        text->SetColor(color);
        text->SetText(RankText(rank));
    }
    for (const Ref<Image>& image : suitImages) image->SetColor(color);
}

}
