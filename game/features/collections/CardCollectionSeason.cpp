#include "game/features/collections/CardCollectionSeason.h"

#include "framework/core/GameEngine.h"
#include "game/features/collections/CollectionsEvent.h"
#include "game/features/collections/CollectionsSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

CardCollectionSeason::CardCollectionSeason() : playerTO(Create<PlayerCardCollectionsTO>()) {
    playerTO->ActiveSeason = Create<CardCollectionSeasonTO>();
}

void CardCollectionSeason::SetPlayerTO(Ptr<PlayerCardCollectionsTO> record) {
    const Ptr<PlayerCardCollectionsTO> previous = std::exchange(playerTO, std::move(record));
    GameEngine::Dispatch<CollectionsEvent>(playerTO, previous->ActiveSeason->Id.empty() ? nullptr : previous);
}

std::string CardCollectionSeason::StarItemId() const {
    return CollectionTO().IsMiniCollection() ? GameSettings<CollectionsSettings>().MiniStarCurrencyId()
                                             : GameSettings<CollectionsSettings>().StarCurrencyId();
}

bool CardCollectionSeason::IsCollectionComplete() const {
    return playerTO->ClaimedBookRewards.Count() == CollectionTO().CollectionBookList.Count();
}

int CardCollectionSeason::NumberOfCardsInBook(std::string_view bookId) const {
    return GameEngine::GetVOList<CollectionCardVO>().Count([&](const auto& card) { return card->CollectionBookId == bookId; });
}

int CardCollectionSeason::NumberOfOwnedCardsInBook(std::string_view bookId) const {
    return playerTO->CollectedCardVOs().Count([&](const auto& card) { return card->CollectionBookId == bookId; });
}

bool CardCollectionSeason::IsBookLocked(const std::string& bookId) const {
    if (CollectionTO().IsRegularCollection()) return false;
    const Ptr<CardCollectionTimeLinesTO> timeline = CollectionTO().ActiveTimeline();
    return !timeline || timeline->LockedBooks.Contains(bookId);
}

int CardCollectionSeason::NumberOfCompletedBooks() const {
    return CollectionTO().CollectionBookList.Count([this](const std::string& id) { return IsBookCompleted(id); });
}

int CardCollectionSeason::NumberOfClaimedBooks() const {
    return CollectionTO().CollectionBookList.Count([this](const std::string& id) { return IsBookClaimed(id); });
}

int CardCollectionSeason::PrizesToClaim() const {
    return CollectionTO().CollectionBookList.Count([this](const std::string& id) { return !IsBookClaimed(id) && IsBookCompleted(id); }) +
           (IsCollectionComplete() && !IsCollectionClaimed());
}

int CardCollectionSeason::NumberOfOwnedCardsOfRarity(int rarity) const {
    return playerTO->CollectedCardVOs().Count([&](const auto& card) { return card->Rarity == rarity; });
}

std::int64_t CardCollectionSeason::Chests() const {
    std::int64_t count = 0;
    for (const Ptr<StorageItemSTO>& chest : playerTO->CollectedChests) count += chest ? chest->AmountToStore : 0;
    return count;
}

std::int64_t CardCollectionSeason::FindChestQuantityByEconomyItem(std::string_view itemId) const {
    const Ptr<StorageItemSTO> chest = playerTO->FindChest(itemId);
    return chest ? chest->AmountToStore : 0;
}

List<Ptr<BaseStorageItem>> CardCollectionSeason::GetOrderedChestsStorageItemsForSeason() const {
    return CollectionTO().ChestItemIds().Select([this](const std::string& id) {
        return BaseStorageItem::FromStorageItemSTO({id, FindChestQuantityByEconomyItem(id)});
    });
}

bool CardCollectionSeason::IsChestCollectionReady() const { return playerTO->NextStarRedemptionDateTime() <= DateTime::UtcNow(); }

Dictionary<std::string, Ptr<CatalogItemsVO>> CardCollectionSeason::StarExchangeCatalogItems() const {
    List<std::string> chestIds = GameSettings().CollectionChestCurrencyList();
    chestIds.AddRange(GameSettings().MiniCollectionChestCurrencyList());

    Dictionary<std::string, Ptr<CatalogItemsVO>> offers;
    for (const Ptr<CatalogItemsVO>& row : GameEngine::GetVOList<CatalogItemsVO>()) {
        if (row->GroupId != CollectionTO().Id) continue;
        const std::string chestId = row->PossibleRewards().Find([&](const std::string& id) { return chestIds.Contains(id); });
        if (!chestId.empty()) offers.Set(chestId, row);
    }
    return offers;
}

bool CardCollectionSeason::EligibleForPrestige() const {
    const CardCollectionSeasonTO& season = CollectionTO();
    if (!season.IsRewardClaimed || season.PrestigeCount >= GameSettings<CollectionsSettings>().PrestigeModeAllowedCount()) return false;
    const Ptr<CardCollectionTimeLinesTO> timeline = season.ActiveTimeline();
    return !season.IsMiniCollection() || (timeline && timeline->IsPrestigeEnabled);
}

List<std::string> CardCollectionSeason::SupportedItems() const {
    List<std::string> ids{StarItemId()};
    if (CollectionTO().IsRegularCollection() || CollectionTO().IsMiniCollection()) ids.AddRange(CollectionTO().ChestItemIds());
    return ids;
}

void CardCollectionSeason::OnUpdate() {
    const bool wasActive = std::exchange(wasCollectionActiveLastFrame, CollectionTO().IsActive());
    const Ptr<CardCollectionTimeLinesTO> timeline = CollectionTO().ActiveTimeline();
    const std::int64_t lastTimeline = std::exchange(timelineLastFrame, timeline ? timeline->StartTimeStamp : 0);
    if (!wasActive) return;
    if (!wasCollectionActiveLastFrame) GameEngine::DispatchEvent(CollectionsEvents::CollectionEnded);
    else if (lastTimeline != 0 && timelineLastFrame != lastTimeline) GameEngine::DispatchEvent(CollectionsEvents::CollectionTimelineEnded);
}

}
