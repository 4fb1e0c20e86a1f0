#pragma once
#include "engine/core/values/DateTime.h"
#include "game/lobby/bottombar/LobbyBarButton.h"

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

// The way to something that comes and goes, with the time that it has left.
class LobbyEventButton : public LobbyBarButton {
public:
    // A count as a badge has room for it, at most 99+.
    static std::string BadgeText(std::int64_t count);

protected:
    // Without an end the button hides; with an empty one it names no time. When a future end comes, the button refreshes. The badge tells
    // how many things the player can use there.
    void ShowUntil(std::optional<DateTime> end, std::int64_t usable = 0);

private:
    Ref<BaseCountdownTimer> time;
    Ref<SceneObject> badge;

    FIELDS(LobbyEventButton, LobbyBarButton, time, badge)
};

}
