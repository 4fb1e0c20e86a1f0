/*
 * Plays the part of the device's notification area inside the game, with a banner. `Schedule` puts
 * notifications into `scheduled` and starts a routine, which looks once a second for one that is
 * due and passes it to `Deliver`. That shows the banner and raises `onReceived`; a click on the
 * banner raises `onClicked`. The routine ends when nothing is left to deliver, so the list lasts
 * no longer than this object.
 */
#include "framework/services/notifications/StandInNotifications.h"

#include "engine/core/files/Digest.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/popups/StandInQuestion.h"
#include "framework/ui/windows/BaseWindowView.h"

namespace Com::Velquor::Pelmont {

// The banner that is shown in place of the system's notifications. It closes by itself after a while.
class StandInNotificationBanner : public BaseWindowView {
public:
    void Populate(const NotificationContent& content, Delegate<void()> onClicked, Delegate<void()> onSettings) {
        title->SetText(content.title);
        message->SetText(content.text);
        const auto wire = [&](const Ref<Button>& button, const Delegate<void()>& action) {
            // `action` is captured by value, as the parameter is gone by the time of the click.
            button->SetOnClick({this, [this, action] { AudioUtils::PlayButtonSound(), Hide(true), action(); }});
        };
        wire(openButton, onClicked);
        wire(systemSettingsButton, onSettings);
        AudioUtils::PlayAudioClip("notificationSound");
        CallAfter(ShownSeconds, {this, &StandInNotificationBanner::Close});
    }

private:
    static constexpr double ShownSeconds = 15;

    Ref<Label> title, message;
    Ref<Button> openButton, systemSettingsButton;

    FIELDS(StandInNotificationBanner, BaseWindowView, title, message, openButton, systemSettingsButton)
};

COMPONENT(StandInNotificationBanner)

void StandInNotifications::Initialize() { onRegistrationId(ProviderName, Digest::NewGuid()); }

// The preference stores the opposite, "blocked", so that notifications are on as long as nothing
// is stored.
bool StandInNotifications::IsEnabled() const { return !Preferences::GetBool(IsBlockedKey).value_or(false); }
void StandInNotifications::SetEnabled(bool isEnabled) { Preferences::SetBool(IsBlockedKey, !isEnabled); }

void StandInNotifications::OpenSettings() { AskAsStandIn("StandInNotificationsQuestion", {this, &StandInNotifications::SetEnabled}); }

void StandInNotifications::Schedule(DateTime localTime, const NotificationContent& content) {
    // The id is the key, so a second notification with the same id takes the place of the first.
    scheduled.Set(content.id, {localTime, content});
    if (!delivering) delivering = Start(DeliverWhenDue());
}

Routine StandInNotifications::DeliverWhenDue() {
    while (!scheduled.IsEmpty()) {
        co_await RealSeconds{1};
        const DateTime now = ServerTime::Now();
        const auto due = std::find_if(scheduled.begin(), scheduled.end(), [&](const auto& entry) { return entry.value.time <= now; });
        // At most one is delivered in each pass: if three are due together, they come about a
        // second apart, each in place of the one before.
        if (due == scheduled.end()) continue;

        // This has to be a copy, as `Remove` below takes away the entry that it comes from.
        const NotificationContent content = due->value.content;
        // The next time counts from now, not from when it was due: with an interval of 60, one due
        // at 12:00:00 but found at 12:00:01 comes again at 12:01:01. Missed rounds aren't made up
        // for.
        if (content.repeatInterval > 0) due->value.time = now.AddSeconds(content.repeatInterval);
        else scheduled.Remove(content.id);
        Deliver(content);
    }
}

void StandInNotifications::Deliver(const NotificationContent& content, const Dictionary<std::string, std::string>& userData) {
    // A notification that comes due while they are blocked is lost, as the routine has already
    // removed it or moved it on.
    if (!IsEnabled()) return;
    HideAll();
    const ReceivedNotification notification{content.id, userData};
    shownId = content.id;
    banner = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<StandInNotificationBanner>("StandInNotificationBanner");
    // Without a banner there is nothing to click, but `onReceived` is still raised.
    if (banner)
        banner->Populate(content, {this, [this, notification] { onClicked(notification); }}, {this, &StandInNotifications::OpenSettings});
    onReceived({notification});
}

void StandInNotifications::Hide(int id) {
    if (id == shownId) HideAll();
}

void StandInNotifications::HideAll() {
    // `banner` is emptied before the old one hides, so a second call finds nothing to do.
    if (const auto shown = std::exchange(banner, {})) shown->Hide(true);
}

}
