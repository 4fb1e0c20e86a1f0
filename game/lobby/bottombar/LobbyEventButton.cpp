#include "game/lobby/bottombar/LobbyEventButton.h"

#include "engine/core/text/Format.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/time/ServerTime.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/data/player/FetchAfter.h"

namespace Com::Velquor::Corvane {

COMPONENT(LobbyEventButton)

std::string LobbyEventButton::BadgeText(std::int64_t count) { return count > 99 ? "99+" : FormatCount(count); }

void LobbyEventButton::ShowUntil(std::optional<DateTime> end, std::int64_t usable) {
    OwnerSceneObject().SetActive(end.has_value());
    badge->SetActive(usable > 0);
    badge->GetInChildren<Label>(Search::IncludeInactive)->SetText(BadgeText(usable));

    time->Stop();
    time->ToggleVisibility(end && !end->IsNone());
    if (!end || end->IsNone()) return;
    const bool isOver = *end < ServerTime::UtcNow();
    if (!isOver) FetchAfter(*end);
    time->Populate(*end, isOver ? Delegate<void()>() : Delegate<void()>{this, &LobbyEventButton::Refresh});
}

}
