#include "game/lobby/bottombar/LobbyEventButton.h"

#include "framework/core/time/ServerTime.h"
#include "framework/ui/timers/CountdownTimers.h"

namespace Com::Velquor::Corvane {

void LobbyEventButton::Populate(const Ref<PlayerHomeView>& owner) {
    Base::Populate(owner);
    KeepUpToDate({this, &LobbyEventButton::Update}, News());
}

void LobbyEventButton::Update() {
    const std::optional<DateTime> end = End();
    OwnerSceneObject().SetActive(end.has_value());
    time->Stop();
    time->ToggleVisibility(end && !end->IsNone());
    if (!end || end->IsNone()) return;
    const bool isOver = *end < ServerTime::UtcNow();
    time->Populate(*end, isOver ? Delegate<void()>() : Delegate<void()>{this, &LobbyEventButton::Update});
}

}
