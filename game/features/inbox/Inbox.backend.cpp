#include "game/features/inbox/Inbox.backend.h"

#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "backend/players/Bots.h"
#include "backend/slots/SlotsService.h"
#include "engine/core/text/Text.h"
#include "framework/core/economy/RewardRecords.h"
#include "game/features/scratchers/Scratchers.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr std::int64_t WelcomeCoins = 250'000, SampleCoins = 75'000;

struct Mailbox {
    List<Ptr<InboxMessageTO>> Messages; // newest first
    List<Ptr<InboxMessageTO>> Waiting;  // messages without room in `Messages` yet, oldest first
    std::int64_t LastId = 0;
    std::int64_t LastIdTold = 0; // the id of the newest message that the client knows
    bool WasWelcomed = false;

    FIELDS(Mailbox, void, Messages, Waiting, LastId, LastIdTold, WasWelcomed)
};

// The setting that limits how many messages of this kind can be in the inbox at once. Empty if there is no limit, as for a message without
// rewards.
std::string_view LimitOf(Call& call, const InboxMessageTO& message) {
    const Ptr<InboxTemplateVO> row = call.Config().Rows<InboxTemplateVO>("InboxTemplate").Get(message.TemplateId);
    if (!row || message.Rewards.IsEmpty()) return {};
    if (message.IsGiftMessage) return "GiftMessageLimit";
    if (message.Type() == InboxMessageTypeEnum::BingoCardRewardCollection) return "InboxBingoMessageLimit";
    if (row->Category() == InboxMessageCategoryEnum::Clan) return "ClanInboxRewardsLimit";
    if (row->Category() == InboxMessageCategoryEnum::Reward) return "InboxRewardMessageLimit";
    return {};
}

int CountUnder(Call& call, const Mailbox& mailbox, std::string_view limit) {
    return mailbox.Messages.Count([&](const Ptr<InboxMessageTO>& message) { return LimitOf(call, *message) == limit; });
}

// Returns the player's mailbox, after removing expired messages and moving waiting ones to `Messages` as far as the limits allow.
Ptr<Mailbox> MailboxOf(Call& call) {
    const Ptr<Mailbox> mailbox = call.Player().Get<Mailbox>();
    mailbox->Messages.RemoveAll([&](const auto& one) { return one->ExpiryTimeStamp != 0 && one->ExpiryTimeStamp < call.Now() / 1000; });
    mailbox->Waiting.RemoveAll([&](const Ptr<InboxMessageTO>& message) {
        const std::string limit(LimitOf(call, *message));
        if (!limit.empty() && CountUnder(call, *mailbox, limit) >= call.Config().WholeSetting(limit)) return false;
        mailbox->Messages.Insert(0, message);
        return true;
    });
    return mailbox;
}

InboxSlice TellInbox(Call& call) {
    const Ptr<Mailbox> mailbox = MailboxOf(call);
    mailbox->LastIdTold = mailbox->LastId;
    return {InboxOf(call)};
}

// Adds the inbox to the data that the client fetches at its start. The first time, the inbox has a welcome message, if the configuration
// has a template for it.
void AddInbox(Call& call, FetchPlayerServiceResponse& payload) {
    const bool isNew = !std::exchange(MailboxOf(call)->WasWelcomed, true);
    if (isNew && call.Config().Rows<InboxTemplateVO>("InboxTemplate").Contains("Welcome"))
        PostToInbox(call, {.TemplateId = "Welcome", .RewardAmount = WelcomeCoins});
    payload.Slices.Add(TellInbox(call));
}

// Adds the inbox to a spin's reply if there are new messages. While the player is at a machine, the client fetches nothing, yet he may need
// the coins in his inbox.
void TellAtMachine(Call& call, const Spin&, JsonValue& reply) {
    if (const Mailbox& known = call.Player().Peek<Mailbox>(); known.LastId != known.LastIdTold) AddSlice(reply, TellInbox(call));
}

// Leaves ten scratch cards of each type in `rewards`, and turns all others into the coins under them: nobody wants to scratch hundreds.
void ScratchSpareCards(Call& call, List<Ptr<StorageItemSTO>>& rewards) {
    constexpr std::int64_t KeptOfEach = 10;
    if (const std::int64_t coins = ScratchAllBut(call, KeptOfEach, rewards))
        AddReward(rewards, {call.Config().Setting("RegularCurrencyId"), coins});
}

ScratcherWinSourceEnum WinSourceOf(const InboxMessageTO& message) {
    using Source = ScratcherWinSourceEnum;
    if (message.IsGiftMessage) return Source::FriendsGift;
    switch (message.Type()) {
        using enum InboxMessageTypeEnum;
    case BingoCardRewardCollection: return Source::BingoCardWin;
    case ClanQuestItemScratcherCollection:
    case ClanQuestCollection: return Source::ClanQuestItemComplete;
    case QuestItemRewardCollection: return Source::QuestItem;
    case QuestRewardCollection: return Source::QuestComplete;
    default: return Source::Other;
    }
}

