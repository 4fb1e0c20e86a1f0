#pragma once
#include "engine/core/values/DateTime.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/features/holiday/CatalogRecords.h"

#include <array>

namespace Com::Velquor::Corvane::Backend {

// A row with up to three rewards, for a book or for a season.
struct CollectionPrizeVO : BaseValueObject {
    // The amounts by item id. A row must not list an item twice, as only the later amount would count.
    Dictionary<std::string, std::int64_t> Rewards() const {
        Dictionary<std::string, std::int64_t> rewards;
        for (const auto& [id, amount] : {std::pair(RewardId1, RewardAmount1), {RewardId2, RewardAmount2}, {RewardId3, RewardAmount3}})
            if (!id.empty()) rewards.Set(id, amount);
        return rewards;
    }
    std::int64_t RegularCurrencyReward() const;

    std::string RewardId1, RewardId2, RewardId3;
    std::int64_t RewardAmount1 = 0, RewardAmount2 = 0, RewardAmount3 = 0;

    FIELDS(CollectionPrizeVO, BaseValueObject, RewardId1, RewardAmount1, RewardId2, RewardAmount2, RewardId3, RewardAmount3)
};

// A card. Its rarity, from 1 to 5, is the number of stars that it shows, and that the player gets for a duplicate.
struct CollectionCardVO : BaseValueObject {
    static constexpr int Rarities = 5;

    std::string CollectionBookId, Title, Asset;
    int Rarity = 0;

    FIELDS(CollectionCardVO, BaseValueObject, CollectionBookId, Title, Asset, Rarity)
};

struct CardCollectionBookVO : CollectionPrizeVO {
    std::string Title, Asset;

    FIELDS(CardCollectionBookVO, CollectionPrizeVO, Title, Asset)
};

// An album, with up to ten books.
struct CardCollectionSeasonVO : CollectionPrizeVO {
    List<std::string> BookIds() const {
        return List<std::string>{CollectionBook1, CollectionBook2, CollectionBook3, CollectionBook4, CollectionBook5,
                                 CollectionBook6, CollectionBook7, CollectionBook8, CollectionBook9, CollectionBook10}
            .Where([](const std::string& id) { return !id.empty(); });
    }
    List<Ptr<CardCollectionBookVO>> Books() const;
    // The asset ids of the album and of its books.
    List<std::string> AssetIds() const;

    std::string Title, Asset, TileAssetId, BookClaimSFXId, CollectionClaimSFXId;
    std::string CollectionBook1, CollectionBook2, CollectionBook3, CollectionBook4, CollectionBook5, CollectionBook6, CollectionBook7,
        CollectionBook8, CollectionBook9, CollectionBook10;

    FIELDS(CardCollectionSeasonVO, CollectionPrizeVO, Title, Asset, TileAssetId, BookClaimSFXId, CollectionClaimSFXId, CollectionBook1,
           CollectionBook2, CollectionBook3, CollectionBook4, CollectionBook5, CollectionBook6, CollectionBook7, CollectionBook8,
           CollectionBook9, CollectionBook10)
};

// What a kind of chest contains. The backend draws the cards with the same percentages that the game shows.
struct ChestPayoutVO : BaseValueObject {
    std::array<float, CollectionCardVO::Rarities> RarityPercentages() const {
        return {Rarity1Percentage, Rarity2Percentage, Rarity3Percentage, Rarity4Percentage, Rarity5Percentage};
    }

    std::string Chest;
    int CardsAwarded = 0;
    std::string RewardProbability;
    float Rarity1Percentage = 0, Rarity2Percentage = 0, Rarity3Percentage = 0, Rarity4Percentage = 0, Rarity5Percentage = 0; // 1 is 100%

    FIELDS(ChestPayoutVO, BaseValueObject, Chest, CardsAwarded, RewardProbability, Rarity1Percentage, Rarity2Percentage, Rarity3Percentage,
           Rarity4Percentage, Rarity5Percentage)
};

// What a spin at one bet level can drop during a season. The higher an item's weight in `RewardDropWeight`, the likelier it is.
struct SlotSpinChestDropVO : BaseValueObject {
    List<std::string> RewardDrops() const { return WeightsOf(RewardDropWeight).Keys(); }

    std::string CollectionSeasonId;
    int SlotBetLevel = 0;
    std::string RewardDropWeight;
    int TotalWeight = 0, PrestigeTotalWeight = 0;

    FIELDS(SlotSpinChestDropVO, BaseValueObject, CollectionSeasonId, SlotBetLevel, RewardDropWeight, TotalWeight, PrestigeTotalWeight)
};

// When a card album's season, or a stage of it, starts and ends, in Unix seconds.
struct CollectionWindowTO {
    DateTime StartDateTime() const { return DateTime::UnixEpoch().AddSeconds(StartTimeStamp); }
    DateTime EndDateTime() const { return DateTime::UnixEpoch().AddSeconds(EndTimeStamp); }
    bool IsActive() const;

    std::string Id;
    std::int64_t StartTimeStamp = 0, EndTimeStamp = 0;

    FIELDS(CollectionWindowTO, void, Id, StartTimeStamp, EndTimeStamp)
};

// A stage of a mini collection, which is a card album whose books open one after another. `LockedBooks` open in later stages.
struct CardCollectionTimeLinesTO : CollectionWindowTO {
    List<std::string> LockedBooks;
    bool IsPrestigeEnabled = false;

    FIELDS(CardCollectionTimeLinesTO, CollectionWindowTO, LockedBooks, IsPrestigeEnabled)
};

// A season, with the player's state in it.
struct CardCollectionSeasonTO : CollectionWindowTO {
    static constexpr const char *COLLECTION_TYPE_MINI = "MINI", *COLLECTION_TYPE_REGULAR = "REGULAR";

