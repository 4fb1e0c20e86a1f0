#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// How many free spins the rams of either metal would win at one bet, and the paid spins made toward the next one.
struct IronRamSpinsInfo {
    std::int64_t BetMultiplier = 0;
    int SilverSpinsCount = 0, SilverPaidSpins = 0;
    int GoldSpinsCount = 0, GoldPaidSpins = 0;

    FIELDS(IronRamSpinsInfo, void, BetMultiplier, SilverSpinsCount, SilverPaidSpins, GoldSpinsCount, GoldPaidSpins)
};

struct IronRamBonusSpinsInfoMap {
    List<Ptr<IronRamSpinsInfo>> SpinInfoList;

    FIELDS(IronRamBonusSpinsInfoMap, void, SpinInfoList)
};

struct IronRamSlotDataSTO : BaseSlotDataSTO {
    bool UseGoldSymbol = false;
    bool WonSilver = false, WonGold = false;
    std::string WildSymbol; // what this spin's wilds are
    IronRamBonusSpinsInfoMap SpinsInfoMap;

    FIELDS(IronRamSlotDataSTO, BaseSlotDataSTO, UseGoldSymbol, WonSilver, WonGold, WildSymbol, SpinsInfoMap)
};

}
