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

// The card albums, of which each season has its own.
class ICollections : public virtual IGameService {
public:
    // The id of the first season that the backend lists as active. Empty if it hasn't listed any yet.
    virtual std::string FirstActiveSeasonId() const = 0;
    // Returns the player's record of a season, or null if he has none.
    virtual Ptr<CardCollectionSeasonTO> GetCardCollectionSeasonTO(std::string_view seasonId) const = 0;
    // Whether a running season has a chest with that item id.
    virtual bool IsRewardedByActiveSeason(std::string_view itemId) const = 0;
    // How many unopened chests and unclaimed prizes the player has in the season with that id.
    virtual std::int64_t ThingsToCollect(std::string_view) const { return 0; }
    // The ids of the items that a spin at that bet level can bring besides coins, such as chests.
    virtual List<std::string> PossibleEconomyItemsPerBetLevel(int betLevel, bool isCIVT, bool includeMini) const = 0;
};

// The part of the lobby's "What's new" popup that shows the prize for completing a season's card album.
class ISeasonPrizeView {
public:
    virtual ~ISeasonPrizeView() = default;
    // Shows the prize of the season with the id `contextId`; if that is empty, of the first season.
    virtual void Populate(const std::string& contextId) = 0;
};

}
