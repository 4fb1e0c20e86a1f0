#include "game/features/blackjack/round/BlackjackPlayer.h"

#include "engine/core/values/Saturate.h"

namespace Com::Velquor::Corvane {

void BaseBlackjackPlayer::ClearAllHands() {
    ActiveHand = Create<BlackjackHand>(this);
    Hands = {ActiveHand};
}

Ptr<BlackjackHand> BaseBlackjackPlayer::SplitHand(BlackjackHand& hand) {
    const auto added = Create<BlackjackHand>(this, Hands.Count());
    added->AddCard(hand.Split());
    added->HandState = BlackjackHandStateEnum::WaitingTurn;
    added->CurrentBet = ActiveHand->CurrentBet;
    return Hands.Add(added);
}

Ptr<BlackjackHand> BaseBlackjackPlayer::HandFrom(const BlackjackHandSTO& record) {
    const auto hand = Create<BlackjackHand>(this, record.HandIndex);
    hand->HandState = record.HandStateEnum();
    hand->CurrentBet = record.CurrentBet;
    hand->CanOnlySplit = record.CanOnlySplit;
    for (const Ptr<BlackjackCardSTO>& card : record.Cards) hand->AddCard(Create<Card>(*card));
    return hand;
}

void BaseBlackjackPlayer::SetResumeData(const BlackjackPlayerSTO& record) {
    Hands = record.Hands.Select([this](const Ptr<BlackjackHandSTO>& hand) { return HandFrom(*hand); });
    ActiveHand = Hands.At(record.ActiveHandIndex, ActiveHand);
}

std::int64_t BlackjackPlayer::TotalPlayerBetForAllHands() const {
    std::int64_t total = 0;
    for (const Ptr<BlackjackHand>& hand : Hands) total = Saturate::Add(total, hand->CurrentBet);
    return total;
}

void BlackjackDealer::TurnDealerSecondCard(const BlackjackCardSTO& record) {
    Card& card = *ActiveHand->Cards[1];
    card.UpdateCardRankAndSuit(record.SuitEnum(), record.RankEnum());
    card.FaceUp();
}

void BlackjackDealer::SetResumeData(const BlackjackPlayerSTO& record) {
    ActiveHand = HandFrom(*record.Hands.First());
    ActiveHand->Cards[1]->IsSecondDealerCard = true;
    Hands = {ActiveHand};
}

}
