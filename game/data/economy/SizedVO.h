#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// A quest or a puzzle that exists in several sizes: players who bet more have to do more, and get more. `tools/cook` makes the larger ones
// from the smallest.
struct SizedVO : BaseValueObject {
    // The id that all sizes of the same quest or puzzle share: that of the smallest.
    const std::string& Kind() const { return Original.empty() ? Id : Original; }

    std::string Original;         // the id of the row with the smallest size of this quest or puzzle; empty in that row itself
    std::int64_t MinUsualBet = 0; // players who usually bet less get a smaller size

    FIELDS(SizedVO, BaseValueObject, Original, MinUsualBet)
};

// Returns one row for each quest or puzzle: the largest size whose `MinUsualBet` isn't above `usualBet`. In the table, larger sizes must
// follow smaller ones, as the last row that fits is taken.
template <class Row> List<Ptr<Row>> SizedFor(std::int64_t usualBet, const Dictionary<std::string, Ptr<Row>>& rows) {
    Dictionary<std::string, Ptr<Row>> fitting;
    for (const auto& [id, row] : rows)
        if (row->MinUsualBet <= usualBet) fitting.Set(row->Kind(), row);
    return fitting.Values();
}

}
