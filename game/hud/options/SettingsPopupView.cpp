#include "game/hud/options/SettingsPopupView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/haptics/HapticsManager.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/features/emailsubscription/EmailSubscriptionContract.h"
#include "game/features/social/SocialContract.h"
#include "game/features/vip/VIPContract.h"
#include "game/hud/options/AccountSettingsView.h"
#include "game/hud/options/AudioSettingView.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/profile/account/PlayerIdView.h"
#include "game/profile/account/SupportLinks.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(SettingsPopupView)

namespace {

const StartUpStep haptics(StartUp::Haptics, [] {
    if (Device::Facts().hasHaptics) GameEngine::RegisterService<HapticsManager>(Create<HapticsManager>());
});

}

void SettingsPopupView::Populate(Ref<PlayerTopBarView> topBar) {
    topBarView = std::move(topBar);
    helpButton->SetOnClick({this, [] { SupportLinks::OpenHelp(); }});
    deleteAccountButton->SetOnClick({this, [] { SupportLinks::OpenDeleteAccount(); }});
    inGameHostButton->SetOnClick({this, &SettingsPopupView::OnInGameHostClicked});
    emailButton->SetOnClick({this, &SettingsPopupView::OnEmailClicked});
    hapticsToggle->OnValueChanged().Clear();
    hapticsToggle->OnValueChanged().Add({this, &SettingsPopupView::OnHapticsChanged});
}

void SettingsPopupView::OnVisibilityChanged(bool isVisible) {
    if (!topBarView) return;
    Listen(isVisible);
    const bool wasOpen = std::exchange(logEvent, isVisible);
    if (isVisible) return Refresh();
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager(); analytics && wasOpen)
        analytics->RecordSettingsViewClosed(sound->NormalizedVolume(), music->NormalizedVolume(), ambience->NormalizedVolume());
}

void SettingsPopupView::OnComponentDestroyed() {
    if (auto* subscription = GameEngine::FindService<IEmailSubscription>(); subscription && hasOpenedEmailViews)
        subscription->DestroyAllPopupViews();
}

void SettingsPopupView::Listen(bool isOn) {
    ToggleListener(isOn, IInGameHostManager::UnreadMessageUpdated, {this, &SettingsPopupView::OnInGameHostUnreadUpdated});
    // Updates the e-mail button after an account was linked, as that may also have set the player's e-mail address.
    ToggleListener(isOn, SocialEvents::OnWelcomeBackPopup, {this, &SettingsPopupView::EmailButtonUpdate});
}

void SettingsPopupView::Refresh() {
    for (const Ref<AudioSettingView>& setting : {music, sound, ambience}) setting->SyncAudioController();
    SyncHapticsToggle();
    account->RefreshProfileButtons();
    playerIdView->Populate(CorvaneEngine::PlayerId());
    gameVersionText->SetText("V " + GameEngine::GameVersion());
    deleteAccountButton->OwnerSceneObject().SetActive(SupportLinks::CanDeleteAccount());
    OnInGameHostUnreadUpdated();
    EmailButtonUpdate();
}

void SettingsPopupView::ToggleSignIn(bool isOn) { account->ToggleSignIn(isOn); }

void SettingsPopupView::Close() { topBarView->CloseSettings(); }

void SettingsPopupView::SyncHapticsToggle() {
    const auto* manager = GameEngine::FindService<HapticsManager>();
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenHapticsEnabled, manager && manager->SystemEnabled());
    hapticsToggle->SetIsOnWithoutNotify(manager && manager->SettingsEnabled());
    hapticsToggleAnimator->SetBoolIfActive("IsOn", hapticsToggle->IsOn());
}

void SettingsPopupView::OnHapticsChanged(bool isOn) {
    AudioUtils::PlayToggleSound();
    GameEngine::GetService<HapticsManager>()->SetSettingsEnabled(isOn);
    SyncHapticsToggle();
}

void SettingsPopupView::OnInGameHostUnreadUpdated() {
    const auto* host = GameEngine::FindService<IInGameHostManager>();
    const bool hasHost = host && host->HasValidUserData();
    const int unread = hasHost ? host->UnreadMessageCount() : 0;
    inGameHostButton->OwnerSceneObject().SetActive(hasHost);
    inGameHostUnreadMessagesContainer->SetActive(unread > 0);
    inGameHostUnreadMessages->SetText(ToText(unread));
}

void SettingsPopupView::EmailButtonUpdate() {
    const auto* subscription = GameSettings().EnableEmailSubscription() ? GameEngine::FindService<IEmailSubscription>() : nullptr;
    emailButton->OwnerSceneObject().SetActive(subscription);
    if (!subscription) return;
    emailButtonText->SetText(
        GetLocalizedString(subscription->KnownAddress().empty() ? "EmailSubscriptionAddNew" : "EmailSubscriptionChangeEmail"));
}

void SettingsPopupView::OnEmailClicked() {
    AudioUtils::PlayButtonSound();
    Close();
    hasOpenedEmailViews = true;
    GameEngine::GetService<IEmailSubscription>()->OpenFromSettings();
}

void SettingsPopupView::OnInGameHostClicked() {
    inGameHostButton->SetInteractable(false);
    GameEngine::GetService<IInGameHostManager>()->ShowSupport({this, [this] { inGameHostButton->SetInteractable(true); }});
}

}
