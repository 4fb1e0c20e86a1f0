/*
 * Answers which jackpot pools belong to a game, a pool id or a pool tag. The first question after
 * the rows have changed goes through the whole table once and builds three dictionaries, and later
 * questions read from these. UpdateData throws them away.
 */
#include "game/casino/jackpots/SlotsProgressivesDataConfigController.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"
#include "game/casino/jackpots/ProgressivesRecords.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(SlotsProgressivesData, SlotsProgressivesDataVO, SlotsProgressivesDataConfigController)
CONFIG_TABLE(SlotsProgressivesTags, SlotsProgressivesTagVO)

using PoolTable = SlotsProgressivesDataConfigController;

Ref<PoolTable> PoolTable::Get() { return GameEngine::GetConfigController<PoolTable>(); }

PoolRow PoolTable::HighestOf(const PoolRows& rows) {
    const auto highest = std::ranges::max_element(rows, {}, [](const PoolRow& row) { return row->JackpotTypeEnum(); });
    // For an empty list `highest` is the end iterator, which must not be dereferenced.
    return rows.IsEmpty() ? nullptr : *highest;
}

void PoolTable::UpdateData(RowsById rows) {
    // The dictionaries hold rows of the old table. Without this reset, lookups would go on
    // returning them after an update.
    lookups.reset();
    BaseGameConfigController::UpdateData(std::move(rows));
}

const PoolTable::Lookups& PoolTable::Index() const {
    if (lookups) return *lookups;
    lookups = Lookups();
    for (const PoolRow& row : GetVOList()) {
        lookups->byGame.Ensure(row->BaseSlotConfigId).Add(row);
        lookups->byPoolTag.Ensure(row->PoolTag).Add(row);
        // Not every row has a pool id. Rows without one are left out, so that they don't form a
        // common pool.
        if (!row->PoolId.empty()) lookups->byPoolId.Ensure(row->PoolId).Add(row);
    }
    return *lookups;
}

PoolRows PoolTable::GetSpinProgressiveVOsFromGameId(std::string_view gameId, std::int64_t betMultiplier) const {
    const PoolRows own = GetAllProgressiveVOsFromGameId(gameId, betMultiplier);
    // If a game has rows for the multipliers 0 and 5, a bet at 5 gets only the rows for 5, and a
    // bet at 3 gets those for 0.
    return own.IsEmpty() ? GetAllProgressiveVOsFromGameId(gameId, 0) : own;
}

std::string PoolTable::GetSpinProgressivePoolId(std::string_view gameId, std::int64_t betMultiplier) const {
    const PoolRow first = GetSpinProgressiveVOsFromGameId(gameId, betMultiplier).At(0);
    return first ? first->PoolId : "";
}

PoolRows PoolTable::GetAllProgressiveVOsFromGameId(std::string_view gameId, std::int64_t betMultiplier) const {
    return GetSpinProgressiveVOsFromGameId(gameId).Where([&](const PoolRow& row) { return row->BetLevelMultiplier == betMultiplier; });
}

}
