#pragma once
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// A bell of a paid spin, and the feature whose meter it fills.
struct SacredBellsBaseGameRespinSymbolInfo {
    int Col = 0, Row = 0, Index = 0;
    std::string Type;
    std::int64_t Value = 0;

    FIELDS(SacredBellsBaseGameRespinSymbolInfo, void, Col, Row, Index, Type, Value)
};

// A feature's meter: the percentage reached, and the number of bells on the way to the next one.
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

// A spin of a machine with one or two respin grids, each with its own number of respins. The `grid` in functions is 0 or 1.
struct SacredBellsSlotDataSTO : BaseRespinSlotDataSTO {
    // A held bell whose value the booster has raised.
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
    // The bells that the booster has raised. Entries that can't be read are left out.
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
    std::string UpgradedRespinSymbols, UpgradedAdditionalRespinSymbols; // "2@1@500,": the cell of each raised bell, and what was added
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
