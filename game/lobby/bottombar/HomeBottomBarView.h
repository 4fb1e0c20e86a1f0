#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"
#include "game/hud/ScreenGuests.h"

namespace Com::Velquor::Corvane {

class LobbyBarButton;
class PlayerHomeView;

// The bar along the lobby's lower edge. But for the player's own, its buttons belong to the features, which add them as guests.
class HomeBottomBarView : public BaseViewComponent {
public:
    void Populate(Ref<PlayerHomeView> owner);
    void Suspend() { guests.Suspend(); }
    void Resume();

    // Features add their views here: see GuestOf. Buttons stand in the wings, those that come and go in the column of events.
    ScreenGuests& Guests() { return guests; }
    const Ref<PlayerHomeView>& Lobby() const { return ownerView; }
    const Ref<SceneObject>& LeftWing() const { return leftWing; }
    const Ref<SceneObject>& Middle() const { return middle; }
    const Ref<SceneObject>& RightWing() const { return rightWing; }
    const Ref<SceneObject>& Events() const { return events; }

    // Off while a window covers the bar, as text that floats up would not be seen.
    void PauseHolidayFloatingText() { guests.ToggleFloatingText(false); }
    void ResumeHolidayFloatingText() { guests.ToggleFloatingText(true); }

protected:
    void OnEnable() override;

private:
    Routine BringRail();
    Routine PointToFreeCoins();

    Ref<PlayerHomeView> ownerView;
    ScreenGuests guests;
    bool isRailDue = false;

    Ref<SceneObject> backgroundContainer, leftWing, middle, rightWing, events;
    Ref<LobbyBarButton> profileButton;

    FIELDS(HomeBottomBarView, BaseViewComponent, backgroundContainer, leftWing, middle, rightWing, events, profileButton)
};

}
