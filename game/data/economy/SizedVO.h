#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// A row that comes in several sizes, since who bets more is asked for more and gets more. The cook makes the larger ones of the smallest.
struct SizedVO : BaseValueObject {
    // The same for all sizes.
    const std::string& Kind() const { return Original.empty() ? Id : Original; }

    std::string Original;         // the smallest; empty for that one
    std::int64_t MinUsualBet = 0; // of those who get it

    FIELDS(SizedVO, BaseValueObject, Original, MinUsualBet)
};

// One row of each kind. In the table, a larger size stands behind the smaller ones.
template <class Row> List<Ptr<Row>> SizedFor(std::int64_t usualBet, const Dictionary<std::string, Ptr<Row>>& rows) {
    Dictionary<std::string, Ptr<Row>> fitting;
    for (const auto& [id, row] : rows)
        if (row->MinUsualBet <= usualBet) fitting.Set(row->Kind(), row);
    return fitting.Values();
}

}
