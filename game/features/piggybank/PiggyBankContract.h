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

// The piggy bank. Coins collect in it while the player bets, and he can buy them.
class IPiggyBank : public virtual IGameService {
public:
    // Opens the clan's piggy bank on top of the clan's window `over`.
    virtual void OpenClanBank(Ref<SceneObject> over) = 0;
};

}
