#include "game/features/social/signin/FacebookSignInView.h"

#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/profile/SignInBonus.h"
#include "game/profile/create/CreateNewProfileView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(FacebookSignInView)

void FacebookSignInView::OnComponentReady() {
    Base::OnComponentReady();
    facebookSignInButton->SetOnClick({this, &FacebookSignInView::OnSignInClick});
    if (skipFacebookLoginButton) skipFacebookLoginButton->SetOnClick({this, &FacebookSignInView::OnSkipClick});
    if (secondaryCloseButton) secondaryCloseButton->SetOnClick({this, [this] { AudioUtils::PlaySadButtonSound(), Close(); }});
}

void FacebookSignInView::Populate(Delegate<void(bool)> signedIn, Delegate<void()> closed, AnalyticsCallback report) {
    onSignIn = std::move(signedIn);
    onClosed = std::move(closed);
    analyticsCallback = std::move(report);

    const PlayerStatsTO& player = *CorvaneEngine::PlayerStats()->PlayerStatsTO();
    if (hideWhenAccountIsLinked && (player.FacebookId != 0 || !player.AppleId.empty())) Hide();
    if (!introBesideDevice.empty() && GameEngine::HasService<IPlatformLogin>()) introText->SetText(GetLocalizedString(introBesideDevice));
    if (AsksForFriendsOnly()) {
        introText->SetText(GetLocalizedString("SignInShareFriendsIntro"));
        facebookSignInButton->OwnerSceneObject().GetInChildren<Label>()->SetText(GetLocalizedString("SignInShareFriends"));
    }
    if (!bonusAmount || player.FacebookId != 0) return; // he has signed in to the social network before, and got the bonus then
    const auto bonus = TemptingSignInBonus();
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWithBonus, bonus.has_value());
    if (!bonus) {
        if (title && !titleWithoutBonus.empty()) title->SetText(GetLocalizedString(titleWithoutBonus));
        if (introText && !introWithoutBonus.empty()) introText->SetText(GetLocalizedString(introWithoutBonus));
        return;
    }
    const bool hasOwnText = !bonusAmountLocalizationKey.empty() && HasLocalizedString(bonusAmountLocalizationKey);
    bonusAmount->SetText(Format(GetLocalizedString(hasOwnText ? bonusAmountLocalizationKey : "FacebookIncentiveBonus"),
                                IntegerExtensions::FormatWithCommas(*bonus, true)));
}

void FacebookSignInView::Close() {
    std::exchange(onClosed, {})();
    analyticsCallback(false, 0);
    Destroy();
}

bool FacebookSignInView::AsksForFriendsOnly() const { return needsFriends && GameEngine::GetService<ISocialLogin>()->IsLoggedIn(); }

void FacebookSignInView::OnSignInClick() {
    AudioUtils::PlayHappyButtonSound();
    ToggleButtons(false);
    if (AsksForFriendsOnly()) GameEngine::GetService<IFriends>()->ReaskForPermissions({this, &FacebookSignInView::OnPermissionsAnswered});
    else GameEngine::GetService<FacebookSignIn>()->Begin(onSignIn, {this, &FacebookSignInView::OnOutcome});
}

void FacebookSignInView::OnPermissionsAnswered() {
    if (!GameEngine::GetService<IFriends>()->HasFriendsPermission()) return ToggleButtons(true);
    onSignIn(true);
    Destroy();
}

void FacebookSignInView::OnOutcome(FacebookSignIn::Outcome outcome, std::int64_t loginBonus) {
    using enum FacebookSignIn::Outcome;
    if (outcome == NotLinked && showCreateOnFail) CreateNewProfileView::CreateView(onSignIn, onClosed);
    if (outcome != Linked) return ToggleButtons(true);
    onClosed = {};
    analyticsCallback(true, loginBonus);
    if (destroyOnSignin) Destroy();
}

void FacebookSignInView::OnSkipClick() {
    AudioUtils::PlayButtonSound();
    CreateNewProfileView::CreateView(std::exchange(onSignIn, {}), std::exchange(onClosed, {}));
    Destroy();
}

void FacebookSignInView::ToggleButtons(bool isOn) {
    for (const Ref<Button>& button : {facebookSignInButton, skipFacebookLoginButton, closeButton, secondaryCloseButton})
        if (button) button->SetInteractable(isOn);
}

}
