#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/machines/holdspins/HoldSpinSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// What an orb may be worth. The first two weights are those of red and purple orbs that only pass by; the backend draws the orbs of the
// map's respins by the others, one for each kind of step.
struct NileSpellProgPrizeWeightVO : BaseValueObject {
    std::int64_t Value = 0; // times the bet
    std::string Jackpot;
    int ProgNonWin = 0, Prog2NonWin = 0;
    int ProgNonWinBonus0 = 0, ProgNonWinBonus1 = 0, ProgNonWinBonus2 = 0, ProgNonWinBonus3 = 0, ProgNonWinBonus4 = 0;

    FIELDS(NileSpellProgPrizeWeightVO, BaseValueObject, Value, Jackpot, ProgNonWin, Prog2NonWin, ProgNonWinBonus0, ProgNonWinBonus1,
           ProgNonWinBonus2, ProgNonWinBonus3, ProgNonWinBonus4)
};

// By what a free spin of the map may multiply. Only the backend draws it.
struct NileSpellMapFGBonusWeightsVO : BaseValueObject {
    int Multiplier = 0;

    FIELDS(NileSpellMapFGBonusWeightsVO, BaseValueObject, Multiplier)
};

}

namespace Com::Velquor::Corvane::Backend {

// How far one bet has come on the map.
struct NileSpellPlayerStateEntry {
    std::int64_t BetMultiplier = 0;
    int AccumulatedPurpleOrbs = 0, AccumulatedPurpleOrbsInCurrentStep = 0, RequiredPurpleOrbsInCurrentStep = 50;
    int MapSteps = 0;               // 0 to 19: after the last one the map starts again
    bool NewMapStepReached = false; // with this spin

    FIELDS(NileSpellPlayerStateEntry, void, BetMultiplier, AccumulatedPurpleOrbs, AccumulatedPurpleOrbsInCurrentStep,
           RequiredPurpleOrbsInCurrentStep, MapSteps, NewMapStepReached)
};

struct NileSpellPlayerStateMap {
    List<Ptr<NileSpellPlayerStateEntry>> NISState;

    FIELDS(NileSpellPlayerStateMap, void, NISState)
};

struct NileSpellSlotDataSTO : HoldSpinSlotDataSTO {
    const List<Ptr<HoldSpinSymbolInfo>>& SymbolsInfo() const override { return ProgSymbolsInfo; }
    List<std::string> HeldByKind() const override { return {StuckRedOrbs, StuckPurpleOrbs}; }
    int NumberOfHeld() const override { return NumberOfOrbs; }
    // Free spins and respins at once are the player's choice, which a step on the map has brought.
    bool OffersChoice() const { return NumberOfFreeSpins > 0 && NumberOfRespins > 0; }
    SpinRun Run() const override { return {OffersChoice() ? 0 : NumberOfRespins, IsRespin}; }

    NileSpellPlayerStateMap StateMap;
    // What the strips' inner symbols show: the main one on reels with a 1 in "1&0&0&1&0", the other one elsewhere, and a wild on the
    // upgraded reels, "1&3&".
    std::string InnerMainSymbolId, InnerAltSymbolId, ReelConfig, UpgradedReels;
    List<Ptr<HoldSpinSymbolInfo>> ProgSymbolsInfo;
    bool IsProgUpgraded = false;               // red orbs are purple ones
    std::string PurpleOrbsInRegularSpin;       // "0@1,3@2,": those that go to the meter before the wins are shown
    std::string StuckRedOrbs, StuckPurpleOrbs; // in the same form
    int NumberOfOrbs = 0;
    bool IsMapRespin = false; // of a feature that the map has brought
    bool IsEndOfRespin = false;
    std::int64_t RewardMultiplier = 0; // of wins with a wild on the middle reel

    FIELDS(NileSpellSlotDataSTO, HoldSpinSlotDataSTO, StateMap, InnerMainSymbolId, InnerAltSymbolId, ReelConfig, UpgradedReels,
           ProgSymbolsInfo, IsProgUpgraded, PurpleOrbsInRegularSpin, StuckRedOrbs, StuckPurpleOrbs, NumberOfOrbs, IsMapRespin,
           IsEndOfRespin, RewardMultiplier)
};

}
