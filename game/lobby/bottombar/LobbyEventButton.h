#pragma once
#include "engine/core/values/DateTime.h"
#include "game/lobby/bottombar/LobbyBarButton.h"

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

// The way to something that comes and goes, with the time that it has left.
class LobbyEventButton : public LobbyBarButton {
protected:
    // Without an end the button hides, and with an empty one it names no time. It may lie in the past; else it refreshes the button.
    void ShowUntil(std::optional<DateTime> end);

private:
    Ref<BaseCountdownTimer> time;

    FIELDS(LobbyEventButton, LobbyBarButton, time)
};

}
