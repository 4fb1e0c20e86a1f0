#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"
#include "game/hud/ScreenGuests.h"

namespace Com::Velquor::Corvane {

class LobbyBarButton;
class PlayerHomeView;

// The bar along the lobby's lower edge. Only the profile's button is its own. Features add theirs with GuestOf<HomeBottomBarView>.
class HomeBottomBarView : public BaseViewComponent {
public:
    void Populate(Ref<PlayerHomeView> owner);
    void Suspend() { guests.Suspend(); }
    void Resume() { guests.Resume(); }

    // Features add their buttons here, to the left or right wing, or for temporary events to the column `events`.
    ScreenGuests& Guests() { return guests; }
    const Ref<PlayerHomeView>& Lobby() const { return ownerView; }
    const Ref<SceneObject>& LeftWing() const { return leftWing; }
    const Ref<SceneObject>& Middle() const { return middle; }
    const Ref<SceneObject>& RightWing() const { return rightWing; }
    const Ref<SceneObject>& Events() const { return events; }

    // Pauses the text that floats up from the bar while a window covers it.
    void PauseHolidayFloatingText() { guests.ToggleFloatingText(false); }
    void ResumeHolidayFloatingText() { guests.ToggleFloatingText(true); }

protected:
    void OnEnable() override;

private:
    Routine BringRail();
    Routine PointToFreeCoins();

    Ref<PlayerHomeView> ownerView;
    ScreenGuests guests;

    Ref<SceneObject> backgroundContainer, leftWing, middle, rightWing, events;
    Ref<LobbyBarButton> profileButton;

    FIELDS(HomeBottomBarView, BaseViewComponent, backgroundContainer, leftWing, middle, rightWing, events, profileButton)
};

}
