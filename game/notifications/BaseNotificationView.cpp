/*
 * Runs a toast from its start to the report of its end. Begin makes it the latest toast, plays its
 * sound and starts a timer. The timer, a tap or another caller of DismissNotification starts the
 * closing animation, whose event destroys the object. Each way out ends in OnComponentDestroyed,
 * which calls the delegate given to Begin.
 */
#include "game/notifications/BaseNotificationView.h"

#include "framework/core/GameEngine.h"
#include "framework/core/modules/IGameModule.h"
#include "framework/services/audio/IAudioManager.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

static auto& latest = *new Ref<NotificationView>;

Ref<NotificationView> NotificationView::Latest() { return latest; }
void NotificationView::StandUpright() { animator->SetBool("IsUpright", true); }

void NotificationView::OnComponentReady() { dismissButton->OnClick().Add({this, &NotificationView::DismissNotification}); }

// Destroys a toast that is hidden. Otherwise its end would never be reported, and the next toast would wait for ever.
void NotificationView::OnDisable() {
    if (!dismissal && !OwnerSceneObject().IsBeingDestroyed()) Destroy();
}

void NotificationView::OnComponentDestroyed() { std::exchange(onDisappear, {})(); }

std::string NotificationView::SoundEffect() const { return GameSettings().AchievementNotificationSoundId(); }

void NotificationView::Begin(Delegate<void()> whenGone) {
    latest = this;
    onDisappear = std::move(whenGone);
    GameEngine::AudioManager()->Play(SoundEffect());
    // The setting is in milliseconds and CallAfter takes seconds, so 2500 becomes 2.5.
    dismissal = CallAfter(GameSettings().GenericAutoDismissPopupTimeMS() / 1000.0, {this, &NotificationView::DismissNotification});
    GameEngine::AddEventListener(BaseGameModuleEvent::PreTransitionOut, {this, &NotificationView::DestroyNotification});
}

void NotificationView::DismissNotification() {
    if (!dismissal) return; // the toast is already disappearing
    // A stopped timer also marks the toast as closing: a second tap returns above, and OnDisable
    // destroys the toast if it is hidden before its animation ends.
    dismissal.Stop();
    dismissButton->SetInteractable(false);
    animator->SetTrigger("Dismiss");
}

}