    bool IsMiniCollection() const { return Text::EqualsIgnoreCase(CollectionType, COLLECTION_TYPE_MINI); }
    bool IsRegularCollection() const { return Text::EqualsIgnoreCase(CollectionType, COLLECTION_TYPE_REGULAR); }
    bool IsPrestige() const { return PrestigeCount > 0; }
    // The season's id in analytics events. A mini collection comes again and again, so each run has an id of its own.
    std::string AnalyticsId() const { return IsMiniCollection() ? Id + "_" + std::to_string(StartTimeStamp) : Id; }
    // The season's row in the configuration; null if there is none.
    Ptr<CardCollectionSeasonVO> SeasonVO() const;
    // A mini collection is a small album whose books open one after another, in stages. Returns the running stage, or null.
    Ptr<CardCollectionTimeLinesTO> ActiveTimeline() const;
    // The text above the season's countdown. For a mini collection, that counts down to the next book until all are open.
    const char* CountdownCaption() const {
        const Ptr<CardCollectionTimeLinesTO> timeline = IsMiniCollection() ? ActiveTimeline() : nullptr;
        return timeline && !timeline->LockedBooks.IsEmpty() ? "CollectionsNextBookIn" : "EndsIn";
    }
    bool IsCollectionEventActive() const { return IsMiniCollection() ? bool(ActiveTimeline()) : IsActive(); }
    List<std::string> ChestItemIds() const;

    List<std::string> CollectionBookList;
    bool IsRewardClaimed = false;
    int PrestigeCount = 0;
    std::string CollectionType;
    List<Ptr<CardCollectionTimeLinesTO>> CollectionTimeLines;

    FIELDS(CardCollectionSeasonTO, CollectionWindowTO, CollectionBookList, IsRewardClaimed, PrestigeCount, CollectionType,
           CollectionTimeLines)
};

// What the player has collected in a season.
struct PlayerCardCollectionsTO {
    DateTime NextStarRedemptionDateTime() const { return DateTime::UnixEpoch().AddSeconds(NextStarRedemptionTimeStamp); }
    // The rows of `CollectedCards`. Cards that the configuration doesn't have are left out.
    List<Ptr<CollectionCardVO>> CollectedCardVOs() const;
    Ptr<StorageItemSTO> FindChest(std::string_view itemId) const {
        return CollectedChests.Find([&](const Ptr<StorageItemSTO>& chest) { return chest && chest->StorageItemId == itemId; });
    }
    void AddChests(const std::string& itemId, std::int64_t amount) {
        if (!FindChest(itemId)) CollectedChests.Add(Create<StorageItemSTO>(StorageItemSTO{itemId, 0}));
        FindChest(itemId)->AmountToStore += amount;
    }

    Ptr<CardCollectionSeasonTO> ActiveSeason;
    List<std::string> CollectedCards;
    List<Ptr<StorageItemSTO>> CollectedChests;
    std::int64_t CollectedStars = 0;
    List<std::string> ClaimedBookRewards;
    std::int64_t NextStarRedemptionTimeStamp = 0; // Unix seconds

    FIELDS(PlayerCardCollectionsTO, void, ActiveSeason, CollectedCards, CollectedChests, CollectedStars, ClaimedBookRewards,
           NextStarRedemptionTimeStamp)
};

// The rewards that the player gets for a book or a season.
struct CardCollectionRewardTO {
    List<Ptr<StorageItemSTO>> Rewards;
    List<Ptr<ScratcherTO>> Scratchers;
    Ptr<VIPStatusTO> VIPStatus;

    FIELDS(CardCollectionRewardTO, void, Rewards, Scratchers, VIPStatus)
};

// What the reply `FetchPlayerServiceResponse` says about the card albums.
struct CollectionsSlice {
    List<Ptr<CardCollectionSeasonTO>> ActiveCardCollectionSeasons;
    Dictionary<std::string, std::int64_t> UnopenedChests, PrizesToClaim; // by the season's id

    FIELDS(CollectionsSlice, void, ActiveCardCollectionSeasons, UnopenedChests, PrizesToClaim)
};

// The base of the replies about card albums: the player's records of all seasons.
struct BaseCardCollectionServiceResponse : BaseServiceResponse {
    List<Ptr<PlayerCardCollectionsTO>> PlayerCardCollectionsTOList;

    FIELDS(BaseCardCollectionServiceResponse, BaseServiceResponse, PlayerCardCollectionsTOList)
};

using GetPlayerCardCollectionResponse = BaseCardCollectionServiceResponse;

struct CardCollectionRewardResponse : BaseCardCollectionServiceResponse {
    Ptr<Backend::CardCollectionRewardTO> CardCollectionRewardTO;

    FIELDS(CardCollectionRewardResponse, BaseCardCollectionServiceResponse, CardCollectionRewardTO)
};

struct ExchangeStarsResponse : BaseCardCollectionServiceResponse {
    Ptr<Backend::LootBoxRewardTO> LootBoxRewardTO;

    FIELDS(ExchangeStarsResponse, BaseCardCollectionServiceResponse, LootBoxRewardTO)
};

struct OpenChestResponse : BaseCardCollectionServiceResponse {
    List<Ptr<CollectionCardVO>> CardVOs() const;

    List<std::string> CardIds; // if the chest has a card twice, its id is listed twice

    FIELDS(OpenChestResponse, BaseCardCollectionServiceResponse, CardIds)
};

}
