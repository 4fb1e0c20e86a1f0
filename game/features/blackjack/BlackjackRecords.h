#pragma once
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/Corvane.h"
#include "game/features/blackjack/cards/CardEnum.h"

namespace Com::Velquor::Corvane::Backend {

// The player can act only on a hand that is `InAction`. `Tied`: the hand equals the dealer's, and the stake is paid back.
ENUM(BlackjackHandStateEnum, None, Betting, WaitingTurn, InAction, SittingTurn, Stands, Busted, Tied, Lost, Won, Split)
// The values are sent to the backend as action codes.
ENUM(BlackjackAction, Hit = 1, Stand = 2, Split = 3, Double = 4)

struct BlackjackCardSTO {
    static Ptr<BlackjackCardSTO> Of(CardSuitEnum suit, CardRankEnum rank, CardStateEnum state = CardStateEnum::FaceDown) {
        return Create<BlackjackCardSTO>(BlackjackCardSTO{std::string(NameOf(suit)), std::string(NameOf(rank)), std::string(NameOf(state))});
    }
    // The members below as values of their enums. An unknown name is logged, and gives `None`.
    CardSuitEnum SuitEnum() const;
    CardRankEnum RankEnum() const;
    CardStateEnum StateEnum() const;

    std::string Suit, Rank, CardState;

    FIELDS(BlackjackCardSTO, void, Suit, Rank, CardState)
};

struct BlackjackHandSTO {
    BlackjackHandStateEnum HandStateEnum() const;

    List<Ptr<BlackjackCardSTO>> Cards; // in the order in which they were dealt
    std::string HandState;
    int HandIndex = 0;
    std::int64_t Win = 0; // includes the stake, so a `Tied` hand wins its bet
    std::int64_t CurrentBet = 0;
    bool IsSplitAce = false;
    bool CanOnlySplit = false; // a split ace: the player can split it again or stand, but take no card

    FIELDS(BlackjackHandSTO, void, Cards, HandState, HandIndex, Win, CurrentBet, IsSplitAce, CanOnlySplit)
};

// The player, or the dealer if `PlayerId` is empty.
struct BlackjackPlayerSTO {
    std::string PlayerId;
    List<Ptr<BlackjackHandSTO>> Hands;
    int ActiveHandIndex = 0, BetLevelIndex = 0, BetMultiplierIndex = 0;

    FIELDS(BlackjackPlayerSTO, void, PlayerId, Hands, ActiveHandIndex, BetLevelIndex, BetMultiplierIndex)
};

// The whole table after a request. The functions return null for what isn't there; an empty player id means the dealer, who has one hand.
struct BlackjackGameSTO {
    // Removes the broken parts of a damaged reply. Must be called before anything else is read.
    void Sanitize();
    Ptr<BlackjackPlayerSTO> GetPlayer(std::string_view playerId) const;
    Ptr<BlackjackHandSTO> GetHand(std::string_view playerId, int handIndex) const;
    Ptr<BlackjackCardSTO> GetCard(std::string_view playerId, int handIndex, int cardIndex) const;
    Ptr<BlackjackCardSTO> GetLastCard(std::string_view playerId, int handIndex) const;
    int GetPlayerActiveHandIndex(std::string_view playerId) const { return GetPlayer(playerId)->ActiveHandIndex; }

    std::string GameId;
    int CurrentPlayerIndex = 0; // equals the number of players when it is the dealer's turn
    List<std::string> PlayersIds;
    List<Ptr<BlackjackPlayerSTO>> Players;
    Ptr<BlackjackPlayerSTO> Dealer;
    List<Ptr<BlackjackCardSTO>> DealtCards;
    bool IsFromCIVT = false;
    std::string InvitationalId;

    FIELDS(BlackjackGameSTO, void, GameId, CurrentPlayerIndex, PlayersIds, Players, Dealer, DealtCards, IsFromCIVT, InvitationalId)
};

struct BaseBlackjackServiceResponse : BaseServiceResponse {
    std::string GameId;
    List<std::string> PlayersIds;
    Ptr<BlackjackGameSTO> GameSTO;
    bool IsFreshDeck = false;
    std::int64_t BJToken = 0;

    FIELDS(BaseBlackjackServiceResponse, BaseServiceResponse, GameId, PlayersIds, GameSTO, IsFreshDeck, BJToken)
};

// What the reply `FetchPlayerServiceResponse` says about blackjack.
struct BlackjackSlice {
    Ptr<BlackjackGameSTO> PendingBlackjackGameSto;

    FIELDS(BlackjackSlice, void, PendingBlackjackGameSto)
};

}