Ptr<InboxRewardTO> Pay(Call& call, const InboxMessageTO& message, const StorageItemSTO& item) {
    GrantWithScratchers(call, {Create<StorageItemSTO>(item)}, WinSourceOf(message));
    InboxRewardTO reward{.RewardItemType = item.StorageItemId, .Amount = item.AmountToStore, .MessageId = message.Id};
    if (message.Scratcher() != ScratcherTypeEnum::None && item.StorageItemId == ScratcherItemId(call, message.Scratcher())) {
        reward.ScratcherRewardType = message.ScratcherType;
        reward.ScratcherRewardAmount = item.AmountToStore;
    }
    return Create<InboxRewardTO>(reward);
}

// Pays the rewards of a message and removes it from the inbox. If the message has expired, the reply has no rewards but is no error.
CollectInboxMessageServiceResponse CollectMessage(Call& call, std::int64_t messageId) {
    const Ptr<Mailbox> mailbox = MailboxOf(call);
    const int place = mailbox->Messages.FindIndex([&](const Ptr<InboxMessageTO>& message) { return message->Id == messageId; });

    CollectInboxMessageServiceResponse reply;
    reply.CurrentMessage = place >= 0 ? mailbox->Messages.TakeAt(place) : Create<InboxMessageTO>(InboxMessageTO{.Id = messageId});
    ScratchSpareCards(call, reply.CurrentMessage->Rewards);
    for (const Ptr<StorageItemSTO>& item : reply.CurrentMessage->Rewards)
        reply.InboxRewardsTOs.Add(Pay(call, *reply.CurrentMessage, *item));
    reply.InboxTO = InboxOf(call);
    reply.VIPStatusTO = Account(call).VipStatus();
    return reply;
}

InboxMessageTO Completed(Call& call, InboxMessageTO message) {
    const InboxTemplateVO& row = call.Config().Row<InboxTemplateVO>("InboxTemplate", message.TemplateId);
    if (message.MsgType.empty()) message.MsgType = row.MesssgeType;
    if (message.Title.empty() && !message.HasRawText) message.Title = "Inbox" + row.Id + "Title";
    if (message.Description.empty() && !message.HasRawText) message.Description = "Inbox" + row.Id + "Description";
    if (message.Rewards.IsEmpty() && message.RewardAmount > 0) {
        if (message.RewardType.empty()) message.RewardType = call.Config().Setting("RegularCurrencyId");
        message.Rewards = {Create<StorageItemSTO>(StorageItemSTO{message.RewardType, message.RewardAmount})};
    }
    if (message.Rewards.IsEmpty() && message.Scratcher() != ScratcherTypeEnum::None)
        message.Rewards = {Create<StorageItemSTO>(StorageItemSTO{ScratcherItemId(call, message.Scratcher()), 1})};
    // `Holds` throws if an item is unknown. It's better to fail here than each time the player tries to collect the message.
    for (const Ptr<StorageItemSTO>& item : message.Rewards) Account(call).Holds(item->StorageItemId);
    return message;
}

std::string PostSample(Call& call, const DevCommand::Words& words) {
    const std::string& kind = words[0];
    const Bot bot = Bots(call).Numbered(int(MailboxOf(call)->LastId % Bots::Count));
    InboxMessageTO sample{.TemplateId = kind};
    if (kind != "General" && kind != "ClanNotification" && kind != "InvitationalCode" && kind != "FbLogin")
        sample.RewardAmount = SampleCoins;
    if (kind == "ScratcherCollection") {
        sample.RewardAmount = 0;
        sample.ScratcherType = "Gold";
    }
    if (kind.starts_with("Clan")) {
        sample.ClanName = "Night Owls";
        sample.ClanMemberName = bot.callSign;
    }
    if (kind == "InvitationalCode") sample.InvitationalCode = "RAVEN-77";
    if (kind.starts_with("GiftOf")) {
        sample.RewardType = kind.substr(std::size("GiftOf") - 1);
        sample.RewardAmount = 2;
    }
    if (Text::Contains(kind, "Gift")) {
        sample.IsGiftMessage = true;
        sample.SenderId = bot.id;
        sample.SenderCallSign = bot.callSign;
        sample.SenderImage = bot.avatar;
    }
    PostToInbox(call, *DevCommand::Changed(sample, words));
    return "ok";
}

const ServiceMethod collectMessage("inboxService/collectMessage", CollectMessage, RunsOnce);
const PlayerPayloadHook inboxSlice(AddInbox);
const SpinHook newsAtMachine({.answer = TellAtMachine});
const DevCommand inboxCommand("inbox <template> [JSON]", PostSample);

}

