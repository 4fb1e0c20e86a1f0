#pragma once
#include "engine/ui/controls/Button.h"
#include "framework/core/events/GameEvents.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/hud/ScreenGuests.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// A feature's button in the lobby's bottom bar, which opens the window that its template names.
class LobbyBarButton : public BaseViewComponent, public IScreenGuest {
public:
    virtual void Populate(const Ref<PlayerHomeView>& owner);
    void Refresh() { update(); }
    // Makes the button hop, to show the player where it is.
    void Hop() const;
    const std::string& Window() const { return window; }
    void Suspend() override { Listen(false); }
    void Resume() override;

protected:
    const Ref<PlayerHomeView>& Lobby() const { return lobby; }
    void SetOnTap(Delegate<void()> action);
    // Calls `update` now, whenever the bar is shown again, and after each of these events.
    void KeepUpToDate(Delegate<void()> update, List<std::string> events);

private:
    void Listen(bool isOn);

    Ref<PlayerHomeView> lobby;
    Delegate<void()> update;
    List<std::string> events;

    std::string window;

    FIELDS(LobbyBarButton, BaseViewComponent, window)
};

}
