#pragma once
#include "framework/core/economy/BaseStorageItem.h"
#include "game/features/collections/CollectionsRecords.h"

namespace Com::Velquor::Corvane {

// One season of the player: it answers every question about his record, and announces the season's end.
class CardCollectionSeason : public Object {
public:
    // It starts with an empty record.
    CardCollectionSeason();

    const Ptr<PlayerCardCollectionsTO>& PlayerTO() const { return playerTO; }
    void SetPlayerTO(Ptr<PlayerCardCollectionsTO> record);
    const CardCollectionSeasonTO& CollectionTO() const { return *playerTO->ActiveSeason; }
    // Empty outside the season's window.
    Ptr<CardCollectionSeasonVO> CollectionVO() const { return CollectionTO().IsActive() ? CollectionTO().SeasonVO() : nullptr; }
    std::string StarItemId() const;

    bool IsCollectionEventActive() const { return CollectionTO().IsCollectionEventActive(); }
    bool IsCollectionClaimed() const { return CollectionTO().IsRewardClaimed; }
    // Every book is claimed.
    bool IsCollectionComplete() const;
    int NumberOfCardsInBook(std::string_view bookId) const;
    int NumberOfOwnedCardsInBook(std::string_view bookId) const;
    bool IsBookCompleted(std::string_view bookId) const { return NumberOfOwnedCardsInBook(bookId) == NumberOfCardsInBook(bookId); }
    bool IsBookClaimed(const std::string& bookId) const { return playerTO->ClaimedBookRewards.Contains(bookId); }
    bool IsBookLocked(const std::string& bookId) const;
    int NumberOfCompletedBooks() const;
    int NumberOfClaimedBooks() const;
    // How many prizes he can claim: those of full books, and the season's own.
    int PrizesToClaim() const;
    bool IsCardOwned(const CollectionCardVO& card) const { return playerTO->CollectedCards.Contains(card.Id); }
    int NumberOfOwnedCardsOfRarity(int rarity) const;

    std::int64_t Stars() const { return playerTO->CollectedStars; }
    // The unopened ones of all kinds.
    std::int64_t Chests() const;
    std::int64_t FindChestQuantityByEconomyItem(std::string_view itemId) const;
    // One item for each kind of chest, also when the player has none of it.
    List<Ptr<BaseStorageItem>> GetOrderedChestsStorageItemsForSeason() const;
    // Whether stars may be exchanged again, by the device's clock.
    bool IsChestCollectionReady() const;
    // The offers by the id of the chest that they sell.
    Dictionary<std::string, Ptr<CatalogItemsVO>> StarExchangeCatalogItems() const;

    bool EligibleForPrestige() const;
    bool IsPrestige() const { return CollectionTO().IsPrestige(); }

    // The ids of the season's star and chests.
    List<std::string> SupportedItems() const;
    void OnUpdate();

private:
    bool wasCollectionActiveLastFrame = false;
    std::int64_t timelineLastFrame = 0; // when it has started, or 0 for none
    Ptr<PlayerCardCollectionsTO> playerTO;
};

}
