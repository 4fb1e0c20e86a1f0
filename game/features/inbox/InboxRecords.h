#pragma once
#include "engine/core/Enum.h"
#include "engine/core/values/DateTime.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/data/vip/VIPRecords.h"
#include "game/features/scratchers/ScratcherTypeEnum.h"

namespace Com::Velquor::Corvane::Backend {

ENUM(InboxMessageTypeEnum, None, FbLogin, General, CoinCollection, ScratcherCollection, BingoCardRewardCollection, Offer, ClanNotification,
     ClanSharePurchase, ClanQuestItemScratcherCollection, ClanQuestItemCoinCollection, ClanLevelUp, ClanQuestCollection,
     ClanTournamentWinnerReward, ClanPiggyBankBreakBonus, RaffleWinnerReward, RaffleParticipationReward, HolidayEventPointCollection,
     HolidayBronzeKeyCollection, HolidayBronzeLootBoxCollection, HolidayEventGiftCollection, HolidayChocolateCollection,
     QuestRewardCollection, QuestItemRewardCollection, InvitationalCode, InvitationalReward)

// The window's tabs: User holds messages, Clan the clan's messages, Gift the friends to send gifts to, and Reward the quests' rewards.
ENUM(InboxMessageCategoryEnum, None, User, Clan, Gift, Reward)

// A template for messages: the tab that lists them, and the view that shows them.
struct InboxTemplateVO : BaseValueObject {
    InboxMessageCategoryEnum Category() const {
        return MessageCategory.empty() ? InboxMessageCategoryEnum::None : ValueOf<InboxMessageCategoryEnum>(MessageCategory);
    }

    std::string AssetId, ActionButtonText, MesssgeType, MessageCategory;

    FIELDS(InboxTemplateVO, BaseValueObject, AssetId, ActionButtonText, MesssgeType, MessageCategory)
};

// A message in the inbox. Each type uses only some of these fields.
struct InboxMessageTO {
    InboxMessageTypeEnum Type() const { return MsgType.empty() ? InboxMessageTypeEnum::None : ValueOf<InboxMessageTypeEnum>(MsgType); }
    ScratcherTypeEnum Scratcher() const {
        return ScratcherType.empty() ? ScratcherTypeEnum::None : ValueOf<ScratcherTypeEnum>(ScratcherType);
    }
    DateTime ExpireDateTime() const { return ExpiryTimeStamp == 0 ? DateTime() : DateTime::UnixEpoch().AddSeconds(ExpiryTimeStamp); }
    bool IsSocialMediaInboxMessage() const { return Type() == InboxMessageTypeEnum::FbLogin; }
    // Whether the message holds something for the player to collect. Offers and the invitation to sign in don't.
    static bool IsToCollect(const Ptr<InboxMessageTO>& message) {
        return message->Type() != InboxMessageTypeEnum::Offer && !message->IsSocialMediaInboxMessage();
    }

    std::int64_t Id = 0;
    std::string SenderCallSign, SenderId, SenderImage; // for an offer's message, `SenderId` is the offer's id
    std::string Title, Description;                    // ids of texts, or the texts themselves if `HasRawText`
    bool HasRawText = false;
    std::string TemplateId, MsgType, RewardType;
    std::int64_t RewardAmount = 0; // the number in the description; what the player gets is in `Rewards`
    bool IsGiftMessage = false;
    std::string QuestItemId, QuestId, ScratcherType, HolidayEventId, HolidayEventGiftEconomyItem;
    List<Ptr<StorageItemSTO>> Rewards;
    std::string InvitationalCode, InvitationalTournamentId;
    std::int64_t ExpiryTimeStamp = 0; // Unix seconds; 0 for never
    std::string ClanName, ClanLogo, ClanMemberName;
    std::int64_t ClanLevel = 0;
    std::string ClanLevelVoId, ClanTournamentId;
    std::int64_t ClanParticipationCount = 0, ClanTournamentRank = 0;

    FIELDS(InboxMessageTO, void, Id, SenderCallSign, SenderId, SenderImage, Title, Description, HasRawText, TemplateId, MsgType, RewardType,
           RewardAmount, IsGiftMessage, QuestItemId, QuestId, ScratcherType, HolidayEventId, HolidayEventGiftEconomyItem, Rewards,
           InvitationalCode, InvitationalTournamentId, ExpiryTimeStamp, ClanName, ClanLogo, ClanMemberName, ClanLevel, ClanLevelVoId,
           ClanTournamentId, ClanParticipationCount, ClanTournamentRank)
};

// The player's messages. The backend limits how many gifts, clan rewards and quest rewards can wait in the inbox, so it also says how many
// there are of each.
struct InboxTO {
    int BingoMessageCount() const {
        return Messages.Count([](const auto& one) { return one && one->Type() == InboxMessageTypeEnum::BingoCardRewardCollection; });
    }

    std::string PlayerId;
    List<Ptr<InboxMessageTO>> Messages;
    int GiftMessageCount = 0, ClanRewardsMessageCount = 0, RewardsMessageCount = 0;
    bool HasNew = false;

    FIELDS(InboxTO, void, PlayerId, Messages, GiftMessageCount, ClanRewardsMessageCount, RewardsMessageCount, HasNew)
};

// The inbox, as part of the player's data and of several replies.
struct InboxSlice {
    Ptr<Backend::InboxTO> InboxTO;

    FIELDS(InboxSlice, void, InboxTO)
};

// One reward that a collected message has paid.
struct InboxRewardTO {
    std::string RewardItemType;
    std::int64_t Amount = 0, MessageId = 0;
    std::string ScratcherRewardType;
    std::int64_t ScratcherRewardAmount = 0;

    FIELDS(InboxRewardTO, void, RewardItemType, Amount, MessageId, ScratcherRewardType, ScratcherRewardAmount)
};

struct CollectInboxMessageServiceResponse : BaseServiceResponse {
    Ptr<Backend::InboxTO> InboxTO; // the inbox without the collected message
    List<Ptr<InboxRewardTO>> InboxRewardsTOs;
    Ptr<InboxMessageTO> CurrentMessage;
    Ptr<Backend::VIPStatusTO> VIPStatusTO;

    FIELDS(CollectInboxMessageServiceResponse, BaseServiceResponse, InboxTO, InboxRewardsTOs, CurrentMessage, VIPStatusTO)
};

}
