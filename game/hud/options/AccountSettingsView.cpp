#include "game/hud/options/AccountSettingsView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/PointerRelay.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/notifications/MessageBox.h"
#include "game/profile/SignInBonus.h"
#include "game/profile/images/PlayerProfileImageView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(AccountSettingsView)

namespace {

const PlayerStatsTO& Player() { return *CorvaneEngine::PlayerStats()->PlayerStatsTO(); }

std::string Incentive() {
    const auto coins = TemptingSignInBonus();
    if (!coins) return GameEngine::GetLocalizedString("SettingsAvoidDataLoss");
    return Format(GameEngine::GetLocalizedString("SettingsAvoidDataLossFacebookReward"), IntegerExtensions::FormatWithCommas(*coins, true));
}

}

void AccountSettingsView::OnComponentReady() {
    facebookButton->SetOnClick({this, &AccountSettingsView::OnFacebookClick});
    appleButton->SetOnClick({this, [this] { LogIn(Network::Platform); }});
    for (const Ref<Button>& button : {facebookButton, appleButton})
        TellWhyOff(button,
                   {this, [this] {
                        if (!maySignIn)
                            ShowMessageBox({.title = "SettingsSignInLater", .content = "SettingsSignInLaterText", .confirmText = "Okay"});
                    }});
}

// Called when the top bar, which contains this view, is destroyed. That also happens when the player changes the game mode. Closes the
// popups that wait for his answer, as only this view could act on it. If he was being asked whether to link his account at the social
// network, signs him out there.
void AccountSettingsView::OnComponentDestroyed() {
    if (confirmation) confirmation->Destroy();
    if (conflictView) conflictView->Destroy();
    if (auto* social = GameEngine::FindService<ISocialLogin>(); social && isAsking) social->RequestLogout({});
}

void AccountSettingsView::RefreshProfileButtons() {
    const auto* social = GameEngine::FindService<ISocialLogin>();
    const bool hasSocialId = Player().FacebookId != 0, hasPlatformId = !Player().AppleId.empty(), isLinked = hasSocialId || hasPlatformId;
    const bool offersSocial = social && social->AllowLogin() && !hasPlatformId;
    const bool offersPlatform = !isLinked && GameEngine::HasService<IPlatformLogin>();
    ToggleVisibility(isLinked || offersSocial || offersPlatform);
    if (!OwnerSceneObject().IsActive()) return;

    playerPortraitContainer->SetActive(isLinked);
    if (isLinked) playerPortrait->Populate(Player().ProfileImageUrl());
    profileDetailsText->SetText(isLinked ? Player().CallSign : Incentive());
    profileDetailsText->OwnerSceneObject().SetActive(offersSocial || offersPlatform);
    signedInText->SetActive(isLinked && !offersSocial);
    appleButton->OwnerSceneObject().SetActive(offersPlatform);
    facebookButton->OwnerSceneObject().SetActive(offersSocial);
    ToggleSignIn(maySignIn);
    if (!offersSocial) return;
    const char* login = hasSocialId ? "SettingsFacebookLoginShort" : "SettingsFacebookLogin";
    facebookButtonText->SetText(GetLocalizedString(social->IsLoggedIn() ? "SettingsFacebookLogout" : login));
}

void AccountSettingsView::ToggleSignIn(bool isOn) {
    maySignIn = isOn;
    for (const Ref<Button>& button : {facebookButton, appleButton}) button->SetInteractable(isOn);
}

Ref<ILoginProvider> AccountSettingsView::Provider() const {
    if (network == Network::Social) return GameEngine::GetService<ISocialLogin>();
    return GameEngine::GetService<IPlatformLogin>();
}

void AccountSettingsView::OnFacebookClick() {
    const auto social = GameEngine::GetService<ISocialLogin>();
    if (!social->IsLoggedIn()) return LogIn(Network::Social);
    spinner = GameEngine::UIManager()->HoldBlockerSpinner();
    AudioUtils::PlaySadButtonSound();
    social->RequestLogout({this, [] {
                               GameEngine::UIManager()->HideBlockerSpinner();
                               GameEngine::Reload();
                           }});
}

void AccountSettingsView::LogIn(Network chosen) {
    network = chosen;
    facebookButton->SetInteractable(network != Network::Social);
    spinner = GameEngine::UIManager()->HoldBlockerSpinner();
    AudioUtils::PlayButtonSound();
    Provider()->RequestLogin({this, &AccountSettingsView::OnLoginResult}, {this, &AccountSettingsView::OnProfileConflict});
}

void AccountSettingsView::OnLoginResult(LoginResult result) {
    if (result == LoginResult::LoggedIn) return OnLoggedIn();
    EndLogin();
    if (network == Network::Platform) GameEngine::LogEntry("AppleLoginManager::Failed to Log in the user - User Cancelled");
}

void AccountSettingsView::OnLoggedIn() {
    const bool isSocial = network == Network::Social;
    if (isSocial ? Player().FacebookId != 0 : !Player().AppleId.empty())
        return RequestLink({this, &AccountSettingsView::OnAccountLinkResult});

    const std::string name = GetLocalizedString(isSocial ? "ProfileConflictDataFacebook" : "ProfileConflictDataApple");
    isAsking = true;
    confirmation = ShowMessageBox(Format(GetLocalizedString("ProfileConfirmLogInMessage"), name),
                                  {.title = "ProfileConfirmLogInTitle",
                                   .confirmText = "Yes",
                                   .cancelText = "No",
                                   .resultCallback = {this, &AccountSettingsView::OnLinkConfirmed}});
}

void AccountSettingsView::OnLinkConfirmed(int result, const JsonValue&) {
    if (result == ModalPopupResultCode::PrimaryAction) return RequestLink({this, &AccountSettingsView::OnAccountLinkResult});
    if (auto* social = GameEngine::FindService<ISocialLogin>(); network == Network::Social && social->IsLoggedIn())
        social->RequestLogout({});
    EndLogin();
}

void AccountSettingsView::OnProfileConflict(const PlayerStatsTO& other) {
    isAsking = true;
    conflictView =
        ProfileConflictView::CreateView({this, &AccountSettingsView::RequestLink}, {this, &AccountSettingsView::OnAccountLinkResult},
                                        {this, &AccountSettingsView::EndLogin}, other);
}

void AccountSettingsView::RequestLink(LinkProfileCallback onResult) {
    isAsking = false;
    Provider()->RequestLinkAccount(std::move(onResult));
}

void AccountSettingsView::OnAccountLinkResult(bool isLinked, bool isRestartRequired, std::int64_t loginBonus) {
    if (conflictView) conflictView->Destroy();
    EndLogin();
    if (isLinked) Provider()->OpenWelcomeBackPopup(loginBonus, isRestartRequired);
}

void AccountSettingsView::EndLogin() {
    spinner = nullptr;
    isAsking = false;
    GameEngine::UIManager()->HideBlockerSpinner();
    RefreshProfileButtons();
}

}
