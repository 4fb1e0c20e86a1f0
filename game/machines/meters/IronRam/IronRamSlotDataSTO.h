#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The scatters are rams of silver and of gold, and each kind wins a free game of its own. For one bet: how many free spins each would win
// now, and how many paid spins have been counted toward one more.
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
    std::string WildSymbol; // the symbol that all wilds of this spin show and count as
    IronRamBonusSpinsInfoMap SpinsInfoMap;

    FIELDS(IronRamSlotDataSTO, BaseSlotDataSTO, UseGoldSymbol, WonSilver, WonGold, WildSymbol, SpinsInfoMap)
};

}
