#include "backend/Dates.h"
#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Regex.h"
#include "game/features/deeplinks/DeepLinks.backend.h"
#include "game/features/pushnotifications/PushNotifications.backend.h"

namespace Com::Velquor::Server {
namespace {

constexpr const char* ConfirmLinkSetting = "EmailSubscriptionDeeplinkConfirmEmailDeeplinkId";
constexpr const char* ChangeLinkSetting = "EmailSubscriptionDeeplinkChangeEmailDeeplinkId";
constexpr std::size_t LongestAddress = 254;

// The address that the player has entered last. It isn't the address of his account before he has tapped the link in the mail.
struct EmailToConfirm {
    std::string Address;

    FIELDS(EmailToConfirm, void, Address)
};

// When the player was last sent the e-mail that asks him to confirm his address. A notification stands in for it.
struct MailSent {
    std::int64_t At = 0;

    FIELDS(MailSent, void, At)
};

// Sends a notification in place of the e-mail with the link that confirms an address. The player gets coins only for his first address.
void SendMail(Call& call) {
    GameConfig& config = call.Config();
    const bool isFirst = Account(call).Stats().EmailAddress.empty();
    const RewardLink link{.LinkId = config.Setting(isFirst ? ConfirmLinkSetting : ChangeLinkSetting),
                          .Coins = isFirst ? Parse::Count(config.Setting("EmailSubscriptionRewardAmount")) : 0,
                          .Title = "EmailSubscriptionRewardTitle",
                          .Description = "EmailSubscriptionRewardText"};
    IssueRewardLink(call, link);
    if (SendPushNotification(call, {"Mail: confirm your address", "Tap here in place of the e-mail's link.", "email", link.LinkId}))
        call.Player().Get<MailSent>()->At = call.Now();
}

// Sends the notification again when the game starts. It disappears after a while, whereas a real mail would stay in the player's mailbox.
void SendMailAgain(Call& call, const JsonValue&) {
    const std::string& address = call.Player().Get<EmailToConfirm>()->Address;
    const bool isWaiting = !address.empty() && address != Account(call).Stats().EmailAddress;
    if (isWaiting && call.Now() - call.Player().Get<MailSent>()->At >= Dates::HourMs) SendMail(call);
}

Pelmont::BaseServiceResponse Subscribe(Call& call, const std::string& address) {
    if (address.size() > LongestAddress || !Regex(call.Config().Setting("EmailRegexPattern")).IsMatch(address))
        throw Refusal(1, "That is no e-mail address");
    call.Player().Get<EmailToConfirm>()->Address = address;
    SendMail(call);
    return {};
}

void Confirm(Call& call, const RewardLink& link) {
    if (link.LinkId == call.Config().Setting(ConfirmLinkSetting) || link.LinkId == call.Config().Setting(ChangeLinkSetting))
        Account(call).Stats().EmailAddress = call.Player().Get<EmailToConfirm>()->Address;
}

const ServiceMethod subscribe("playerService/playerEmailSubscription", Subscribe, RunsOnce);
const RewardLinkHook confirm(Confirm);
const SocketMessage connected(SocketMessage::Connected, SendMailAgain);

}
}
