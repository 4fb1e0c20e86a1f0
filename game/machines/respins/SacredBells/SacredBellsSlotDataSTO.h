#pragma once
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A bell that has landed on the reels, and the feature (`Type`) whose meter it fills.
struct SacredBellsBaseGameRespinSymbolInfo {
    int Col = 0, Row = 0, Index = 0;
    std::string Type;
    std::int64_t Value = 0;

    FIELDS(SacredBellsBaseGameRespinSymbolInfo, void, Col, Row, Index, Type, Value)
};

// The respins can have several features, and each feature has a meter. When `Progress` has counted enough bells, `Percentage` rises.
// Respins with this feature pay that much more.
struct SacredBellsFeature {
    std::string Name;
    int Progress = 0, Percentage = 0;

    FIELDS(SacredBellsFeature, void, Name, Progress, Percentage)
};

struct SacredBellsStateEntry {
    std::int64_t BetMultiplier = 0;
    List<Ptr<SacredBellsFeature>> FeaturesList;

    FIELDS(SacredBellsStateEntry, void, BetMultiplier, FeaturesList)
};

struct SacredBellsStateMap {
    List<Ptr<SacredBellsStateEntry>> SABState;

    FIELDS(SacredBellsStateMap, void, SABState)
};

// The respins are played on one or two grids, each with its own number of respins. `grid` is 0 for the first one and 1 for the second.
struct SacredBellsSlotDataSTO : BaseRespinSlotDataSTO {
    // How many coins a feature of this machine, the booster, has added to the value of a held bell.
    struct Raise {
        Rules::Cell cell;
        std::int64_t added = 0;
    };

    Ptr<SacredBellsBaseGameRespinSymbolInfo> GetBaseGameRespinSymbolInfo(int col, int row) const {
        return BaseGameRespinSymbols.Find([&](const auto& info) { return info && info->Col == col && info->Row == row; });
    }

    SpinRun Run() const override { return {std::max(RespinsLeft(0), RespinsLeft(1)), IsRespin}; }
    int RespinsLeft(int grid) const { return grid == 0 ? NumberOfRespins : NumberOfAdditionalRespins; }
    int BellsHeld(int grid) const { return grid == 0 ? NumberOfRespinSymbols : NumberOfAdditionalRespinSymbols; }
    GridResult SecondGrid() const { return {AdditionalRespinResultIndices, CurrentAdditionalRespinSymbols, AdditionalRespinSymbolsInfo}; }
    // What the booster has added to bells in this respin. Leaves out entries that can't be read.
    List<Raise> Raises(int grid) const {
        List<Raise> raises;
        for (const std::string& entry : Text::Split(grid == 0 ? UpgradedRespinSymbols : UpgradedAdditionalRespinSymbols, ',')) {
            const List<std::string> parts = Text::Split(entry, '@', Text::Empties::Drop);
            const auto col = Parse::Int(parts.At(0)), row = Parse::Int(parts.At(1));
            if (const auto added = Parse::Long(parts.At(2)); col && row && added) raises.Add({{*col, *row}, *added});
        }
        return raises;
    }
    std::int64_t GetAdditionalSymbolValue(int grid, Rules::Cell cell) const {
        for (const Raise& raise : Raises(grid))
            if (raise.cell == cell) return raise.added;
        return 0;
    }

    SacredBellsStateMap StateMap;
    bool HasExtraRespin = false, HasDoubleMachines = false, HasBooster = false;
    List<Ptr<SacredBellsBaseGameRespinSymbolInfo>> BaseGameRespinSymbols;
    bool IsRespinTriggered = false;
    std::int64_t FullGridPrize = 0;
    int RespinWinPercentage = 0;
    // The player can win a booster, which adds coins to a held bell in every respin. These texts say to which bell, and how many coins:
    // "2@1@500," is reel, row and coins. The second text is for the second grid.
    std::string UpgradedRespinSymbols, UpgradedAdditionalRespinSymbols;
    int NumberOfAdditionalRespins = 0, NumberOfAdditionalRespinSymbols = 0;
    std::string CurrentAdditionalRespinSymbols;
    List<int> AdditionalRespinResultIndices;
    List<Ptr<BaseRespinSymbolInfo>> AdditionalRespinSymbolsInfo;

    FIELDS(SacredBellsSlotDataSTO, BaseRespinSlotDataSTO, StateMap, HasExtraRespin, HasDoubleMachines, HasBooster, BaseGameRespinSymbols,
           IsRespinTriggered, FullGridPrize, RespinWinPercentage, UpgradedRespinSymbols, UpgradedAdditionalRespinSymbols,
           NumberOfAdditionalRespins, NumberOfAdditionalRespinSymbols, CurrentAdditionalRespinSymbols, AdditionalRespinResultIndices,
           AdditionalRespinSymbolsInfo)
};

}
