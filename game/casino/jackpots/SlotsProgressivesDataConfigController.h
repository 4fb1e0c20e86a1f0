#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/casino/config/SlotPayRecords.h"

namespace Com::Velquor::Corvane {

using PoolRow = Ptr<SlotsProgressivesDataVO>;
using PoolRows = List<PoolRow>;

// Finds the jackpots of a game, as rows of the configuration. `gameId` is the id of the game's base configuration. The lists keep the order
// of the table, and may be empty.
class SlotsProgressivesDataConfigController : public BaseGameConfigController<SlotsProgressivesDataVO> {
public:
    static Ref<SlotsProgressivesDataConfigController> Get();
    // The row with the highest jackpot type; if there are several, the first.
    static PoolRow HighestOf(const PoolRows& rows);

    PoolRows GetSpinProgressiveVOsFromGameId(std::string_view gameId) const { return Index().byGame.Get(gameId); }
    PoolRows GetSpinProgressiveVOsFromPoolId(std::string_view poolId) const { return Index().byPoolId.Get(poolId); }
    PoolRows GetSpinProgressiveVOsFromPoolTag(std::string_view poolTag) const { return Index().byPoolTag.Get(poolTag); }

    // A row with bet multiplier 0 is for all bets that have no rows of their own. These functions find it, too.

    PoolRows GetSpinProgressiveVOsFromGameId(std::string_view gameId, std::int64_t betMultiplier) const;
    std::string GetSpinProgressivePoolId(std::string_view gameId, std::int64_t betMultiplier) const;

    // Returns the rows for exactly this multiplier. If there are none, the list is empty.
    PoolRows GetAllProgressiveVOsFromGameId(std::string_view gameId, std::int64_t betMultiplier) const;

    using BaseGameConfigController::UpdateData;
    void UpdateData(RowsById rows) override;

private:
    struct Lookups {
        Dictionary<std::string, PoolRows> byGame, byPoolId, byPoolTag;
    };
    const Lookups& Index() const;

    mutable std::optional<Lookups> lookups;
};

}
