#pragma once
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane::Backend {

struct SilkRoadSecretSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    static constexpr int Reels = 5, FewestRows = 3, MostRows = 6;
    static constexpr const char* REEL_SET_PREFIX = "srs_free_set_";
    static constexpr const char* SPECIAL_SPIN_REEL_SET_PREFIX = "srs_free_set_sp_";

    bool IsJackpotTriggered = false;
    // The jackpots that the player's picks reveal, in their order. The last one is won.
    List<std::string> JackpotWinsArray;
    // What the reveal symbol shows in this spin.
    std::string RevealSymbolId;
    // The rows of each reel of a free spin.
    List<int> ReelSetInfo;
    int NumberOfSpecialSpin = 0;
    // Which of its two groups of reel sets a special spin uses, 0 or 1. -1 for any other spin.
    int SpecialSpinReelSetIndex = -1;
    // The coins in the bowl after this spin.
    int NumberOfCoinInsideBowl = 0;

    bool IsSpecialSpin() const { return SpecialSpinReelSetIndex >= 0; }
    int RowsOf(int reel) const { return std::clamp(ReelSetInfo.At(reel, FewestRows), FewestRows, MostRows); }

    // Each reel of a free spin takes its strip from the set of its height.
    std::string ReelSetIdOf(int reel) const {
        int index = RowsOf(reel) - FewestRows;
        if (SpecialSpinReelSetIndex == 1 && !ReelSetInfo.IsEmpty() && index < 2) index += 2;
        return (IsSpecialSpin() ? SPECIAL_SPIN_REEL_SET_PREFIX : REEL_SET_PREFIX) + std::to_string(index);
    }

    FIELDS(SilkRoadSecretSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, IsJackpotTriggered, JackpotWinsArray, RevealSymbolId, ReelSetInfo,
           NumberOfSpecialSpin, SpecialSpinReelSetIndex, NumberOfCoinInsideBowl)
};

}
