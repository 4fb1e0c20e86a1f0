#pragma once
#include "framework/core/economy/BaseStorageItem.h"
#include "game/features/collections/CollectionsRecords.h"

namespace Com::Velquor::Corvane {

// The player's album in one season. Answers questions about his record, and sends an event when the season ends.
class CardCollectionSeason : public Object {
public:
    // Creates an album without cards or a season. `SetPlayerTO` then fills in the player's record.
    CardCollectionSeason();

    const Ptr<PlayerCardCollectionsTO>& PlayerTO() const { return playerTO; }
    void SetPlayerTO(Ptr<PlayerCardCollectionsTO> record);
    const CardCollectionSeasonTO& CollectionTO() const { return *playerTO->ActiveSeason; }
    // The row of the running season. Null if the season isn't running.
    Ptr<CardCollectionSeasonVO> CollectionVO() const { return CollectionTO().IsActive() ? CollectionTO().SeasonVO() : nullptr; }
    std::string StarItemId() const;

    bool IsCollectionEventActive() const { return CollectionTO().IsCollectionEventActive(); }
    bool IsCollectionClaimed() const { return CollectionTO().IsRewardClaimed; }
    // Whether the prizes of all books have been claimed.
    bool IsCollectionComplete() const;
    int NumberOfCardsInBook(std::string_view bookId) const;
    int NumberOfOwnedCardsInBook(std::string_view bookId) const;
    bool IsBookCompleted(std::string_view bookId) const { return NumberOfOwnedCardsInBook(bookId) == NumberOfCardsInBook(bookId); }
    bool IsBookClaimed(const std::string& bookId) const { return playerTO->ClaimedBookRewards.Contains(bookId); }
    bool IsBookLocked(const std::string& bookId) const;
    int NumberOfCompletedBooks() const;
    int NumberOfClaimedBooks() const;
    // How many prizes the player can claim now: those of complete books, and the season's own.
    int PrizesToClaim() const;
    bool IsCardOwned(const CollectionCardVO& card) const { return playerTO->CollectedCards.Contains(card.Id); }
    int NumberOfOwnedCardsOfRarity(int rarity) const;

    std::int64_t Stars() const { return playerTO->CollectedStars; }
    // The number of unopened chests of all kinds.
    std::int64_t Chests() const;
    std::int64_t FindChestQuantityByEconomyItem(std::string_view itemId) const;
    // One item for each kind of chest, even if the player has none of that kind.
    List<Ptr<BaseStorageItem>> GetOrderedChestsStorageItemsForSeason() const;
    // Whether the player can exchange stars for a chest again. After each exchange, he must wait for a while.
    bool IsChestCollectionReady() const;
    // The offers that sell chests for stars, by the id of the chest.
    Dictionary<std::string, Ptr<CatalogItemsVO>> StarExchangeCatalogItems() const;

    bool EligibleForPrestige() const;
    bool IsPrestige() const { return CollectionTO().IsPrestige(); }

    // The ids of the items that belong to this season: its star and its kinds of chests.
    List<std::string> SupportedItems() const;
    void OnUpdate();

private:
    bool wasCollectionActiveLastFrame = false;
    // The books of a mini collection open in stages. This is the start time of the stage that ran in the last frame, or 0 if none did.
    std::int64_t timelineLastFrame = 0;
    Ptr<PlayerCardCollectionsTO> playerTO;
};

}
