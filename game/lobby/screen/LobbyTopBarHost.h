#pragma once
#include "game/hud/topbar/TopBarHostComponent.h"

namespace Com::Velquor::Corvane {

// Holds the lobby's top bar. Holds toasts back while a window is open, as they would cover the window's corner.
class LobbyTopBarHost : public TopBarHostComponent {
public:
    void HoldToasts(bool isOn);
    bool HoldsToasts() const override { return Base::HoldsToasts() || isHolding; }

private:
    bool isHolding = false;

    FIELDS(LobbyTopBarHost, TopBarHostComponent)
};

}
