#include "game/features/pushnotifications/PushNotifications.backend.h"

#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "game/features/deeplinks/DeepLinks.backend.h"
#include "game/features/pushnotifications/PushNotificationRecords.h"

namespace Com::Velquor::Server {
namespace {

constexpr std::int64_t SampleGiftCoins = 250'000;

// The device on which the player last started the game.
struct PushRegistration {
    std::string AppVersion, Token, Provider;

    FIELDS(PushRegistration, void, AppVersion, Token, Provider)
};

Pelmont::BaseServiceResponse RegisterToken(Call& call, const PushRegistration& request) {
    *call.Player().Get<PushRegistration>() = request;
    return {};
}

std::string Notify(Call& call, const DevCommand::Words& words) {
    PushNotification sample{"The reels miss you", "Your lucky machine is free. Come and take a spin!", words[0]};
    if (words[0] == "gift") {
        sample = {"A gift is waiting", "Free coins are waiting for you in the lobby!", words[0], Format("push-{0}", call.Now())};
        IssueRewardLink(call, {.LinkId = sample.DeepLinkId, .Coins = SampleGiftCoins});
    }
    if (!SendPushNotification(call, *DevCommand::Changed(sample, words))) Throw("The player has no device that is listening");
    return "ok";
}

const ServiceMethod registerToken("playerService/registerPushNotificationToken", RegisterToken);
const DevCommand notifyCommand("notify <gift|campaign> [JSON]", Notify);

}

bool SendPushNotification(Call& call, const PushNotification& notification) {
    return !call.Player().Get<PushRegistration>()->Token.empty() &&
           call.Core().Sockets().Push(call.Player().Id(), Corvane::StandInPushSTO::Number, JsonValueOf(notification));
}

}
