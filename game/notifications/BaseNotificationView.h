#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "framework/core/events/GameEvents.h"
#include "framework/core/time/ITimeManager.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Marks the events that the top bar turns into toasts.
class INotificationEvent : public virtual IGameEvent {};

// A toast: it slides in with a sound and leaves after a while, on a tap, or with the module. However it goes, it says so once.
class NotificationView : public BaseViewComponent {
public:
    // The one that was shown last; empty once it is gone.
    static Ref<NotificationView> Latest();
    // Turns the toast upright for a narrow place, such as the one beside a machine's reels. Otherwise it lies flat.
    void StandUpright();
    void DismissNotification();

protected:
    void OnComponentReady() override;
    void OnDisable() override;
    void OnComponentDestroyed() override;
    virtual std::string SoundEffect() const;

    // Plays the sound and starts the countdown.
    void Begin(Delegate<void()> whenGone);

    Ref<Animator> animator;
    Ref<Button> dismissButton;

private:
    void DestroyNotification() { Destroy(); }
    void DismissAnimationEvent() { Destroy(); }
    void KillDismissTask();

    Delegate<void()> onDisappear;
    Ptr<ITimedTask> dismissTask;

    CALLS(NotificationView, DismissAnimationEvent)
    FIELDS(NotificationView, BaseViewComponent, animator, dismissButton)
};

// A toast that tells of an event of class T.
template <class T> class BaseNotificationView : public NotificationView {
public:
    // Gives the toast itself, for the caller to place.
    Ref<BaseViewComponent> ShowNotification(const T& notificationEvent, Delegate<void()> whenGone) {
        Guarded([&] { Populate(notificationEvent); }); // even half filled it must leave again, or the queue behind it stands
        Begin(std::move(whenGone));
        return this;
    }

protected:
    virtual void Populate(const T& notificationEvent) = 0;

    FIELDS(BaseNotificationView, NotificationView)
};

}
