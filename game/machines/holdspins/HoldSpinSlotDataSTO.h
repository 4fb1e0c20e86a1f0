#pragma once
#include "game/slots/respins/BaseRespinSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

struct HoldSpinSymbolInfo : BaseRespinSymbolInfo {
    std::string SymbolId; // which kind it is, on a machine whose strips have one symbol for all

    FIELDS(HoldSpinSymbolInfo, BaseRespinSymbolInfo, SymbolId)
};

// A reply of a machine whose respins hold several kinds of symbols, each listed under a key of the machine's own.
struct HoldSpinSlotDataSTO : BaseRespinSlotDataSTO {
    virtual const List<Ptr<HoldSpinSymbolInfo>>& SymbolsInfo() const = 0;
    // The cells of each kind, "0@1,3@2,", in the order of the logic's HeldSymbolIds.
    virtual List<std::string> HeldByKind() const = 0;
    // Whether a symbol says what it is worth; others say what a filler says.
    virtual bool HasValue(const HoldSpinSymbolInfo& info) const { return info.Value > 0; }

    Ptr<HoldSpinSymbolInfo> FindInfo(int col, int row) const;
    Ptr<HoldSpinSymbolInfo> FindInfoOnStrip(int col, int symbolIndex) const;
    Ptr<BaseRespinSymbolInfo> GetRespinSymbolInfo(int col, int row) const override { return FindInfo(col, row); }
    Ptr<BaseRespinSymbolInfo> GetRespinSymbolInfoByIndex(int col, int index) const override { return FindInfoOnStrip(col, index); }
    List<Rules::Cell> HeldCells() const override;
    // How many symbols of all kinds are held. Here: counted in the lists.
    virtual int NumberOfHeld() const { return HeldCells().Count(); }
    std::int64_t JackpotValue(JackpotTypeEnum kind) const override;

    std::int64_t BronzeJPValue = 0, SilverJPValue = 0, GoldJPValue = 0;

    FIELDS(HoldSpinSlotDataSTO, BaseRespinSlotDataSTO, BronzeJPValue, SilverJPValue, GoldJPValue)
};

}
