#pragma once
#include "engine/core/Routine.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor {
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

// A link was tapped while the lobby can't show what it brings.
class LinkWaitsEvent : public BaseGameEvent, public virtual INotificationEvent {
public:
    static constexpr const char* ShowNotification = "LinkToast.ShowNotification";

    // A gift's or a friend's.
    explicit LinkWaitsEvent(bool isInvitation) : BaseGameEvent(ShowNotification), IsInvitation(isInvitation) {}

    bool IsInvitation;
};

// It goes as soon as the lobby shows what the link brings.
class LinkToast : public BaseNotificationView<LinkWaitsEvent> {
public:
    static Ref<BaseViewComponent> CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear);

private:
    static bool IsWaiting(bool isInvitation);
    void Populate(const LinkWaitsEvent& event) override;
    Routine LeaveOnceFollowed(bool isInvitation);

    Ref<Image> icon;
    Ref<Label> title, message;

    FIELDS(LinkToast, BaseNotificationView<LinkWaitsEvent>, icon, title, message)
};

}
