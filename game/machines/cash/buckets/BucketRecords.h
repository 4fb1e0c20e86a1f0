#pragma once
#include "engine/core/text/Format.h"
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane::Backend {

// A money symbol that stays on its reel for some spins, with its value or jackpot.
struct BucketValue {
    // The jackpot's name, or without a jackpot the value in plain digits.
    std::string Text() const { return Jackpot.empty() ? ToText(Value) : Jackpot; }

    std::string SymbolId;
    int Col = 0, Row = 0;
    int ResultIndex = 0; // the symbol's position on the reel strip
    std::int64_t Value = 0;
    std::string Jackpot;

    FIELDS(BucketValue, void, SymbolId, Col, Row, ResultIndex, Value, Jackpot)
};

// The money symbols that stay on one reel, and for how long.
struct BucketReel {
    List<Ptr<BucketValue>> TransferSymbolsList;
    int NumOfSpins = 0; // for how many more spins the money stays; with 0 it disappears when the next spin starts

    // Only in the free game: what a reel wins for being full. On some machines this is a further prize, `MysteryReward`. On others the reel
    // pays its values `ReelRewardMultiplier` more times.
    std::int64_t MysteryReward = 0;
    int ReelIndex = 0, ReelRewardMultiplier = 0;

    FIELDS(BucketReel, void, TransferSymbolsList, NumOfSpins, MysteryReward, ReelIndex, ReelRewardMultiplier)
};

struct BucketBet {
    std::int64_t BetMultiplier = 0;
    List<Ptr<BucketReel>> ReelInfoList;

    FIELDS(BucketBet, void, BetMultiplier, ReelInfoList)
};

// The reply of a machine on which money symbols stay on their reel for some spins, and are paid when the reel is full. The values already
// include the multiplier of a bought free game.
struct BucketSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    List<Ptr<BucketBet>> Bets() const { return StateMap.IsEmpty() ? List<Ptr<BucketBet>>() : StateMap.Entries().First().value; }

    Dictionary<std::string, List<Ptr<BucketBet>>> StateMap; // what the reels hold at each bet; use `Bets`, as the key differs by machine
    List<Ptr<BucketReel>> FGReelInfoList;                   // the money on each reel in the free game

    FIELDS(BucketSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, StateMap, FGReelInfoList)
};

}
