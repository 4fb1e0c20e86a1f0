#include "game/lobby/bottombar/LobbyEventButton.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/time/ServerTime.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/data/player/FetchAfter.h"
#include "game/hud/rewards/RewardPlace.h"

namespace Com::Velquor::Corvane {

COMPONENT(LobbyEventButton)

std::string LobbyEventButton::BadgeText(std::int64_t count) { return count > 99 ? "99+" : FormatCount(count); }

void LobbyEventButton::ShowUntil(std::optional<DateTime> end, std::int64_t usable) {
    OwnerSceneObject().SetActive(end.has_value());
    const auto place = OwnerSceneObject().Get<RewardPlace>();
    const std::int64_t count = std::max(usable, place ? place->Unseen() : 0);
    if (place) OwnerSceneObject().Get<Button>()->OnClick().Add({this, &LobbyEventButton::MarkAsSeen});
    badge->SetActive(count > 0);
    badge->GetInChildren<Label>(Search::IncludeInactive)->SetText(BadgeText(count));

    time->Stop();
    time->ToggleVisibility(end && !end->IsNone());
    if (!end || end->IsNone()) return;
    const bool isOver = *end < ServerTime::UtcNow();
    if (!isOver) FetchAfter(*end);
    time->Populate(*end, isOver ? Delegate<void()>() : Delegate<void()>{this, &LobbyEventButton::Refresh});
}

void LobbyEventButton::MarkAsSeen() {
    OwnerSceneObject().Get<RewardPlace>()->MarkAsSeen();
    Refresh();
}

}
