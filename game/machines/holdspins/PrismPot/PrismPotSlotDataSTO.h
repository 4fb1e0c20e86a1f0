#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/machines/holdspins/HoldSpinSlotDataSTO.h"
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane {

// In the respins, the light of a pot symbol makes prism symbols more valuable. This row says from which value to which, and with what
// weight. Only the backend uses this table.
struct PrismPotRespinWeightVO : BaseValueObject {
    int CurrentNumber = 0, FinalNumber = 0; // the prism's value before and after, as multiples of the bet
    int Weight = 0;

    FIELDS(PrismPotRespinWeightVO, BaseValueObject, CurrentNumber, FinalNumber, Weight)
};

}

namespace Com::Velquor::Corvane::Backend {

// In the fields' names, "Prog" stands for coins, "Prog2" for prisms and "Prog3" for pots.
struct PrismPotSlotDataSTO : WithBoughtTimes<HoldSpinSlotDataSTO> {
    const List<Ptr<HoldSpinSymbolInfo>>& SymbolsInfo() const override { return ProgSymbolsInfo; }
    List<std::string> HeldByKind() const override { return {StuckProgSymbols, StuckProg2Symbols, StuckProg3Symbols}; }
    bool HasValue(const HoldSpinSymbolInfo& info) const override { return info.Value > 0 || info.JackpotEnum() != JackpotTypeEnum::None; }
    int NumberOfHeld() const override { return NumberOfProgs; }

    std::string RevealSymbolId;
    int NumberOfProgs = 0;
    std::string StuckProgSymbols, StuckProg2Symbols, StuckProg3Symbols; // the cells of held symbols, each as reel@row: "0@1,3@2,"
    List<Ptr<HoldSpinSymbolInfo>> ProgSymbolsInfo;
    List<Ptr<HoldSpinSymbolInfo>> UnraisedPrisms; // the prisms as they land, before the light of the pots raises their values

    FIELDS(PrismPotSlotDataSTO, WithBoughtTimes<HoldSpinSlotDataSTO>, RevealSymbolId, NumberOfProgs, StuckProgSymbols, StuckProg2Symbols,
           StuckProg3Symbols, ProgSymbolsInfo, UnraisedPrisms)
};

}
