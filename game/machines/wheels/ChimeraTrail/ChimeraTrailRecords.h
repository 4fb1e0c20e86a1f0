#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/services/BaseSlotDataSTO.h"

#include <array>

namespace Com::Velquor::Corvane {

struct ChimeraTrailWedgesInfoVO : BaseValueObject {
    int Index = 0;
    // What the player wins at this wedge; only one of these is set. `Credits` is a multiple of the bet, and `FreeSpins` a number of free
    // spins. `FreeSpinsLevel` is the number of one of the three wilds, from 1: he gets the free spins that this wild's meter has gathered.
    std::int64_t Credits = 0;
    int FreeSpins = 0, FreeSpinsLevel = 0;

    FIELDS(ChimeraTrailWedgesInfoVO, BaseValueObject, Index, Credits, FreeSpins, FreeSpinsLevel)
};

// Into how many parts each symbol is split in a spin; each part counts as a symbol. The columns are named after the symbols' ids.
struct ChimeraTrailSplitSymbolsWeightVO : BaseValueObject {
    int Index = 0;
    int CHT_WR_X = 1, CHT_S1_X = 1, CHT_S2_X = 1, CHT_S3_X = 1, CHT_S4_X = 1, CHT_S5_X = 1;
    int CHT_AA_X = 1, CHT_KK_X = 1, CHT_QQ_X = 1, CHT_JJ_X = 1, CHT_TT_X = 1, CHT_NN_X = 1;

    std::optional<int> Column(std::string_view name) const {
        const std::pair<std::string_view, int> columns[] = {{"CHT_WR_X", CHT_WR_X}, {"CHT_S1_X", CHT_S1_X}, {"CHT_S2_X", CHT_S2_X},
                                                            {"CHT_S3_X", CHT_S3_X}, {"CHT_S4_X", CHT_S4_X}, {"CHT_S5_X", CHT_S5_X},
                                                            {"CHT_AA_X", CHT_AA_X}, {"CHT_KK_X", CHT_KK_X}, {"CHT_QQ_X", CHT_QQ_X},
                                                            {"CHT_JJ_X", CHT_JJ_X}, {"CHT_TT_X", CHT_TT_X}, {"CHT_NN_X", CHT_NN_X}};
        for (const auto& [column, number] : columns)
            if (column == name) return number;
        return {};
    }

    FIELDS(ChimeraTrailSplitSymbolsWeightVO, BaseValueObject, Index, CHT_WR_X, CHT_S1_X, CHT_S2_X, CHT_S3_X, CHT_S4_X, CHT_S5_X, CHT_AA_X,
           CHT_KK_X, CHT_QQ_X, CHT_JJ_X, CHT_TT_X, CHT_NN_X)
};

namespace Backend {

// The meters of the three wilds, for one bet: how many free spins each wild wins now, and how many paid spins count toward one more.
struct ChimeraTrailSpinsInfo {
    static constexpr int Wilds = 3;

    // `wild` is the wild's number, from 0 to 2.
    int FreeSpinsCount(int wild) const { return std::array{FreeSpinsCountWild1, FreeSpinsCountWild2, FreeSpinsCountWild3}.at(wild); }
    int& FreeSpinsCount(int wild) { return *std::array{&FreeSpinsCountWild1, &FreeSpinsCountWild2, &FreeSpinsCountWild3}.at(wild); }
    int SpinsCount(int wild) const { return std::array{SpinsCountWild1, SpinsCountWild2, SpinsCountWild3}.at(wild); }
    int& SpinsCount(int wild) { return *std::array{&SpinsCountWild1, &SpinsCountWild2, &SpinsCountWild3}.at(wild); }

    std::int64_t BetMultiplier = 0;
    int FreeSpinsCountWild1 = 0, SpinsCountWild1 = 0, FreeSpinsCountWild2 = 0, SpinsCountWild2 = 0, FreeSpinsCountWild3 = 0,
        SpinsCountWild3 = 0;

    FIELDS(ChimeraTrailSpinsInfo, void, BetMultiplier, FreeSpinsCountWild1, SpinsCountWild1, FreeSpinsCountWild2, SpinsCountWild2,
           FreeSpinsCountWild3, SpinsCountWild3)
};

struct ChimeraTrailSpinsInfoMap {
    List<Ptr<ChimeraTrailSpinsInfo>> SpinInfoList;

    FIELDS(ChimeraTrailSpinsInfoMap, void, SpinInfoList)
};

struct ChimeraTrailSlotDataSTO : BaseSlotDataSTO {
    int HyperBonusMultiplier = 0;
    // Says into how many parts each symbol is split in this spin; each part counts as a symbol. This is the id of a row of
    // ChimeraTrailSplitSymbolsWeightVO, or empty if no symbol is split.
    std::string SplitSymbolVoId;
    // The wheel can win the free spins that a meter has gathered, which empties the meter. `InitialSpinsInfo` has this bet's meters before
    // the wheel turns, and `SpinsInfoMap` the meters of all bets afterwards.
    Ptr<ChimeraTrailSpinsInfo> InitialSpinsInfo;
    Ptr<ChimeraTrailSpinsInfoMap> SpinsInfoMap;
    bool LevelUpFreeSpinWild1 = false, LevelUpFreeSpinWild2 = false, LevelUpFreeSpinWild3 = false;
    std::string WheelWedgeVoId;
    // Which of the three wilds the free game is played with, from 1 to 3. Less than 1 if there is no free game.
    int FreeSpinsLevel = 0;
    // For tests: "S1&2" lets the symbol S1 count twice.
    std::string CheatChimeraTrailVariableSymbol;

    FIELDS(ChimeraTrailSlotDataSTO, BaseSlotDataSTO, HyperBonusMultiplier, SplitSymbolVoId, InitialSpinsInfo, SpinsInfoMap,
           LevelUpFreeSpinWild1, LevelUpFreeSpinWild2, LevelUpFreeSpinWild3, WheelWedgeVoId, FreeSpinsLevel,
           CheatChimeraTrailVariableSymbol)
};

}

}
