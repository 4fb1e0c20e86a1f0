#pragma once
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Corvane {

// A link that was tapped at a machine has nothing for him.
class LinkRefusalEvent : public BaseGameEvent, public virtual INotificationEvent {
public:
    static constexpr const char* ShowNotification = "LinkRefusalToast.ShowNotification";

    explicit LinkRefusalEvent(std::string key) : BaseGameEvent(ShowNotification), Key(std::move(key)) {}

    std::string Key; // what those of its texts begin with
};

class LinkRefusalToast : public BaseNotificationView<LinkRefusalEvent> {
    void Populate(const LinkRefusalEvent& event) override;

    Ref<Label> title, message;

    FIELDS(LinkRefusalToast, BaseNotificationView<LinkRefusalEvent>, title, message)
};

}
