#pragma once
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/economy/RewardRecords.h"
#include "framework/core/time/TimeWindow.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// A chain sale. Its products can only be bought one after the other.
struct ChainSalesVO : BaseValueObject {
    std::string Title; // the id of a localized text
    std::string ChainSalesAssetId, NewChainSalesAssetId, ChainSalesCompleteAssetId;
    std::string ChainLevelGroup; // the `ChainSaleGroup` of the sale's products; only the backend reads this

    FIELDS(ChainSalesVO, BaseValueObject, Title, ChainSalesAssetId, NewChainSalesAssetId, ChainSalesCompleteAssetId, ChainLevelGroup)
};

// A level of a chain sale: a product that the player can buy once he has bought all lower levels of the same group.
struct ChainSalesLevelVO : BaseValueObject {
    // The items of `Rewards`. If an item is listed twice, its amounts are added up; an entry without an amount is left out.
    const List<Ptr<StorageItemSTO>>& GetCachedRewards() const {
        if (cachedRewards) return *cachedRewards;
        cachedRewards.emplace();
        for (const std::string& entry : Text::Split(Rewards, '&', Text::Empties::Drop)) {
            const List<std::string> halves = Text::Split(entry, '~');
            if (const std::int64_t amount = Parse::Long(halves.At(1)).value_or(0); amount > 0)
                AddReward(*cachedRewards, {halves[0], amount});
        }
        return *cachedRewards;
    }

    int Level = 0;
    std::string ChainSaleGroup;
    std::string ProductId; // the `Id` of a row of `StoreProducts`
    std::string Rewards;   // such as "Coins~5000&Gems~2"

    mutable std::optional<List<Ptr<StorageItemSTO>>> cachedRewards;

    FIELDS(ChainSalesLevelVO, BaseValueObject, Level, ChainSaleGroup, ProductId, Rewards)
};

using ChainLevels = List<Ptr<ChainSalesLevelVO>>;

// The products of one chain sale, in the order in which the player must buy them. `group` is the sale's `ChainLevelGroup`.
inline ChainLevels ChainOf(const ChainLevels& rows, std::string_view group) {
    ChainLevels chain = rows.Where([&](const Ptr<ChainSalesLevelVO>& row) { return row->ChainSaleGroup == group; });
    chain.Sort([](const auto& a, const auto& b) { return a->Level < b->Level; });
    return chain;
}

// The player's chain sale. `LevelId` is the product that he can buy next; it is empty once he has bought them all.
struct ChainSalesPlayerInfoTO {
    TimeWindow Time() const { return TimeWindow::FromUnixSeconds(StartEpochSecond, EndEpochSecond, TimeWindow::Edges::Inclusive); }
    bool IsActive() const { return !LevelId.empty() && !ChainSalesId.empty() && Time().IsActive(); }

    std::string ChainSalesId;
    std::int64_t StartEpochSecond = 0, EndEpochSecond = 0;
    std::string LevelId;

    FIELDS(ChainSalesPlayerInfoTO, void, ChainSalesId, StartEpochSecond, EndEpochSecond, LevelId)
};

struct ChainSalesStateResponse : BaseServiceResponse {
    Ptr<ChainSalesPlayerInfoTO> ChainSalesPlayerInfoTo() const {
        return Create<ChainSalesPlayerInfoTO>(ChainSalesPlayerInfoTO{ChainSalesId, StartEpochSecond, EndEpochSecond, LevelId});
    }

    std::string ChainSalesId;
    std::int64_t StartEpochSecond = 0, EndEpochSecond = 0;
    std::string LevelId;

    FIELDS(ChainSalesStateResponse, BaseServiceResponse, ChainSalesId, StartEpochSecond, EndEpochSecond, LevelId)
};

// What the reply `FetchPlayerServiceResponse` says about the chain sale.
struct ChainSalesSlice {
    Ptr<Backend::ChainSalesPlayerInfoTO> ChainSalesPlayerInfoTO;

    FIELDS(ChainSalesSlice, void, ChainSalesPlayerInfoTO)
};

}
