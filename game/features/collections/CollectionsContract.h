#pragma once
#include "framework/core/services/IGameService.h"
#include "game/features/collections/CollectionsRecords.h"

namespace Com::Velquor::Corvane {

struct CollectionsEvents {
    static constexpr const char* CardCollectionTOUpdated = "CardCollectionTOUpdated";
    static constexpr const char* CardsCollected = "CardsCollected";
    static constexpr const char* StarsExchanged = "StarsExchanged";
    static constexpr const char* CollectionReward = "CollectionReward";
    static constexpr const char* CollectionEnded = "CollectionEnded";
    static constexpr const char* CollectionTimelineEnded = "CollectionTimelineEnded";
};

// The seasons of cards.
class ICollections : public virtual IGameService {
public:
    // Empty while the backend has named no season.
    virtual std::string FirstActiveSeasonId() const = 0;
    // Empty when the player has no such season.
    virtual Ptr<CardCollectionSeasonTO> GetCardCollectionSeasonTO(std::string_view seasonId) const = 0;
    // Whether a running season has that chest.
    virtual bool IsRewardedByActiveSeason(std::string_view itemId) const = 0;
    // Unopened chests, and prizes of full books that he has not claimed.
    virtual std::int64_t ThingsToCollect(std::string_view) const { return 0; }
    // The ids of what a spin at that bet level may drop.
    virtual List<std::string> PossibleEconomyItemsPerBetLevel(int betLevel, bool isCIVT, bool includeMini) const = 0;
};

// The part of an announcement that names a season's prize.
class ISeasonPrizeView {
public:
    virtual ~ISeasonPrizeView() = default;
    // Shows the prize of that season; without an id, of the first one.
    virtual void Populate(const std::string& contextId) = 0;
};

}
