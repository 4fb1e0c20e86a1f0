#pragma once
#include "engine/core/Fields.h"
#include "engine/core/values/Saturate.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// One win of a spin: a line, a set of ways, or scatters. Positions are "reel~row" pairs joined by "&".
struct SlotPayResultInfo {
    List<std::string> WinningSymbolsIds;
    std::string PayEntryVOId;
    std::string LineVOId;
    int MatchCount = 0;
    std::int64_t Multiplier = 0;
    std::int64_t JackpotWinAmount = 0;
    std::int64_t FinalPay = 0;
    std::string ScatterSymbolId;
    std::string ScatterPositions;
    std::string WaysPositions;
    std::string WinningTagSymbolVoId;

    FIELDS(SlotPayResultInfo, void, WinningSymbolsIds, PayEntryVOId, LineVOId, MatchCount, Multiplier, JackpotWinAmount, FinalPay,
           ScatterSymbolId, ScatterPositions, WaysPositions, WinningTagSymbolVoId)
};

// Spins that another spin has won, but that aren't a game mode of their own, such as respins. In the base game they take no bet, and in a
// free game they use up no free spin.
struct SpinRun {
    int left = 0;
    bool hasBegun = false; // whether the current spin belongs to the run

    bool IsWon() const { return left > 0 && !hasBegun; }
    bool IsOver() const { return left < 1 && hasBegun; }
};

// What the backend has decided for one spin. Each machine's record derives from this.
struct BaseSlotDataSTO {
    virtual ~BaseSlotDataSTO() = default;
    // Everything that the spin has won, except a mystery jackpot. That is always paid in coins, even if the spin is played for chips.
    virtual std::int64_t AllWinnings() const { return Saturate::Add(Saturate::Add(TotalAdditionalPay, MatchesWins), ProgressivesWins); }
    std::int64_t WinningsWithMystery() const { return Saturate::Add(AllWinnings(), MysteryProgressivesWins); }
    // By how much a bought feature multiplies every win.
    virtual std::int64_t WinsTimes() const { return 1; }
    virtual bool IsResumeFreeGame() const { return NumberOfFreeSpins > 0; }
    virtual SpinRun Run() const { return {}; }

    std::string SlotConfigId;
    std::int64_t CurrentSpin = 0;                      // how many spins of the free or bonus game have been played
    int NumberOfFreeSpins = 0, NumberOfBonusSpins = 0; // how many the spin has won; during the free or bonus game, how many are left
    int NumberOfExtraFreeSpins = 0, NumberOfExtraBonusSpins = 0;
    bool ResumeBaseGame = false, ResumeSpecialGame = false, ResumeHyperBonus = false;
    std::int64_t MatchesWins = 0, ProgressivesWins = 0, MysteryProgressivesWins = 0;
    std::int64_t AccumulatedWinnings = 0; // the sum on the win meter, which adds up during a free game
    std::int64_t TotalAdditionalPay = 0;
    std::int64_t BetMultiplier = 0;
    std::int64_t DeductedBet = 0;
    List<int> ResultIndices; // for each reel, the strip position of its top row
    std::string ReelsSetId;
    List<Ptr<SlotPayResultInfo>> SlotPayResultInfos;
    std::string SlotFace; // the ids of the symbols, as "A~B~C&D~E~F"
    std::string ProgressiveVoId;
    int AdditionalBetIndex = 0;
    std::string MysteryProgressiveVoId;
    JsonValue MysteryProgressiveConfigTO;
    bool IsFromCIVT = false;
    std::string LobbyType;

    FIELDS(BaseSlotDataSTO, void, SlotConfigId, CurrentSpin, NumberOfFreeSpins, NumberOfBonusSpins, NumberOfExtraFreeSpins,
           NumberOfExtraBonusSpins, ResumeBaseGame, ResumeSpecialGame, ResumeHyperBonus, MatchesWins, ProgressivesWins,
           MysteryProgressivesWins, AccumulatedWinnings, TotalAdditionalPay, BetMultiplier, DeductedBet, ResultIndices, ReelsSetId,
           SlotPayResultInfos, SlotFace, ProgressiveVoId, AdditionalBetIndex, MysteryProgressiveVoId, MysteryProgressiveConfigTO,
           IsFromCIVT, LobbyType)
};

}
