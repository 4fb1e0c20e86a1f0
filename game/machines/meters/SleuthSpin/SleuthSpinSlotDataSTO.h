#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// A value in coins that a new magnifying glass on the reels may get, with its weight in the random draw.
struct SleuthCORValuesWeightVO : BaseValueObject {
    bool IsBaseGame = false;
    int Value = 0, Weight = 0;

    FIELDS(SleuthCORValuesWeightVO, BaseValueObject, IsBaseGame, Value, Weight)
};

}

namespace Com::Velquor::Corvane::Backend {

// A magnifying glass on its way across the reels. It pays its coins if a clue symbol lands below it.
struct SleuthSpinCorPosition {
    static constexpr int WaitingCol = 5; // the column beside the last reel, in which a new glass appears

    std::string Id;
    std::int64_t Value = 0; // the coins that this magnifying glass pays at bet multiplier 1
    int Col = 0, Row = 0;
    bool IsWin = false;

    FIELDS(SleuthSpinCorPosition, void, Id, Value, Col, Row, IsWin)
};

// What the machine remembers for one bet: the magnifying glasses on the reels, and how many spins the free games of the sleuth (FS1) and
// the sidekick (FS2) have. Each `Increment` is the progress toward one more spin.
struct SleuthSpinStateEntry {
    std::int64_t BetMultiplier = 0;
    int FS1Spins = 0, FS1Increment = 0;
    int FS2Spins = 0, FS2Increment = 0;
    List<SleuthSpinCorPosition> CORPosition;

    FIELDS(SleuthSpinStateEntry, void, BetMultiplier, FS1Spins, FS1Increment, FS2Spins, FS2Increment, CORPosition)
};

struct SleuthSpinStateInfoMap {
    List<Ptr<SleuthSpinStateEntry>> StateEntriesList;

    FIELDS(SleuthSpinStateInfoMap, void, StateEntriesList)
};

struct SleuthSpinSlotDataSTO : BaseSlotDataSTO {
    SleuthSpinStateInfoMap ProgressMap;
    std::int64_t CorMultiplier = 0; // multiplies what the magnifying glasses pay in this spin
    bool HFS = false;               // whether the free game and its scatters are the sleuth's; if not, they are those of his sidekick
    bool IsHyperBonus = false;
    List<SleuthSpinCorPosition> FreeGameCor;

    FIELDS(SleuthSpinSlotDataSTO, BaseSlotDataSTO, ProgressMap, CorMultiplier, HFS, IsHyperBonus, FreeGameCor)
};

}
