#pragma once
#include "engine/ui/graphics/Label.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/social/signin/FacebookSignIn.h"

namespace Com::Velquor::Corvane {

// An invitation to sign in to the social network. It is a popup, or only a button on another screen.
class FacebookSignInView : public BaseWindowView {
public:
    using AnalyticsCallback = Delegate<void(bool isSignedIn, std::int64_t loginBonus)>;

    // `signedIn` is called when the player has signed in, and `closed` when he has closed the popup. If he skips the sign-in, a window
    // opens in which he chooses an avatar, and both are called when he has saved it.
    void Populate(Delegate<void(bool)> signedIn, Delegate<void()> closed, AnalyticsCallback report = {});
    void Close() override;

protected:
    void OnComponentReady() override;

private:
    bool AsksForFriendsOnly() const;
    void OnSignInClick();
    void OnPermissionsAnswered();
    void OnOutcome(FacebookSignIn::Outcome outcome, std::int64_t loginBonus);
    void OnSkipClick();
    void ToggleButtons(bool isOn);

    Delegate<void(bool)> onSignIn;
    Delegate<void()> onClosed;
    AnalyticsCallback analyticsCallback;

    bool hideWhenAccountIsLinked = false, showCreateOnFail = true, destroyOnSignin = false;
    // Whether the window asks a player who is already signed in to let the game see his friends.
    bool needsFriends = false;
    std::string bonusAmountLocalizationKey, titleWithoutBonus, introWithoutBonus;
    std::string introBesideDevice; // the text if the player can also sign in with his device
    Ref<Button> facebookSignInButton, skipFacebookLoginButton, secondaryCloseButton;
    Ref<Label> bonusAmount, title, introText;
    List<Ref<SceneObject>> visibleWithBonus;

    OPTIONAL(closeButton, skipFacebookLoginButton, secondaryCloseButton, bonusAmount, title, introText, visibleWithBonus)
    FIELDS(FacebookSignInView, BaseWindowView, hideWhenAccountIsLinked, showCreateOnFail, destroyOnSignin, needsFriends,
           bonusAmountLocalizationKey, titleWithoutBonus, introWithoutBonus, introBesideDevice, facebookSignInButton,
           skipFacebookLoginButton, secondaryCloseButton, bonusAmount, title, introText, visibleWithBonus)
};

}
