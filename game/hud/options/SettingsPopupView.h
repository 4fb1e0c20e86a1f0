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

// The settings window. Every top bar has one, which it shows and hides; each showing reads everything anew.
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
    bool logEvent = false; // the next hiding is reported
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
