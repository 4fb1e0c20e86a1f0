/*
 * Declares the clan chat that slides in beside a machine. `Populate` must come first, as it sets
 * up the buttons, listeners and starting state; events and presses drive the drawer from then on,
 * and `IChatPanel` lets other code close the chat for a while and open it again.
 */
#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/clanchat/ClanChatContract.h"

namespace Com::Velquor {
class Animator;
class Button;
class MouseDownButton;
}

namespace Com::Velquor::Corvane {

class ClansChatView;
class PlayerTopBarView;

// The clan's chat at the side of a machine's screen. When it is closed, only a handle is visible, which shows whether there are unread
// messages.
class ClanChatDrawer : public BaseViewComponent, public IChatPanel {
public:
    void Populate(Ref<PlayerTopBarView> topBar);
    void ToggleChatPanelIfApplicable(bool enable) override;

private:
    Routine KeepOffReels();
    void Listen();
    bool IsExtended() const;
    void ToggleClanChat();
    void ToggleChatBlockerVisibility(bool isVisible);
    void RefreshChatNotification();
    void OnHudWindow(const IGameEvent& event);
    void OnClanToUpdate();

    // The clan at the time of `Populate`.
    std::string clanId;
    bool isSettingsVisible = false, isOpponentProfileVisible = false;
    // True while `ToggleChatPanelIfApplicable` has closed an open chat and not yet been asked to
    // open it again.
    bool wasChatPanelOpen = false;

    // Applied in portrait only: the drawer's position, and the size of the handle's parent.
    Vec2 uprightPlace, uprightSize;
    Ref<Animator> chatPanelAnimator, chatPopAnimator;
    Ref<MouseDownButton> chatButton;
    Ref<Button> chatCloseButton;
    Ref<SceneObject> chatBlocker, chatNotificationActiveTransform, chatNotificationInactiveTransform;
    Ref<ClansChatView> clansChatView;

    FIELDS(ClanChatDrawer, BaseViewComponent, uprightPlace, uprightSize, chatPanelAnimator, chatButton, chatBlocker, chatCloseButton,
           clansChatView, chatPopAnimator, chatNotificationActiveTransform, chatNotificationInactiveTransform)
};

}
