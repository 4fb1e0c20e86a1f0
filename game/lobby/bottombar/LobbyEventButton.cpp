#include "game/lobby/bottombar/LobbyEventButton.h"

#include "framework/core/time/ServerTime.h"
#include "framework/ui/timers/CountdownTimers.h"

namespace Com::Velquor::Corvane {

COMPONENT(LobbyEventButton)

void LobbyEventButton::ShowUntil(std::optional<DateTime> end) {
    OwnerSceneObject().SetActive(end.has_value());
    time->Stop();
    time->ToggleVisibility(end && !end->IsNone());
    if (!end || end->IsNone()) return;
    const bool isOver = *end < ServerTime::UtcNow();
    time->Populate(*end, isOver ? Delegate<void()>() : Delegate<void()>{this, &LobbyEventButton::Refresh});
}

}
