#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

struct PiggyBankEvents {
    static constexpr const char* OnPiggyBankPurchaseComplete = "PiggyBankEvent.OnPiggyBankPurchaseComplete";
    static constexpr const char* OnPiggyBankCanceled = "PiggyBankEvent.OnPiggyBankCanceled";
};

// The piggy bank that bets fill.
class IPiggyBank : public virtual IGameService {
public:
    // Opens the clan's bank over the clan's window, which stays open.
    virtual void OpenClanBank(Ref<SceneObject> over) = 0;
};

}
