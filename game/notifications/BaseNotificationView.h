#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "framework/core/events/GameEvents.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The base of events for which the top bar shows a toast.
class INotificationEvent : public virtual IGameEvent {};

// A toast. It slides in with a sound and disappears after a while, after a tap, or when the player leaves the lobby or the game. In each
// case it reports its end once.
class NotificationView : public BaseViewComponent {
public:
    // The toast that was shown last; null if it has disappeared.
    static Ref<NotificationView> Latest();
    // Turns the toast upright for a narrow place, such as beside a machine's reels.
    void StandUpright();
    void DismissNotification();

protected:
    void OnComponentReady() override;
    void OnDisable() override;
    void OnComponentDestroyed() override;
    virtual std::string SoundEffect() const;

    // Plays the sound, and starts the time after which the toast disappears.
    void Begin(Delegate<void()> whenGone);

    Ref<Animator> animator;
    Ref<Button> dismissButton;

private:
    void DestroyNotification() { Destroy(); }
    void DismissAnimationEvent() { Destroy(); }

    Delegate<void()> onDisappear;
    Running dismissal;

    CALLS(NotificationView, DismissAnimationEvent)
    FIELDS(NotificationView, BaseViewComponent, animator, dismissButton)
};

// A toast that tells of an event of class T.
template <class T> class BaseNotificationView : public NotificationView {
public:
    // Shows what the event tells, and returns the toast. The caller must put it in its place on the screen.
    Ref<BaseViewComponent> ShowNotification(const T& notificationEvent, Delegate<void()> whenGone) {
        Guarded([&] { Populate(notificationEvent); }); // if this throws, the toast must still disappear, or the next one would never come
        Begin(std::move(whenGone));
        return this;
    }

protected:
    virtual void Populate(const T& notificationEvent) = 0;

    FIELDS(BaseNotificationView, NotificationView)
};

}
