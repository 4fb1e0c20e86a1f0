#pragma once
#include "game/machines/kit/BoughtTimes.h"

namespace Com::Velquor::Corvane::Backend {

struct SilkRoadSecretSlotDataSTO : WithBoughtTimes<BaseSlotDataSTO> {
    static constexpr int Reels = 5, FewestRows = 3, MostRows = 6;
    static constexpr const char* REEL_SET_PREFIX = "srs_free_set_";
    static constexpr const char* SPECIAL_SPIN_REEL_SET_PREFIX = "srs_free_set_sp_";

    bool IsJackpotTriggered = false;
    // The jackpots whose medals the player finds as he turns over tiles, in this order. Three equal medals win, so the last entry is the
    // won jackpot.
    List<std::string> JackpotWinsArray;
    // The symbol that the reels show wherever their strips have the placeholder `SilkRoadSecretRevealSymbolId`.
    std::string RevealSymbolId;
    // In a free spin, how many rows each reel has.
    List<int> ReelSetInfo;
    int NumberOfSpecialSpin = 0;
    // Some free spins are special: they have better reels, and so win more. 1 means the best reels, 0 the second best, and -1 those of an
    // ordinary spin.
    int SpecialSpinReelSetIndex = -1;
    // How many coins lie in the bowl beside the reels after this spin. Each wild in the base game adds one, until the player wins the
    // jackpot pick.
    int NumberOfCoinInsideBowl = 0;

    bool IsSpecialSpin() const { return SpecialSpinReelSetIndex >= 0; }
    int RowsOf(int reel) const { return std::clamp(ReelSetInfo.At(reel, FewestRows), FewestRows, MostRows); }

    // The reel set from which this reel takes its strip in a free spin. It depends on the reel's number of rows.
    std::string ReelSetIdOf(int reel) const {
        int index = RowsOf(reel) - FewestRows;
        if (SpecialSpinReelSetIndex == 1 && !ReelSetInfo.IsEmpty() && index < 2) index += 2;
        return (IsSpecialSpin() ? SPECIAL_SPIN_REEL_SET_PREFIX : REEL_SET_PREFIX) + std::to_string(index);
    }

    FIELDS(SilkRoadSecretSlotDataSTO, WithBoughtTimes<BaseSlotDataSTO>, IsJackpotTriggered, JackpotWinsArray, RevealSymbolId, ReelSetInfo,
           NumberOfSpecialSpin, SpecialSpinReelSetIndex, NumberOfCoinInsideBowl)
};

}
