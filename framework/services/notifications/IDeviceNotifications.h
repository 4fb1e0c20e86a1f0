#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Dictionary.h"
#include "engine/core/values/DateTime.h"

#include <string>

namespace Com::Velquor::Pelmont {

// A notification that has arrived: one that the game scheduled, or one that was pushed.
struct ReceivedNotification {
    int id = 0;
    Dictionary<std::string, std::string> userData;
};

struct NotificationContent {
    std::string title, text;
    int id = 0;
    int repeatInterval = 0; // seconds; 0 shows it once
    std::string profile;    // sound and icon; empty for the device's own
};

// The device's notification area, and its push service.
class IDeviceNotifications {
public:
    virtual ~IDeviceNotifications() = default;

    // Asks for the permission and for a push token.
    virtual void Initialize() = 0;
    // Whether the player lets the game's notifications through.
    virtual bool IsEnabled() const = 0;
    // Opens the page of the system's settings on which the player can allow notifications.
    virtual void OpenSettings() = 0;

    virtual void Schedule(DateTime localTime, const NotificationContent& content) = 0;
    virtual void Cancel(int id) = 0;
    virtual void CancelAll() = 0;
    // Hide and HideAll remove notifications that are shown.
    virtual void Hide(int id) = 0;
    virtual void HideAll() = 0;

    Delegate<void(const std::string& providerName, const std::string& token)> onRegistrationId;
    Delegate<void(const List<ReceivedNotification>&)> onReceived;
    Delegate<void(const ReceivedNotification&)> onClicked;
};

}
