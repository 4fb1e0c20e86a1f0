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
    // Shows the button until `end`, and refreshes it then. Without `end` the button hides; an empty DateTime shows it without a time. The
    // badge shows `usable`, the number of things that the player can use there.
    void ShowUntil(std::optional<DateTime> end, std::int64_t usable = 0);

private:
    Ref<BaseCountdownTimer> time;
    Ref<SceneObject> badge;

    FIELDS(LobbyEventButton, LobbyBarButton, time, badge)
};

}
