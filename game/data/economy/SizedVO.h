#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// A row that comes in several sizes: a player who bets more is asked for more, and gets more. The cook makes the larger ones from the
// smallest.
struct SizedVO : BaseValueObject {
    // What all sizes of a row have in common: the id of the smallest.
    const std::string& Kind() const { return Original.empty() ? Id : Original; }

    std::string Original;         // the smallest; empty for that one
    std::int64_t MinUsualBet = 0; // the least usual bet of the players who get it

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
