#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/lobby/bottombar/LobbyBarButton.h"

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

// The way to something that comes and goes, with the time that it has left.
class LobbyEventButton : public LobbyBarButton {
public:
    void Populate(const Ref<PlayerHomeView>& owner) override;

protected:
    // Without one the button hides, and with an empty one it names no time. It may lie in the past.
    virtual std::optional<DateTime> End() const = 0;
    // The events after which it may be another.
    virtual List<std::string> News() const { return {BasePlayerStateEvent::OnStateUpdate}; }
    virtual void Update();

private:
    Ref<BaseCountdownTimer> time;

    FIELDS(LobbyEventButton, LobbyBarButton, time)
};

}
