#pragma once
#include "engine/core/values/Saturate.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/machines/meters/VeldTrek/VeldTrekSlotDataSTO.h"
#include "game/machines/meters/VeldTrekDice/VeldTrekDiceWedges.h"

namespace Com::Velquor::Corvane::Backend {

// The cashpots of one bet, which are prizes for equal dice. Paid spins raise `MeterLevel`, and all amounts with it. After the highest level
// it begins again.
struct VeldTrekDiceCashpotMeterInfo {
    // Each of the six faces of the dice has a cashpot. `WinningDice` dice with that face win it.
    static constexpr int Cashpots = 6, WinningDice = 3;

    struct Rules {
        int spinsPerLevel = 0;
        float rate = 0;
        int minLevel = 0, maxLevel = 0;
    };
    void CountSpin(const Rules& rules) {
        if (++SpinCount > rules.spinsPerLevel) {
            MeterLevel += rules.rate;
            SpinCount = 0;
        }
        if (MeterLevel > float(rules.maxLevel)) MeterLevel = float(rules.minLevel);
    }
    // The coins that a cashpot pays. Each of the machine's six cashpots has its own `multiplier`, from the machine's settings.
    std::int64_t Prize(std::int64_t bet, std::int64_t multiplier) const {
        return Saturate::ToLong(double(MeterLevel) * double(bet) * double(multiplier));
    }

    std::int64_t BetMultiplier = 0;
    int SpinCount = 0; // how many spins were played since `MeterLevel` last changed
    float MeterLevel = 0;

    FIELDS(VeldTrekDiceCashpotMeterInfo, void, BetMultiplier, SpinCount, MeterLevel)
};

// How many free spins a bet's next free game has.
struct VeldTrekDiceFSMeterInfo {
    std::int64_t BetMultiplier = 0;
    int SpinCount = 0; // how many spins were played since `FreeSpinsCount` last grew
    int FreeSpinsCount = 0;

    FIELDS(VeldTrekDiceFSMeterInfo, void, BetMultiplier, SpinCount, FreeSpinsCount)
};

struct VeldTrekDiceMeterStateMap {
    List<Ptr<VeldTrekDiceCashpotMeterInfo>> CashpotState;
    List<Ptr<VeldTrekDiceFSMeterInfo>> FSState;

    FIELDS(VeldTrekDiceMeterStateMap, void, CashpotState, FSState)
};

struct VeldTrekDiceSlotDataSTO : VeldTrekSlotDataSTO {
    VeldTrekDiceMeterStateMap MeterStateMap;
    VeldTrekDiceWheelSpinResult FeatureSpinResult;
    std::int64_t AccumulatedBonusWinnings = 0;
    std::int64_t FreeGameMultiplier = 0;
    std::int64_t HyperBonusMultiplier = 0;
    bool IsHyperBonus = false;

    FIELDS(VeldTrekDiceSlotDataSTO, VeldTrekSlotDataSTO, MeterStateMap, FeatureSpinResult, AccumulatedBonusWinnings, FreeGameMultiplier,
           HyperBonusMultiplier, IsHyperBonus)
};

struct VeldTrekDiceBGMeterInfoServiceResponse : Pelmont::BaseServiceResponse {
    VeldTrekDiceCashpotMeterInfo CashpotMeterInfo;
    VeldTrekDiceFSMeterInfo FreeSpinsMeterInfo;

    FIELDS(VeldTrekDiceBGMeterInfoServiceResponse, Pelmont::BaseServiceResponse, CashpotMeterInfo, FreeSpinsMeterInfo)
};

}
