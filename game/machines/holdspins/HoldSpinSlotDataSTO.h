#pragma once
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct HoldSpinSymbolInfo : BaseRespinSymbolInfo {
    std::string SymbolId; // the symbol that this cell shows, if the strips have the same placeholder for all kinds of held symbols

    FIELDS(HoldSpinSymbolInfo, BaseRespinSymbolInfo, SymbolId)
};

// The reply of a machine whose respins hold several different symbols. Each machine has its own fields for them.
struct HoldSpinSlotDataSTO : BaseRespinSlotDataSTO {
    virtual const List<Ptr<HoldSpinSymbolInfo>>& SymbolsInfo() const = 0;
    // For each kind of symbol that respins hold, in the order of the logic's `HeldSymbolIds`: the cells in which it is held, "0@1,3@2,".
    virtual List<std::string> HeldByKind() const = 0;
    // Whether `info` says what its symbol is worth. If it doesn't, the symbol shows a random value.
    virtual bool HasValue(const HoldSpinSymbolInfo& info) const { return info.Value > 0; }

    Ptr<HoldSpinSymbolInfo> FindInfo(int col, int row) const;
    Ptr<HoldSpinSymbolInfo> FindInfoOnStrip(int col, int symbolIndex) const;
    Ptr<BaseRespinSymbolInfo> GetRespinSymbolInfo(int col, int row) const override { return FindInfo(col, row); }
    Ptr<BaseRespinSymbolInfo> GetRespinSymbolInfoByIndex(int col, int index) const override { return FindInfoOnStrip(col, index); }
    List<Rules::Cell> HeldCells() const override;
    virtual int NumberOfHeld() const { return HeldCells().Count(); }
    std::int64_t JackpotValue(JackpotTypeEnum kind) const override;

    std::int64_t BronzeJPValue = 0, SilverJPValue = 0, GoldJPValue = 0;

    FIELDS(HoldSpinSlotDataSTO, BaseRespinSlotDataSTO, BronzeJPValue, SilverJPValue, GoldJPValue)
};

}
