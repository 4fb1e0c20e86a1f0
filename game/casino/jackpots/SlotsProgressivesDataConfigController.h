#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/casino/config/SlotPayRecords.h"

namespace Com::Velquor::Corvane {

using PoolRow = Ptr<SlotsProgressivesDataVO>;
using PoolRows = List<PoolRow>;

// The owner of the jackpots' rows. A game is the id of its base configuration; lists keep the table's order, and may be empty.
class SlotsProgressivesDataConfigController : public BaseGameConfigController<SlotsProgressivesDataVO> {
public:
    static Ref<SlotsProgressivesDataConfigController> Get();
    // The one of the highest jackpot type, the first of equals.
    static PoolRow HighestOf(const PoolRows& rows);

    PoolRows GetSpinProgressiveVOsFromGameId(std::string_view gameId) const { return Index().byGame.Get(gameId); }
    PoolRows GetSpinProgressiveVOsFromPoolId(std::string_view poolId) const { return Index().byPoolId.Get(poolId); }
    PoolRows GetSpinProgressiveVOsFromPoolTag(std::string_view poolTag) const { return Index().byPoolTag.Get(poolTag); }
    ProgressiveTypeEnum GetPoolType(std::string_view poolId) const;

    // A multiplier without rows of its own has those of multiplier 0.

    PoolRows GetSpinProgressiveVOsFromGameId(std::string_view gameId, std::int64_t betMultiplier) const;
    std::string GetSpinProgressivePoolId(std::string_view gameId, std::int64_t betMultiplier) const;
    std::string GetSpinProgressivePoolTag(std::string_view gameId, std::int64_t betMultiplier) const;
    ProgressiveTypeEnum GetPoolType(std::string_view gameId, std::int64_t betMultiplier) const;
    PoolRow GetTargetProgressivesDataVo(std::string_view gameId, std::int64_t betMultiplier, JackpotTypeEnum type) const;

    // Only the rows of exactly that multiplier count.

    PoolRows GetAllProgressiveVOsFromGameId(std::string_view gameId, std::int64_t betMultiplier) const;
    JackpotTypeEnum GetHighestJackpotTypeFromGameId(std::string_view gameId, std::int64_t betMultiplier) const;
    // The highest of the jackpots that can be won.
    PoolRow GetHighestProgressiveVOFromBetMultiplier(std::string_view gameId, std::int64_t betMultiplier) const;
    PoolRow GetHighestProgressiveVOFromIndex(std::string_view gameId, int betIndex, bool isHighRoller) const;
    // These are for the game's last regular multiplier.
    List<JackpotTypeEnum> GetJackpotTypeEnumsFromGameId(std::string_view gameId) const;
    JackpotTypeEnum GetHighestJackpotTypeEnumFromGameId(std::string_view gameId) const;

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
