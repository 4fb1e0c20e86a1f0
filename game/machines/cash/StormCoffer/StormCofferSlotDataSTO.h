#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// Coffers are symbols that pay coins. This is the index of the first reel that can have them.
inline constexpr int CASH_REWARD_INIT_REEL_INDEX = 2;

// The free game has two levels. Each gives `init` free spins, and one more for every `spinsPerIncrement` spins since the player last won
// it, but at most `most`.
struct StormCofferLevel {
    int init = 0, most = 0, spinsPerIncrement = 0;

    bool IsAtMost(int spins) const { return spinsPerIncrement < 1 || init + spins / spinsPerIncrement >= most; }
    int FreeSpins(int spins) const { return IsAtMost(spins) ? most : init + spins / spinsPerIncrement; }
    // How much of the way to one more free spin is done, from 0 to 1.
    float Progress(int spins) const { return IsAtMost(spins) ? 0 : float(spins % spinsPerIncrement) / float(spinsPerIncrement); }
};

struct StormCofferCashRewardInfo {
    int Col = 0, Row = 0;
    std::int64_t CashReward = 0; // the coffer's coins, without the multiplier
    bool IsPayable = false;

    FIELDS(StormCofferCashRewardInfo, void, Col, Row, CashReward, IsPayable)
};

// How many spins the player has made at one bet since he last won each of the free game's two levels.
struct StormCofferStateEntry {
    std::int64_t BetMultiplier = 0;
    int SpinsSinceLastFGLvl1 = 0, SpinsSinceLastFGLvl2 = 0;

    FIELDS(StormCofferStateEntry, void, BetMultiplier, SpinsSinceLastFGLvl1, SpinsSinceLastFGLvl2)
};

struct StormCofferStateMap {
    List<Ptr<StormCofferStateEntry>> STCState;

    FIELDS(StormCofferStateMap, void, STCState)
};

struct StormCofferSlotDataSTO : BaseSlotDataSTO {
    List<Ptr<StormCofferCashRewardInfo>> PayableCashRewards() const {
        return CashRewardInfoList.Where([](const auto& coffer) { return coffer && coffer->IsPayable; });
    }
    int GetTotalPayableCashRewardCount() const { return PayableCashRewards().Count(); }
    int GetPayableCashRewardCountByReelIndex(int reel) const {
        return PayableCashRewards().Count([=](const auto& coffer) { return coffer->Col == reel; });
    }
    std::int64_t Multiplied(std::int64_t coins) const { return Saturate::Multiply(coins, std::int64_t(std::max(1, CashMultiplier))); }
    std::int64_t GetTotalCashRewards() const {
        std::int64_t sum = 0;
        for (const auto& coffer : PayableCashRewards()) sum = Saturate::Add(sum, Multiplied(coffer->CashReward));
        return sum;
    }

    StormCofferStateMap StateMap;
    List<Ptr<StormCofferCashRewardInfo>> CashRewardInfoList; // all coffers in view
    // The scatter that replaces the strips' bonus symbol in this spin. The free game has two levels, each with a scatter of its own. If
    // this is empty, the reels show the scatter of the running free game, and in the base game that of level 1.
    std::string ScatterSymbolId;
    int CashMultiplier = 0;         // multiplies what the coffers pay, if it is at least 2
    bool IsLvl2FGTriggered = false; // whether the won or running free game is that of level 2, in which coffers may pay a multiple
    bool IsCashRewardMatch = false; // whether coffers pay, or would if the last reel had one, too; then the background builds up suspense

    FIELDS(StormCofferSlotDataSTO, BaseSlotDataSTO, StateMap, CashRewardInfoList, ScatterSymbolId, CashMultiplier, IsLvl2FGTriggered,
           IsCashRewardMatch)
};

}
