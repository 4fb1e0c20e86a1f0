#pragma once
#include "framework/core/time/Latch.h"
#include "game/features/social/SocialContract.h"
#include "game/profile/conflict/ProfileConflictView.h"

namespace Com::Velquor::Corvane {

class PlayerProfileImageView;

// The part of the settings window where the player signs in to the social network or with his device. Hidden if he can do neither.
class AccountSettingsView : public BaseViewComponent {
public:
    void RefreshProfileButtons();
    // Allows or forbids signing in. Forbid it while a game still has to pay a win. After signing in, the coins would go to another player,
    // or be added to a balance from the server that already includes them.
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
    bool isAsking = false; // whether the player is being asked if he wants to link the account
    Latch::Hold spinner;   // shown while the player signs in; ends at the latest when this view is destroyed
    bool maySignIn = true;

    Ref<SceneObject> playerPortraitContainer, signedInText;
    Ref<PlayerProfileImageView> playerPortrait;
    Ref<Button> facebookButton, appleButton;
    Ref<Label> facebookButtonText, profileDetailsText;

    FIELDS(AccountSettingsView, BaseViewComponent, playerPortraitContainer, signedInText, playerPortrait, facebookButton, appleButton,
           facebookButtonText, profileDetailsText)
};

}
