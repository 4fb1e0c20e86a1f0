#include "game/features/gifts/Gifts.backend.h"

#include "backend/Dates.h"
#include "backend/DueHook.h"
#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "backend/players/Bots.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/NonZero.h"
#include "engine/core/values/Random.h"
#include "game/features/gifts/GiftRecords.h"
#include "game/features/holiday/Holiday.backend.h"
#include "game/features/holiday/HolidayRecords.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/scratchers/Scratchers.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

struct SentGifts {
    List<std::string> Friends; // the friends that the player was last shown; nobody else may get a gift
    Dictionary<std::string, std::int64_t> LastSendTimes;
    std::int64_t LastHolidayGiftTime = 0;
    std::int64_t FavoursSince = 0; // the time from which `Favours` counts the gifts that bots have returned to this player
    int Favours = 0;

    FIELDS(SentGifts, void, Friends, LastSendTimes, LastHolidayGiftTime, FavoursSince, Favours)
};

// Bots return at most this many gifts of a player in a day. Otherwise he could move from clan to clan, and earn millions from their bots.
constexpr int MostFavours = 10;

// At most this many scratch cards are put into one message, as the player must scratch all cards of a message in a row.
constexpr int MostCards = 5;

List<std::string> IdsIn(const std::string& field) { return field.empty() ? List<std::string>() : Text::Split(field, '&'); }

bool IsOver(Call& call, std::int64_t since, const char* hoursSetting) {
    return call.Now() > since + call.Config().WholeSetting(hoursSetting) * Dates::HourMs;
}

void AddFriends(Call& call, const List<std::string>& playerIds, List<Ptr<FriendInfo>>& list) {
    SentGifts& sent = *call.Player().Get<SentGifts>();
    for (const std::string& id : playerIds) {
        std::optional<Call> asFriend = id == call.Player().Id() ? std::nullopt : CallOf(call.Core(), id);
        if (!asFriend) continue;
        const PlayerStatsTO& stats = Account(*asFriend).Stats();
        list.Add(Create<FriendInfo>(FriendInfo{id, stats.FacebookId != 0 ? ToText(stats.FacebookId) : "", stats.CallSign,
                                               stats.ProfileImage, sent.LastSendTimes.Get(id)}));
        sent.Friends.Add(id);
    }
}

GetFriendsInfoServiceResponse GetFriendsInfo(Call& call, const std::string& socialIds) {
    GetFriendsInfoServiceResponse reply;
    SentGifts& sent = *call.Player().Get<SentGifts>();
    sent.Friends.Clear();
    for (const GiftHook* hook : GiftHook::All()) {
        if (hook->set.socialFriends) AddFriends(call, hook->set.socialFriends(call, IdsIn(socialIds)), reply.facebookFriendInfoList);
        if (hook->set.clanMates) AddFriends(call, hook->set.clanMates(call), reply.clanFriendInfoList);
    }
    reply.lastHolidayGiftSentTime = call.Player().Get<SentGifts>()->LastHolidayGiftTime;
    return reply;
}

// The inbox message with a friend's gift of coins. The sender may choose fewer than `GiftCoins`, but not more, as the gift costs him
// nothing.
InboxMessageTO CoinGift(Call& call, std::int64_t coins) {
    const std::int64_t usual = call.Config().WholeSetting("GiftCoins");
    return {.TemplateId = "FriendGift", .RewardAmount = coins > 0 ? std::min(coins, usual) : usual};
}

// The id of the item's own template for inbox messages. Only some items have one, which explains what the item is good for.
std::string OwnTemplate(const std::string& itemId) { return "GiftOf" + itemId; }

std::string TemplateFor(Call& call, const std::string& itemId) {
    const std::string own = OwnTemplate(itemId);
    return call.Config().Rows<InboxTemplateVO>("InboxTemplate").Contains(own) ? own : "HolidayEventGiftCollection";
}

// The inbox message for a gift of that type. A holiday's item is replaced by coins if no holiday is running, or if the player has sent such
// an item too recently.
InboxMessageTO WrapGift(Call& call, const std::string& type, std::int64_t coins) {
    if (type == GiftType::SCRATCHER)
        return {.Title = "InboxFriendScratcherTitle",
                .Description = "InboxFriendScratcherDescription",
                .TemplateId = "ScratcherCollection",
                .RewardType = ScratcherItemId(call, ScratcherTypeEnum::Bronze),
                .RewardAmount = 1,
                .ScratcherType = "Bronze"};
    if (type == GiftType::HOLIDAY_EVENT_ECONOMY_ITEM) {
        std::int64_t& lastTime = call.Player().Get<SentGifts>()->LastHolidayGiftTime;
        for (const GiftHook* hook : GiftHook::All()) {
            const auto item = hook->set.holidayGift ? hook->set.holidayGift(call) : std::nullopt;
            if (!item || !IsOver(call, lastTime, "HolidayGiftHourInterval")) continue;
            lastTime = call.Now();
            return {.TemplateId = TemplateFor(call, item->StorageItemId),
                    .RewardType = item->StorageItemId,
                    .RewardAmount = item->AmountToStore};
        }
    } else if (type != GiftType::COINS) {
        throw Refusal("There is no such kind of gift");
    }
    return CoinGift(call, coins);
}

