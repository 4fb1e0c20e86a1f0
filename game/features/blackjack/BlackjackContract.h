#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct BlackjackEvents {
    static constexpr const char* OnCannotAffordHand = "BlackjackTableEvent.OnCannotAffordHand";
};

// The way to a blackjack table.
class IBlackjack : public virtual IGameService {
public:
    // With `isFromInvitational`, sets the game mode to Invitational first.
    virtual void LoadBlackjackTable(int betLevelIndex, bool isFromInvitational = false) = 0;
};

}
