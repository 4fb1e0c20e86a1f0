#pragma once
#include "engine/core/Routine.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor {
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

// Sent when the player has tapped a link, but the lobby can't show its reward or tournament now.
class LinkWaitsEvent : public BaseGameEvent, public virtual INotificationEvent {
public:
    static constexpr const char* ShowNotification = "LinkToast.ShowNotification";

    // `isInvitation`: the link leads to an invitational tournament. Otherwise it brings a reward.
    explicit LinkWaitsEvent(bool isInvitation) : BaseGameEvent(ShowNotification), IsInvitation(isInvitation) {}

    bool IsInvitation;
};

// Tells the player that the reward or the tournament to which his link leads waits in the lobby. Disappears as soon as the lobby opens it.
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