// Puts the gift into the recipient's inbox. If an unopened message from the same sender has the same kind of gift, both are joined:
// otherwise a player who was away for a month would find hundreds of messages.
void Deliver(Call& sender, Call& recipient, InboxMessageTO gift) {
    const PlayerStatsTO& stats = Account(sender).Stats();
    gift.IsGiftMessage = true;
    gift.SenderId = sender.Player().Id();
    const auto isAlike = [&](const InboxMessageTO& message) {
        return message.SenderId == gift.SenderId && message.TemplateId == gift.TemplateId &&
               (gift.RewardType.empty() || message.RewardType == gift.RewardType) &&
               (gift.ScratcherType.empty() || message.RewardAmount < MostCards);
    };
    if (const auto earlier = TakeBackMessage(recipient, isAlike)) {
        gift.Id = earlier->Id;
        gift.RewardAmount += earlier->RewardAmount;
    }
    gift.SenderCallSign = stats.CallSign;
    gift.SenderImage = stats.ProfileImageUrl();
    PostToInbox(recipient, std::move(gift));
}

// If a gift with a holiday's item is still in the inbox after the holiday, replaces it by coins.
void RewrapLateGifts(Call& call) {
    const auto inCoins = [](Call& call, const InboxMessageTO& late) {
        InboxMessageTO gift = CoinGift(call, 0);
        // The message can hold several gifts, so this pays the coins once for each of them.
        const Ptr<HolidayEventsVO> event =
            call.Config().Rows<HolidayEventsVO>("HolidayEvents").Values().Find([&](const Ptr<HolidayEventsVO>& row) {
                return row->GiftEconomyItem == late.RewardType;
            });
        if (event) gift.RewardAmount *= std::max<std::int64_t>(late.RewardAmount / NonZero(event->GiftAmount), 1);
        gift.IsGiftMessage = true;
        gift.SenderId = late.SenderId;
        gift.SenderCallSign = late.SenderCallSign;
        gift.SenderImage = late.SenderImage;
        return gift;
    };
    const auto isLate = [&](const InboxMessageTO& gift) {
        return gift.TemplateId == OwnTemplate(gift.RewardType) && !HasHolidayUseFor(call, gift.RewardType);
    };
    ReplaceMessages(call, isLate, inCoins);
}

// Decides at random whether the bot returns the player's gift. If so, counts it for the day's limit.
bool ReturnsFavour(Call& call, const Bot& bot) {
    SentGifts& sent = *call.Player().Get<SentGifts>();
    if (IsOver(call, sent.FavoursSince, "GiftingHourInterval")) {
        sent.FavoursSince = call.Now();
        sent.Favours = 0;
    }
    if (sent.Favours >= MostFavours || !Random().Chance((0.5 + bot.zeal) / 3)) return false;
    ++sent.Favours;
    return true;
}

// Sends a gift to each friend, except to those who have just had one, so a repeated request does no harm. If the friend is a bot, it may
// send a gift back: the holiday's item if it was sent one, otherwise coins.
BaseServiceResponse SendGifts(Call& call, const std::string& playerIds, const std::string& giftType, std::int64_t amount) {
    const Ptr<SentGifts> sent = call.Player().Get<SentGifts>();
    for (const std::string& id : IdsIn(playerIds)) {
        std::optional<Call> asFriend = sent->Friends.Contains(id) ? CallOf(call.Core(), id) : std::nullopt;
        if (!asFriend) RefuseDeviceBehind("Gifts are for friends"); // his other device has loaded a newer list of friends
        if (!IsOver(call, sent->LastSendTimes.Get(id), "GiftingHourInterval")) continue;
        sent->LastSendTimes.Set(id, call.Now());

        InboxMessageTO gift = WrapGift(call, giftType, amount);
        const std::optional<Bot> bot = Bots(call).Find(id);
        if (!bot) Deliver(call, *asFriend, std::move(gift));
        else if (ReturnsFavour(call, *bot))
            Deliver(*asFriend, call, giftType == GiftType::HOLIDAY_EVENT_ECONOMY_ITEM ? std::move(gift) : CoinGift(call, 0));
    }
    return {};
}

BaseServiceResponse SendRandomGifts(Call& call, const std::string& playerIds, const std::string& giftType) {
    return SendGifts(call, playerIds, giftType, 0);
}

const DueHook lateGifts(RewrapLateGifts);
const ServiceMethod giftMethods[] = {
    {"giftService/getFriendsInfo", GetFriendsInfo}, {"giftService/sendGifts", SendGifts}, {"giftService/sendRandomGifts", SendRandomGifts}};

}

}
