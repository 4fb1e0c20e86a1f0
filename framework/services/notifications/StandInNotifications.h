#pragma once
#include "engine/core/Routine.h"
#include "framework/services/notifications/IDeviceNotifications.h"

namespace Com::Velquor::Pelmont {

class StandInNotificationBanner;

// Stands in for the notifications of a phone. Shows each as a banner over the game, in place of the banner before it. Scheduled ones are
// lost when the game ends, and the token for push messages is made up.
class StandInNotifications : public Object, public IDeviceNotifications {
public:
    static constexpr const char* ProviderName = "StandIn";
    static constexpr const char* IsBlockedKey = "StandInNotifications.IsBlocked";

    struct Scheduled {
        DateTime time;
        NotificationContent content;
    };

    void Initialize() override;
    bool IsEnabled() const override;
    void OpenSettings() override;
    void Schedule(DateTime localTime, const NotificationContent& content) override;
    void Cancel(int id) override { scheduled.Remove(id); }
    void CancelAll() override { scheduled.Clear(); }
    void Hide(int id) override;
    void HideAll() override;

    void SetEnabled(bool isEnabled);
    // Shows the notification at once, unless notifications are switched off.
    void Deliver(const NotificationContent& content, const Dictionary<std::string, std::string>& userData = {});
    const Dictionary<int, Scheduled>& AllScheduled() const { return scheduled; }

private:
    Routine DeliverWhenDue();

    Dictionary<int, Scheduled> scheduled;
    Running delivering;
    Ref<StandInNotificationBanner> banner;
    int shownId = 0;
};

}
