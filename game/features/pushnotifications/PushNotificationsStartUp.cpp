#include "framework/services/notifications/StandInNotifications.h"
#include "framework/services/sockets/NodeMessagesReceiver.h"
#include "game/ApplicationHooks.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/casino/socket/CompetitiveSocketManager.h"
#include "game/features/pushnotifications/CorvanePushNotificationsManager.h"
#include "game/features/pushnotifications/PushNotificationRecords.h"

namespace Com::Velquor::Corvane {
namespace {

// Replaces a push service: shows the notifications that the development backend sends, as banners.
class StandInPushService : public NodeMessagesReceiver, public virtual IGameService {
public:
    explicit StandInPushService(Ref<StandInNotifications> device) : device(std::move(device)) {
        ListenToMessage<StandInPushSTO>(StandInPushSTO::Number, {this, &StandInPushService::OnPush});
    }

    Ref<IMessagingManager> TargetMessagingManager() const override { return GameEngine::GetService<CompetitiveSocketManager>(); }
    void Destroy() override {}

private:
    void OnPush(Ptr<StandInPushSTO> push) {
        using Manager = CorvanePushNotificationsManager;
        device->Deliver({push->Title, push->Text},
                        {{Manager::PushCampaignIdKey, push->CampaignId}, {Manager::DeepLinkIdKey, push->DeepLinkId}});
    }

    Ref<StandInNotifications> device;
};

const StartUpStep startUp(StartUp::PushNotifications, [] {
    const auto device = Create<StandInNotifications>();
    GameEngine::RegisterService<StandInPushService>(Create<StandInPushService>(device.Get()));
    const auto manager = Create<CorvanePushNotificationsManager>(device);
    GameEngine::RegisterService<CorvanePushNotificationsManager>(manager);
    manager->Init(true);
});

// Schedules the reminders anew whenever the player returns to the game, not only at its start.
const ApplicationHooks<CorvanePushNotificationsManager> hooks({
    .resume = [](CorvanePushNotificationsManager& push) { push.ScheduleLocalNotifications(); },
    .shutDown = [](CorvanePushNotificationsManager& push) { push.Destroy(); },
});

}
}
