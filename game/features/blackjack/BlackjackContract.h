#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct BlackjackEvents {
    static constexpr const char* OnCannotAffordHand = "BlackjackTableEvent.OnCannotAffordHand";
};

class IBlackjack : public virtual IGameService {
public:
    // Opens a blackjack table, which `betLevelIndex` chooses. With `isFromInvitational`, the player plays for the chips of the invitational
    // tournament.
    virtual void LoadBlackjackTable(int betLevelIndex, bool isFromInvitational = false) = 0;
};

}
