#pragma once
#include "game/machines/cash/coinTrail/CoinTrailRecords.h"

namespace Com::Velquor::Corvane::Backend {

struct OlympusBoltSlotDataSTO : CoinTrailSlotDataSTO {
    static constexpr int MostReels = 6, LowRows = 3, TallRows = 4;
    // How many reels at the left always have `LowRows` rows. The others may all have `TallRows` instead.
    static constexpr int LowReels = 2;

    // For each reel, the number of the reel set that its strip is from.
    List<int> ReelSetInfo;
    // The number of rows of each reel. `ReelSizeConfigId` has the same numbers as its digits.
    List<int> ReelSizeInfo;
    int ReelSizeConfigId = 0;
    bool IsCoinFeature = false;

    // The number of rows of each reel, from `ReelSizeInfo`. If that doesn't agree with `ReelSizeConfigId`, or isn't possible on this
    // machine, the reply is faulty, and there are five reels of three rows.
    const List<int>& Rows() const {
        static const List<int>& usual = *new List<int>(List<int>::Filled(MostReels - 1, LowRows));
        return IsGrid(ReelSizeInfo) && CodeOf(ReelSizeInfo) == ReelSizeConfigId ? ReelSizeInfo : usual;
    }
    static bool IsGrid(const List<int>& rows) {
        if (rows.Count() != MostReels && rows.Count() != MostReels - 1) return false;
        const int tallest = rows.Last();
        for (int reel = 0; reel < rows.Count(); ++reel)
            if (rows[reel] != (reel < LowReels ? LowRows : tallest)) return false;
        return tallest == LowRows || tallest == TallRows;
    }
    static int CodeOf(const List<int>& rows) {
        int code = 0;
        for (const int row : rows) code = code * 10 + row;
        return code;
    }

    std::string ReelSetIdOf(int reel) const {
        static constexpr int Usual[MostReels] = {1, 0, 2, 0, 1, 2};
        return "ob_base_set_" + std::to_string(ReelSetInfo.At(reel, Usual[reel]));
    }

    // The symbol of a coin with that `prize`. A plain amount has the same symbol as the gold jackpot.
    static std::string GetCoinSymbolId(std::string_view prize) {
        return prize == "Bronze" ? "OB_T1" : prize == "Silver" ? "OB_T2" : prize == "Platinum" ? "OB_T4" : "OB_T3";
    }
    Rules::CellText::Form LocationForm() const override { return {'@', ','}; }
    std::string SymbolIdOf(const TrailCoin& coin) const override { return GetCoinSymbolId(NameOf(coin.JackpotEnum())); }

    FIELDS(OlympusBoltSlotDataSTO, CoinTrailSlotDataSTO, ReelSetInfo, ReelSizeInfo, ReelSizeConfigId, IsCoinFeature)
};

}