void PostToInbox(Call& call, InboxMessageTO message) {
    message = Completed(call, std::move(message));
    const Ptr<Mailbox> mailbox = call.Player().Get<Mailbox>();
    const bool isNew = message.Id == 0;
    if (isNew) message.Id = ++mailbox->LastId;
    // A message that was taken back and is posted again doesn't have to wait behind newer ones.
    mailbox->Waiting.Insert(isNew ? mailbox->Waiting.Count() : 0, Create<InboxMessageTO>(std::move(message)));
}

void PostLeftovers(Call& call, const std::string& templateId, const List<Ptr<StorageItemSTO>>& rewards) {
    InboxMessageTO message{.TemplateId = templateId};
    for (const Ptr<InboxMessageTO>& earlier : TakeBackMessages(call, templateId))
        for (const Ptr<StorageItemSTO>& reward : earlier->Rewards) AddReward(message.Rewards, *reward);
    for (const Ptr<StorageItemSTO>& reward : rewards)
        if (reward->AmountToStore > 0) AddReward(message.Rewards, *reward);
    if (message.Rewards.IsEmpty()) return;
    ScratchSpareCards(call, message.Rewards);
    const auto isCoins = [&](const Ptr<StorageItemSTO>& reward) {
        return reward->StorageItemId == call.Config().Setting("RegularCurrencyId");
    };
    if (const Ptr<StorageItemSTO> coins = message.Rewards.Find(isCoins)) message.RewardAmount = coins->AmountToStore;
    else message.Description = "InboxLeftoversDescription";
    PostToInbox(call, std::move(message));
}

Ptr<InboxMessageTO> TakeBackMessage(Call& call, const std::function<bool(const InboxMessageTO&)>& isIt) {
    const Ptr<Mailbox> mailbox = call.Player().Get<Mailbox>();
    for (List<Ptr<InboxMessageTO>>* messages : {&mailbox->Messages, &mailbox->Waiting})
        if (const int place = messages->FindIndex([&](const auto& one) { return isIt(*one); }); place >= 0) return messages->TakeAt(place);
    return nullptr;
}

InboxMessageTO TakeBackQuestMessage(Call& call, const std::string& questId) {
    const Ptr<InboxMessageTO> earlier = TakeBackMessage(call, [&](const InboxMessageTO& message) {
        return message.Type() == InboxMessageTypeEnum::QuestRewardCollection && message.QuestId == questId;
    });
    return earlier ? *earlier : InboxMessageTO{.TemplateId = "QuestRewardCollection", .QuestId = questId};
}

List<Ptr<InboxMessageTO>> TakeBackMessages(Call& call, const std::string& templateId) {
    const Ptr<Mailbox> mailbox = call.Player().Get<Mailbox>();
    List<Ptr<InboxMessageTO>> taken;
    for (List<Ptr<InboxMessageTO>>* messages : {&mailbox->Messages, &mailbox->Waiting})
        messages->RemoveAll([&](const Ptr<InboxMessageTO>& message) { return message->TemplateId == templateId && taken.Add(message); });
    return taken;
}

void ReplaceMessages(Call& call, const std::function<bool(const InboxMessageTO&)>& isOutdated,
                     InboxMessageTO (*replacementFor)(Call&, const InboxMessageTO&)) {
    const auto isIt = [&](const Ptr<InboxMessageTO>& message) { return isOutdated(*message); };
    if (const Mailbox& known = call.Player().Peek<Mailbox>(); !known.Messages.Any(isIt) && !known.Waiting.Any(isIt)) return;
    const Ptr<Mailbox> mailbox = call.Player().Get<Mailbox>();
    for (List<Ptr<InboxMessageTO>>* messages : {&mailbox->Messages, &mailbox->Waiting})
        for (const Ptr<InboxMessageTO>& message : *messages) {
            if (!isOutdated(*message)) continue;
            const std::int64_t id = message->Id;
            *message = Completed(call, replacementFor(call, *message));
            message->Id = id;
        }
}

Ptr<InboxTO> InboxOf(Call& call) {
    const Ptr<Mailbox> mailbox = MailboxOf(call);
    return Create<InboxTO>(InboxTO{.PlayerId = call.Player().Id(),
                                   .Messages = mailbox->Messages,
                                   .GiftMessageCount = CountUnder(call, *mailbox, "GiftMessageLimit"),
                                   .ClanRewardsMessageCount = CountUnder(call, *mailbox, "ClanInboxRewardsLimit"),
                                   .RewardsMessageCount = CountUnder(call, *mailbox, "InboxRewardMessageLimit"),
                                   .HasNew = !mailbox->Messages.IsEmpty()});
}

}
