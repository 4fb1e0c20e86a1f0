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
    virtual void LoadBlackjackTable(int betLevelIndex) = 0;
};

}
