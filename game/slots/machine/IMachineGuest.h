#pragma once
#include "game/hud/ScreenGuests.h"

namespace Com::Velquor::Corvane {

// What a feature's view at a machine hears and decides, if it derives from this: see GuestOf.
class IMachineGuest : public IScreenGuest {
public:
    // Asked for each spin. A guest that refuses it tells the player why.
    virtual bool AllowsSpin() { return true; }
    // While something of the guest's lies over the machine, it does not spin.
    virtual bool CoversMachine() const { return false; }
    virtual void OnBetTaken() {}
    // The player's new rank in the tournament, when it is worth a word.
    virtual void OnRankUp(std::int64_t /*rank*/) {}
    virtual void OnCoinsWanted() {}

    // These two hold the machine as ShowSpinResult does: after a win of so many bets, and after a loss that leaves the player few coins.
    virtual bool ShowBigWin(double /*multiplier*/, const Delegate<void()>& /*done*/) { return false; }
    virtual bool OfferCoins(const Delegate<void()>& /*done*/) { return false; }
};

}
