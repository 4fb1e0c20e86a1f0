#pragma once
#include "game/features/blackjack/round/BlackjackHand.h"

namespace Com::Velquor::Corvane {

// The player or the dealer. There is always at least one hand, and one of them is active.
class BaseBlackjackPlayer : public Object {
public:
    explicit BaseBlackjackPlayer(std::string playerId) : PlayerId(std::move(playerId)) { ClearAllHands(); }

    bool HasMultiHands() const { return Hands.Count() > 1; }
    void ChangeActiveHand(int index) { ActiveHand = Hands[index]; }
    // Replaces all hands by a new one without cards.
    void ClearAllHands();
    // Moves the last card of `hand`, which must be the active one, into a new hand at the end of `Hands`. The new hand has the same bet,
    // and waits for its turn.
    Ptr<BlackjackHand> SplitHand(BlackjackHand& hand);
    virtual void SetResumeData(const BlackjackPlayerSTO& record);

    std::string PlayerId;
    List<Ptr<BlackjackHand>> Hands;
    Ptr<BlackjackHand> ActiveHand;

protected:
    Ptr<BlackjackHand> HandFrom(const BlackjackHandSTO& record);
};

class BlackjackPlayer : public BaseBlackjackPlayer {
public:
    static constexpr int MostHands = 4;

    using BaseBlackjackPlayer::BaseBlackjackPlayer;

    // The last of the player's hands: after a split, the new one.
    const Ptr<BlackjackHand>& LastActiveHand() const { return Hands.Last(); }
    bool CanSplit() const { return Hands.Count() < MostHands && ActiveHand->CanSplit(); }
    std::int64_t TotalPlayerBetForAllHands() const;

    int BetMultiplierIndex = 0; // which of the table's multipliers the player has chosen for his bet, counted from 0
};

class BlackjackDealer : public BaseBlackjackPlayer {
public:
    BlackjackDealer() : BaseBlackjackPlayer("") {}

    bool IsSecondCardTurned() const { return ActiveHand->Cards.Count() > 1 && ActiveHand->Cards[1]->IsFaceUp(); }
    // Shows the dealer's hidden card, whose suit and rank are not known before the dealer's turn.
    void TurnDealerSecondCard(const BlackjackCardSTO& record);
    void SetResumeData(const BlackjackPlayerSTO& record) override;
};

}
