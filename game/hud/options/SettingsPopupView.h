#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Animator;
class Label;
class Toggle;
}

namespace Com::Velquor::Corvane {

class AccountSettingsView;
class AudioSettingView;
class PlayerIdView;
class PlayerTopBarView;

// The settings window. Each top bar has one, which reads all values again whenever it is shown.
class SettingsPopupView : public BaseWindowView {
public:
    void Populate(Ref<PlayerTopBarView> topBar);
    void ToggleSignIn(bool isOn);
    void Close() override;

protected:
    void OnVisibilityChanged(bool isVisible) override;
    void OnComponentDestroyed() override;

private:
    void Listen(bool isOn);
    void Refresh();
    void SyncHapticsToggle();
    void OnHapticsChanged(bool isOn);
    void OnInGameHostUnreadUpdated();
    void OnInGameHostClicked();
    void EmailButtonUpdate();
    void OnEmailClicked();

    Ref<PlayerTopBarView> topBarView;
    bool logEvent = false; // whether analytics are told when the window closes
    bool hasOpenedEmailViews = false;

    Ref<AudioSettingView> music, sound, ambience;
    Ref<AccountSettingsView> account;
    Ref<PlayerIdView> playerIdView;
    Ref<Button> helpButton, deleteAccountButton, inGameHostButton, emailButton;
    Ref<Label> gameVersionText, inGameHostUnreadMessages, emailButtonText;
    Ref<SceneObject> inGameHostUnreadMessagesContainer;
    Ref<Toggle> hapticsToggle;
    Ref<Animator> hapticsToggleAnimator;
    List<Ref<SceneObject>> visibleWhenHapticsEnabled;

    OPTIONAL(visibleWhenHapticsEnabled)
    FIELDS(SettingsPopupView, BaseWindowView, music, sound, ambience, account, playerIdView, helpButton, deleteAccountButton,
           inGameHostButton, emailButton, emailButtonText, gameVersionText, inGameHostUnreadMessages, inGameHostUnreadMessagesContainer,
           hapticsToggle, hapticsToggleAnimator, visibleWhenHapticsEnabled)
};

}
