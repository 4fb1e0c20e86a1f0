#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/machines/holdspins/HoldSpinSlotDataSTO.h"

namespace Com::Velquor::Corvane {

// A value that an orb may have, with weights for the random draw. `ProgNonWin` and `Prog2NonWin` are for red and purple orbs that only roll
// past. The others are for the respins that the player wins on the map, one for each of its five kinds of steps.
struct NileSpellProgPrizeWeightVO : BaseValueObject {
    std::int64_t Value = 0; // as a multiple of the bet
    std::string Jackpot;
    int ProgNonWin = 0, Prog2NonWin = 0;
    int ProgNonWinBonus0 = 0, ProgNonWinBonus1 = 0, ProgNonWinBonus2 = 0, ProgNonWinBonus3 = 0, ProgNonWinBonus4 = 0;

    FIELDS(NileSpellProgPrizeWeightVO, BaseValueObject, Value, Jackpot, ProgNonWin, Prog2NonWin, ProgNonWinBonus0, ProgNonWinBonus1,
           ProgNonWinBonus2, ProgNonWinBonus3, ProgNonWinBonus4)
};

// One of the multipliers that a free spin may get. Only the backend uses this table.
struct NileSpellMapFGBonusWeightsVO : BaseValueObject {
    int Multiplier = 0;

    FIELDS(NileSpellMapFGBonusWeightsVO, BaseValueObject, Multiplier)
};

}

namespace Com::Velquor::Corvane::Backend {

// Purple orbs fill a meter, and each full meter is a step on the machine's map. This is how far the player has come at one bet.
struct NileSpellPlayerStateEntry {
    std::int64_t BetMultiplier = 0;
    int AccumulatedPurpleOrbs = 0, AccumulatedPurpleOrbsInCurrentStep = 0, RequiredPurpleOrbsInCurrentStep = 50;
    int MapSteps = 0;               // how many steps the player has made on the map, 0 to 19; after the last one it starts again
    bool NewMapStepReached = false; // whether this spin has reached a new step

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
    // Whether the player must now choose between free spins and respins. He gets this choice when he reaches a new step on the machine's
    // map. The reply then has both.
    bool OffersChoice() const { return NumberOfFreeSpins > 0 && NumberOfRespins > 0; }
    SpinRun Run() const override { return {OffersChoice() ? 0 : NumberOfRespins, IsRespin}; }

    NileSpellPlayerStateMap StateMap;
    // On the strips, one symbol is a placeholder, which each spin replaces. It becomes `InnerMainSymbolId` on reels with a 1 in
    // `ReelConfig` ("1&0&0&1&0"), a wild on the `UpgradedReels` ("1&3&"), and `InnerAltSymbolId` on the others.
    std::string InnerMainSymbolId, InnerAltSymbolId, ReelConfig, UpgradedReels;
    List<Ptr<HoldSpinSymbolInfo>> ProgSymbolsInfo;
    bool IsProgUpgraded = false;               // whether purple orbs, which also fill the map's meter, replace the red ones
    std::string PurpleOrbsInRegularSpin;       // the cells of orbs that fly to the meter before the wins are shown
    std::string StuckRedOrbs, StuckPurpleOrbs; // the cells of held orbs, "0@1,3@2,"
    int NumberOfOrbs = 0;
    bool IsMapRespin = false; // whether the player has won this free game or respin by a step on the map
    bool IsEndOfRespin = false;
    std::int64_t RewardMultiplier = 0; // multiplies wins that have a wild on the middle reel

    FIELDS(NileSpellSlotDataSTO, HoldSpinSlotDataSTO, StateMap, InnerMainSymbolId, InnerAltSymbolId, ReelConfig, UpgradedReels,
           ProgSymbolsInfo, IsProgUpgraded, PurpleOrbsInRegularSpin, StuckRedOrbs, StuckPurpleOrbs, NumberOfOrbs, IsMapRespin,
           IsEndOfRespin, RewardMultiplier)
};

}
