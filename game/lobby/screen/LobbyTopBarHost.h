#pragma once
#include "game/hud/topbar/TopBarHostComponent.h"

namespace Com::Velquor::Corvane {

// Keeps news back while a window is open, on whose corner it would lie.
class LobbyTopBarHost : public TopBarHostComponent {
public:
    void HoldToasts(bool isOn);
    bool HoldsToasts() const override { return Base::HoldsToasts() || isHolding; }

private:
    bool isHolding = false;

    FIELDS(LobbyTopBarHost, TopBarHostComponent)
};

}
