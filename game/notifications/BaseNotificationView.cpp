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
    if (!dismissTask && !OwnerSceneObject().IsBeingDestroyed()) Destroy();
}

void NotificationView::OnComponentDestroyed() {
    KillDismissTask();
    std::exchange(onDisappear, {})();
}

std::string NotificationView::SoundEffect() const { return GameSettings().AchievementNotificationSoundId(); }

void NotificationView::Begin(Delegate<void()> whenGone) {
    latest = this;
    onDisappear = std::move(whenGone);
    GameEngine::AudioManager()->Play(SoundEffect());
    const int shownMS = GameSettings().GenericAutoDismissPopupTimeMS();
    dismissTask = GameEngine::TimeManager()->NewTask(shownMS, {this, &NotificationView::DismissNotification});
    GameEngine::AddEventListener(BaseGameModuleEvent::PreTransitionOut, {this, &NotificationView::DestroyNotification});
}

void NotificationView::DismissNotification() {
    if (!dismissTask) return; // the toast is already disappearing
    KillDismissTask();
    dismissButton->SetInteractable(false);
    animator->SetTrigger("Dismiss");
}

void NotificationView::KillDismissTask() {
    if (dismissTask && GameEngine::HasService<ITimeManager>()) GameEngine::TimeManager()->RemoveTask(std::exchange(dismissTask, {}));
}

}
