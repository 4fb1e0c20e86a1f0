#pragma once
#include "engine/core/text/Format.h"
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane::Backend {

// Money that stays on its reel.
struct BucketValue {
    // Its jackpot's name, else plain digits.
    std::string Text() const { return Jackpot.empty() ? ToText(Value) : Jackpot; }

    std::string SymbolId;
    int Col = 0, Row = 0;
    int ResultIndex = 0; // on the strip
    std::int64_t Value = 0;
    std::string Jackpot;

    FIELDS(BucketValue, void, SymbolId, Col, Row, ResultIndex, Value, Jackpot)
};

// What one reel has gathered.
struct BucketReel {
    List<Ptr<BucketValue>> TransferSymbolsList;
    int NumOfSpins = 0; // for which it stays; with 0 it goes when the reel next turns

    // Only in the free game.
    std::int64_t MysteryReward = 0;
    int ReelIndex = 0, ReelRewardMultiplier = 0;

    FIELDS(BucketReel, void, TransferSymbolsList, NumOfSpins, MysteryReward, ReelIndex, ReelRewardMultiplier)
};

struct BucketBet {
    std::int64_t BetMultiplier = 0;
    List<Ptr<BucketReel>> ReelInfoList;

    FIELDS(BucketBet, void, BetMultiplier, ReelInfoList)
};

// The reply of a machine whose reels fill buckets. Its values are multiplied already.
struct BucketSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    List<Ptr<BucketBet>> Bets() const { return StateMap.IsEmpty() ? List<Ptr<BucketBet>>() : StateMap.Entries().First().value; }

    Dictionary<std::string, List<Ptr<BucketBet>>> StateMap; // has only the bets, under a key that differs by machine
    List<Ptr<BucketReel>> FGReelInfoList;                   // the free game's

    FIELDS(BucketSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, StateMap, FGReelInfoList)
};

}
