#include "game/features/blackjack/BlackjackRecords.h"

#include "framework/core/extensions/ListExtensions.h"
#include "framework/core/extensions/MiscUtils.h"

namespace Com::Velquor::Corvane::Backend {

CardSuitEnum BlackjackCardSTO::SuitEnum() const { return MiscUtils::TryParseEnum<CardSuitEnum>(Suit); }
CardRankEnum BlackjackCardSTO::RankEnum() const { return MiscUtils::TryParseEnum<CardRankEnum>(Rank); }
CardStateEnum BlackjackCardSTO::StateEnum() const { return MiscUtils::TryParseEnum<CardStateEnum>(CardState); }
BlackjackHandStateEnum BlackjackHandSTO::HandStateEnum() const { return MiscUtils::TryParseEnum<BlackjackHandStateEnum>(HandState); }

void BlackjackGameSTO::Sanitize() {
    PlayersIds = ListExtensions::RemoveNullOrEmptyEntries(PlayersIds);
    Players = ListExtensions::RemoveNullEntries(Players);
}

Ptr<BlackjackPlayerSTO> BlackjackGameSTO::GetPlayer(std::string_view playerId) const {
    return Players.Find([&](const Ptr<BlackjackPlayerSTO>& player) { return player->PlayerId == playerId; });
}

Ptr<BlackjackHandSTO> BlackjackGameSTO::GetHand(std::string_view playerId, int handIndex) const {
    const Ptr<BlackjackPlayerSTO> player = playerId.empty() ? Dealer : GetPlayer(playerId);
    return player ? player->Hands.At(playerId.empty() ? 0 : handIndex) : nullptr;
}

Ptr<BlackjackCardSTO> BlackjackGameSTO::GetCard(std::string_view playerId, int handIndex, int cardIndex) const {
    const Ptr<BlackjackHandSTO> hand = GetHand(playerId, handIndex);
    return hand ? hand->Cards.At(cardIndex) : nullptr;
}

Ptr<BlackjackCardSTO> BlackjackGameSTO::GetLastCard(std::string_view playerId, int handIndex) const {
    const Ptr<BlackjackHandSTO> hand = GetHand(playerId, handIndex);
    return hand ? hand->Cards.At(hand->Cards.Count() - 1) : nullptr;
}

}
