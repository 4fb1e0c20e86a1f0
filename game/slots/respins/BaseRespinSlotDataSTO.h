#pragma once
#include "game/casino/config/SlotsEnum.h"
#include "game/slots/blocks/WindowRecords.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane::Backend {

// One respin symbol on the grid, with its value or jackpot.
struct BaseRespinSymbolInfo {
    JackpotTypeEnum JackpotEnum() const;

    int Index = 0;
    int Col = 0, Row = 0;
    std::int64_t Value = 0;
    int SymbolIndex = 0; // the symbol's position on the strip
    std::string JackpotType;
    std::string RespinSymbolId;

    FIELDS(BaseRespinSymbolInfo, void, Index, Col, Row, Value, SymbolIndex, JackpotType, RespinSymbolId)
};

// The result of a respin on one additional grid, for machines that play their respins on several grids. Each of these machines reads it
// from other keys of the reply.
struct GridResult {
    List<int> indices;
    std::string held; // the cells whose symbols are held, each with its reel and row: "0@1,3@2,"
    List<Ptr<BaseRespinSymbolInfo>> symbols;
};

// A spin of a hold-and-respin machine. In a respin, ResultIndices has one entry for each cell, column by column.
// A machine whose replies have other keys overrides the virtual functions.
struct BaseRespinSlotDataSTO : BaseWindowsSlotDataSTO {
    // These two functions return what the reply says about the respin symbol at this place, or null.
    virtual Ptr<BaseRespinSymbolInfo> GetRespinSymbolInfo(int col, int row) const;
    virtual Ptr<BaseRespinSymbolInfo> GetRespinSymbolInfoByIndex(int col, int symbolIndex) const;
    virtual List<Rules::Cell> HeldCells() const { return Rules::CellText::Read(CurrentRespinSymbols); }
    // The value of that jackpot; 0 if the machine doesn't have it.
    virtual std::int64_t JackpotValue(JackpotTypeEnum kind) const;
    std::int64_t ValueOf(const BaseRespinSymbolInfo& info) const {
        return info.JackpotType.empty() ? info.Value : JackpotValue(info.JackpotEnum());
    }

    // Whether a restart leads back into the free game. It also does if only respins of the last free spin are left.
    bool IsResumeFreeGame() const override { return ResumeSpecialGame || BaseWindowsSlotDataSTO::IsResumeFreeGame(); }
    SpinRun Run() const override { return {NumberOfRespins, IsRespin}; }

    bool IsRespin = false;   // whether this spin was a respin, in which each cell of the grid turns by itself
    int NumberOfRespins = 0; // still to play
    int PendingFreeSpins = 0;
    int NumberOfRespinSymbols = 0;
    List<Ptr<BaseRespinSymbolInfo>> RespinSymbolsInfo;
    std::string CurrentRespinSymbols; // the held cells, as "0@1,3@2,"
    std::int64_t BronzeJpValue = 0, SilverJpValue = 0, GoldJpValue = 0;

    FIELDS(BaseRespinSlotDataSTO, BaseWindowsSlotDataSTO, IsRespin, NumberOfRespins, PendingFreeSpins, NumberOfRespinSymbols,
           RespinSymbolsInfo, CurrentRespinSymbols, BronzeJpValue, SilverJpValue, GoldJpValue)
};

}
