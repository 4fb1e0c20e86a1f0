#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/machines/holdspins/HoldSpinSlotDataSTO.h"

#include <array>
#include <cmath>

namespace Com::Velquor::Corvane {

// Orbs on the reels can win a turn of the wheel. This is one of its wedges. If `IsMultiplier`, the orbs' coins are paid `Value` times.
// Otherwise the wedge wins cash spins, the machine's respins. `Value` is then the number of the meter, from 1 to 3, that says how many.
struct PalmIsleWheelInfoVO : BaseValueObject {
    int Index = 0;
    bool IsMultiplier = false;
    int Value = 0;

    FIELDS(PalmIsleWheelInfoVO, BaseValueObject, Index, IsMultiplier, Value)
};

}

namespace Com::Velquor::Corvane::Backend {

// The three meters of one bet. Each says how many cash spins (respins that hold orbs) the wheel would give now. Its progress rises from 0
// to 1, and then adds a cash spin.
struct PalmIsleCashSpinsStateEntry {
    static constexpr int INIT_NUM_OF_CASH_SPINS = 5, MAX_NUM_OF_SPINS = 20;

    struct Meter {
        int level;       // how many times a full grid pays its coins in the cash spins that this meter gives: 2, 3 or 5
        int spinsToFill; // how many spins of the base game it takes until the meter gives one more cash spin
        int PalmIsleCashSpinsStateEntry::*count;
        float PalmIsleCashSpinsStateEntry::*progress;
    };
    static const std::array<Meter, 3>& Meters();

    // Counts a spin of the base game in each meter. When a meter has counted enough of them, it gains a cash spin. Client and backend both
    // use this function.
    void CountSpin();
    void Reset(const Meter& meter) {
        this->*meter.count = INIT_NUM_OF_CASH_SPINS;
        this->*meter.progress = 0;
    }

    std::int64_t BetMultiplier = 0;
    int X2NumOfSpins = INIT_NUM_OF_CASH_SPINS;
    float X2Progress = 0;
    int X3NumOfSpins = INIT_NUM_OF_CASH_SPINS;
    float X3Progress = 0;
    int X5NumOfSpins = INIT_NUM_OF_CASH_SPINS;
    float X5Progress = 0;

    FIELDS(PalmIsleCashSpinsStateEntry, void, BetMultiplier, X2NumOfSpins, X2Progress, X3NumOfSpins, X3Progress, X5NumOfSpins, X5Progress)
};

inline const std::array<PalmIsleCashSpinsStateEntry::Meter, 3>& PalmIsleCashSpinsStateEntry::Meters() {
    using Entry = PalmIsleCashSpinsStateEntry;
    static constexpr std::array<Meter, 3> meters{{{2, 30, &Entry::X2NumOfSpins, &Entry::X2Progress},
                                                  {3, 35, &Entry::X3NumOfSpins, &Entry::X3Progress},
                                                  {5, 60, &Entry::X5NumOfSpins, &Entry::X5Progress}}};
    return meters;
}

inline void PalmIsleCashSpinsStateEntry::CountSpin() {
    for (const auto& [level, spinsToFill, count, progress] : Meters()) {
        if (this->*count >= MAX_NUM_OF_SPINS) continue;
        // Counts in whole spins, as rounding errors in a sum of fractions could fill the meter a spin too late.
        const long spins = std::lround(this->*progress * float(spinsToFill)) + 1;
        this->*count += spins >= spinsToFill;
        this->*progress = spins < spinsToFill ? float(spins) / float(spinsToFill) : 0;
    }
}

struct PalmIsleCashSpinsStateMap {
    List<Ptr<PalmIsleCashSpinsStateEntry>> PAIState;

    FIELDS(PalmIsleCashSpinsStateMap, void, PAIState)
};

struct PalmIsleSlotDataSTO : HoldSpinSlotDataSTO {
    const List<Ptr<HoldSpinSymbolInfo>>& SymbolsInfo() const override { return CashOrbInfo; }
    List<std::string> HeldByKind() const override { return {CurrentCORSymbols}; }
    bool HasValue(const HoldSpinSymbolInfo&) const override { return true; }

    // By how much a bought feature multiplies all wins. This is 1 for bought cash spins (respins), as they multiply only what a full grid
    // wins.
    std::int64_t WinsTimes() const override { return IsHyperBonus ? 1 : HyperBonusMultiplier; }

    bool ShouldStartWheel() const { return !WheelWedgeVoId.empty(); }
    // Whether the wheel multiplies the coins of the orbs that have won it.
    bool IsCashMultiplied() const { return ShouldStartWheel() && CashMultiplier >= 1; }

    int HyperBonusMultiplier = 0;
    std::string CurrentCORSymbols; // the cells of the cash orbs, each as reel@row: "0@1,3@2,"
    List<Ptr<HoldSpinSymbolInfo>> CashOrbInfo;
    int CashSpinsLevel = 0; // by how much the cash spins multiply the coins of a full grid: 2, 3 or 5
    int CashMultiplier = 0;
    Ptr<PalmIsleCashSpinsStateMap> StateMap;
    // The meters as the wheel shows them. In `StateMap`, the meter from which the wheel wins cash spins is already back at its start.
    Ptr<PalmIsleCashSpinsStateEntry> StateForWheel;
    std::string WheelWedgeVoId;
    int TotalNumberOfRespins = 0;
    bool IsHyperBonus = false;

    FIELDS(PalmIsleSlotDataSTO, HoldSpinSlotDataSTO, HyperBonusMultiplier, CurrentCORSymbols, CashOrbInfo, CashSpinsLevel, CashMultiplier,
           StateMap, StateForWheel, WheelWedgeVoId, TotalNumberOfRespins, IsHyperBonus)
};

}
