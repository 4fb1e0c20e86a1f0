#include "game/features/inbox/InboxManager.h"

#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/RowNamed.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/metadata/MetadataManager.h"
#include "game/CorvaneEngine.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/inbox/InboxCollectReport.h"
#include "game/features/inbox/InboxSettings.h"
#include "game/features/inbox/InboxState.h"
#include "game/features/store/StoreContract.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(InboxTemplate, InboxTemplateVO)

namespace {

const StartUpStep startUp(StartUp::Inbox, RegisterNew<InboxManager, IInbox>);

constexpr BackendService<CollectInboxMessageServiceResponse, std::int64_t> CollectInboxMessageService{"inboxService", "collectMessage"};

bool ShouldInclude(const Ptr<InboxMessageTO>& message) {
    const auto* metadata = GameEngine::FindService<MetadataManager>();
    return message && (!message->IsSocialMediaInboxMessage() || !metadata || metadata->EnableSocialMediaLogin());
}

struct ShelfLevel {
    int count, warning, limit;
};

ShelfLevel LevelOf(const InboxTO& inbox, IInbox::Shelf shelf) {
    const auto settings = GameSettings<InboxSettings>();
    switch (shelf) {
        using enum IInbox::Shelf;
    case ClanRewards: return {inbox.ClanRewardsMessageCount, settings.ClanInboxRewardsWarning(), settings.ClanInboxRewardsLimit()};
    case Gifts: return {inbox.GiftMessageCount, settings.GiftMessageWarning(), settings.GiftMessageLimit()};
    case QuestRewards: return {inbox.RewardsMessageCount, settings.InboxRewardMessageWarning(), settings.InboxRewardMessageLimit()};
    case BingoRewards: break;
    }
    return {inbox.BingoMessageCount(), settings.InboxBingoMessageWarning(), settings.InboxBingoMessageLimit()};
}

}

Ptr<InboxTemplateVO> InboxManager::TemplateOf(const InboxMessageTO& message) { return RowNamed<InboxTemplateVO>(message.TemplateId); }

Ptr<InboxTO> InboxManager::CurrentInboxTO() const {
    const Ptr<InboxTO> inbox = GameEngine::GetStateController<InboxState>()->Records().InboxTO;
    return inbox ? inbox : Create<InboxTO>();
}

void InboxManager::SetInboxTO(Ptr<InboxTO> inbox) { GameEngine::GetStateController<InboxState>()->Records().InboxTO = std::move(inbox); }

List<Ptr<InboxMessageTO>> InboxManager::StoreOfferMessages() const {
    const auto* store = GameEngine::FindService<IStoreOffers>();
    if (!store) return {};
    List<Ptr<InboxMessageTO>> messages;
    for (const IStoreOffers::Offer& offer : store->Offers()) {
        if (offer.InboxTemplateId.empty()) continue;
        InboxMessageTO message{.SenderId = offer.OfferId,
                               .Title = "SpecialOffer" + offer.OfferId,
                               .Description = "SpecialOfferDescription" + offer.OfferId,
                               .TemplateId = offer.InboxTemplateId};
        if (const auto row = TemplateOf(message)) message.MsgType = row->MesssgeType;
        messages.Add(Create<InboxMessageTO>(std::move(message)));
    }
    return messages;
}

List<Ptr<InboxMessageTO>> InboxManager::AllMessages() const {
    List<Ptr<InboxMessageTO>> messages = CurrentInboxTO()->Messages;
    messages.AddRange(StoreOfferMessages());
    return messages.Where(ShouldInclude);
}

List<Ptr<InboxMessageTO>> InboxManager::MessagesOf(InboxMessageCategoryEnum tab) const {
    return AllMessages().Where([tab](const Ptr<InboxMessageTO>& message) {
        const Ptr<InboxTemplateVO> row = TemplateOf(*message);
        return row && row->Category() == tab;
    });
}

bool InboxManager::IsAtCapacity(Shelf shelf) const {
    const ShelfLevel level = LevelOf(*CurrentInboxTO(), shelf);
    return level.count >= level.limit;
}

bool InboxManager::IsNearCapacity(Shelf shelf) const {
    const ShelfLevel level = LevelOf(*CurrentInboxTO(), shelf);
    return level.count >= level.warning;
}

Routine InboxManager::Collect(std::int64_t messageId) {
    auto collect = CollectInboxMessageService(messageId, {.caller = "InboxManager.OnInboxServiceFail"});
    co_await collect;
    if (!collect) co_return;

    Payout payout;
    InboxCollectReport report;
    for (const Ptr<InboxRewardTO>& reward : collect->InboxRewardsTOs) {
        // Scratch cards are only reported to analytics here. The game gets them with the list of the player's cards in every reply.
        if (payout.Store(reward->RewardItemType, reward->Amount)) report.AddItem(*reward);
        else if (!reward->ScratcherRewardType.empty()) report.AddScratcher(*reward);
    }
    if (collect->VIPStatusTO) CorvaneEngine::PlayerStats()->SetVIPStatusTO(collect->VIPStatusTO);
    if (!collect->InboxRewardsTOs.IsEmpty()) AudioUtils::PlayAudioClip(GameSettings().DailyRewardCollectRewardButtonSoundId());
    if (collect->InboxTO) SetInboxTO(collect->InboxTO);
    // If the backend no longer has the message, the player has collected it on another device, and the coins here are out of date.
    if (!collect->CurrentMessage || collect->CurrentMessage->TemplateId.empty()) CorvaneEngine::PlayerStats()->OnCoinsDiffer();

    if (collect->CurrentMessage) report.Send(*collect->CurrentMessage);
    GameEngine::Dispatch<InboxManagerEvent>(*collect.Reply(), payout);
}

}
