#pragma once
#include "game/hud/ScreenGuests.h"

namespace Com::Velquor::Corvane {

// The base of a feature's view that must know what happens at a machine, or has a say in it. Features add their views with
// GuestOf<BaseSlotsHomeView>.
class IMachineGuest : public IScreenGuest {
public:
    // Asked before each spin. A guest that returns false must tell the player why.
    virtual bool AllowsSpin() { return true; }
    // While this is true, the machine doesn't spin, as a view of the guest lies over it.
    virtual bool CoversMachine() const { return false; }
    virtual void OnBetTaken() {}
    // Called if the player's rank in the tournament has risen enough to be announced.
    virtual void OnRankUp(std::int64_t /*rank*/) {}
    virtual void OnCoinsWanted() {}

    // These return true to stop the machine until `done` is called. ShowBigWin is asked after a win of `multiplier` bets, and OfferCoins
    // after a loss that leaves the player few coins.
    virtual bool ShowBigWin(double /*multiplier*/, const Delegate<void()>& /*done*/) { return false; }
    virtual bool OfferCoins(const Delegate<void()>& /*done*/) { return false; }
};

}
