#pragma once
#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane {

// A bar is a row of wilds that walk down the reels together. There are several kinds of bars, each on certain reels. Every machine derives
// a class for its own table of them.
struct WalkingBarVO : BaseValueObject {
    virtual bool IsWalkingWildReel(int reel) const = 0;

    FIELDS(WalkingBarVO, BaseValueObject)
};

struct WalkingWildVO : WalkingBarVO {
    static constexpr int FirstReel = 1, LastReel = 4;

    bool IsWalkingWildReel(int reel) const override {
        return (reel == 1 && Reel1) || (reel == 2 && Reel2) || (reel == 3 && Reel3) || (reel == 4 && Reel4);
    }

    bool Reel1 = false, Reel2 = false, Reel3 = false, Reel4 = false;

    FIELDS(WalkingWildVO, WalkingBarVO, Reel1, Reel2, Reel3, Reel4)
};

// Where the bars, which are rows of walking wilds, stand now at one bet and one level of the side bet. For each bar,
// `WalkingWildVosIdsList` has its id in the machine's table of bars, and `WalkingWildsIndexList` the row of the reels that it has reached.
struct WalkingWildStateEntry {
    // The cells that the bars cover. `Row` is the machine's own subclass of `WalkingBarVO`.
    template <class Row> List<Rules::Cell> Cells() const {
        List<Rules::Cell> cells;
        for (int i = 0; i < std::min(WalkingWildVosIdsList.Count(), WalkingWildsIndexList.Count()); ++i) {
            const Ptr<Row> kind = GameEngine::GetVO<Row>(WalkingWildVosIdsList[i]);
            for (int reel = Row::FirstReel; kind && reel <= Row::LastReel; ++reel)
                if (kind->IsWalkingWildReel(reel)) cells.Add({reel, WalkingWildsIndexList[i]});
        }
        return cells;
    }

    std::int64_t BetMultiplier = 0;
    int AdditionalBetIndex = 0;
    List<std::string> WalkingWildVosIdsList;
    List<int> WalkingWildsIndexList;

    FIELDS(WalkingWildStateEntry, void, BetMultiplier, AdditionalBetIndex, WalkingWildVosIdsList, WalkingWildsIndexList)
};

struct WalkingWildStates {
    List<Ptr<WalkingWildStateEntry>> WalkingWildState;

    FIELDS(WalkingWildStates, void, WalkingWildState)
};

}
