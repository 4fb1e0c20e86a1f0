#pragma once
#include "engine/core/values/DateTime.h"
#include "game/lobby/bottombar/LobbyBarButton.h"

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

// The button of a temporary event, with the time that is left.
class LobbyEventButton : public LobbyBarButton {
public:
    // The text of a badge for that count, at most 99+.
    static std::string BadgeText(std::int64_t count);

protected:
    // Shows the button with the time that is left until `end`, and calls `Refresh` then. If `end` is an empty DateTime, shows the button
    // without a time. If there is no `end`, hides the button. The badge shows `usable`, the number of things that the player can use there.
    void ShowUntil(std::optional<DateTime> end, std::int64_t usable = 0);

private:
    Ref<BaseCountdownTimer> time;
    Ref<SceneObject> badge;

    FIELDS(LobbyEventButton, LobbyBarButton, time, badge)
};

}
