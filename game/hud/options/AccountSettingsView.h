#pragma once
#include "framework/core/time/Latch.h"
#include "game/features/social/SocialContract.h"
#include "game/profile/conflict/ProfileConflictView.h"

namespace Com::Velquor::Corvane {

class PlayerProfileImageView;

// The settings' row that links the player to an outside account. It hides itself while there is no account and no way to get one.
class AccountSettingsView : public BaseViewComponent {
public:
    void RefreshProfileButtons();
    // Off while a game has yet to show what it has won: signing in takes the backend's balances, or leads to another player.
    void ToggleSignIn(bool isOn);

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

private:
    enum class Network { Social, Platform };

    void OnFacebookClick();
    void LogIn(Network chosen);
    void OnLoginResult(LoginResult result);
    void OnLoggedIn();
    void OnLinkConfirmed(int result, const JsonValue&);
    void OnProfileConflict(const Backend::PlayerStatsTO& other);
    void RequestLink(LinkProfileCallback onResult);
    void OnAccountLinkResult(bool isLinked, bool isRestartRequired, std::int64_t loginBonus);
    void EndLogin();
    Ref<ILoginProvider> Provider() const;

    Network network = Network::Social;
    Ref<ProfileConflictView> conflictView;
    Ref<IModalPopupView> confirmation;
    bool isAsking = false; // whether to link at all
    Latch::Hold spinner;   // goes with this view when the bar is made anew meanwhile
    bool maySignIn = true;

    Ref<SceneObject> playerPortraitContainer, signedInText;
    Ref<PlayerProfileImageView> playerPortrait;
    Ref<Button> facebookButton, appleButton;
    Ref<Label> facebookButtonText, profileDetailsText;

    FIELDS(AccountSettingsView, BaseViewComponent, playerPortraitContainer, signedInText, playerPortrait, facebookButton, appleButton,
           facebookButtonText, profileDetailsText)
};

}
