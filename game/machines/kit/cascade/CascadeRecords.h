#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// One reel after a cascade step: for each row from the top, the strip position of its symbol.
struct CascadeSpinResults {
    List<int> WildFeatureReelSpinResults;

    FIELDS(CascadeSpinResults, void, WildFeatureReelSpinResults)
};

// One step of a cascade ("wild feature" is an old name): the grid after the fall, and its wins. On some machines, symbols also give free
// spins or coins as they are removed; these are listed in the order of their removal.
struct WildFeatureInfo {
    List<CascadeSpinResults> WildFeatureSpinResults;
    List<Ptr<SlotPayResultInfo>> WildFeaturePayResults;
    List<int> AwardedFreeSpins;
    List<std::int64_t> AdditionalRewards;

    FIELDS(WildFeatureInfo, void, WildFeatureSpinResults, WildFeaturePayResults, AwardedFreeSpins, AdditionalRewards)
};

// A spin that may cascade: winning symbols burst, and others fall into their places and can win again. `WildFeatureInfos` and
// `BlowUpLocations` have an entry for each such step. If one is missing, the step pays nothing.
struct CascadeSlotDataSTO : BaseSlotDataSTO {
    bool IsWildFeature() const { return !BlowUpLocations.IsEmpty(); }
    bool HasFreeSpins(int step) const { return WildFeatureInfos.HasIndex(step) && !WildFeatureInfos[step].AwardedFreeSpins.IsEmpty(); }
    // The pay of the grid that the reels stopped on.
    std::int64_t GetOriginalPay() const { return PayOf(SlotPayResultInfos); }
    std::int64_t GetResultPayByIndex(int step) const { return PayOf(WildFeatureInfos.At(step).WildFeaturePayResults); }

    std::int64_t GetAdditionalPayByIndex(int step) const {
        const WildFeatureInfo info = WildFeatureInfos.At(step);
        std::int64_t sum = 0;
        for (const std::int64_t coins : info.AdditionalRewards) sum = Saturate::Add(sum, coins);
        return sum;
    }

    static std::int64_t PayOf(const List<Ptr<SlotPayResultInfo>>& wins) {
        std::int64_t sum = 0;
        for (const Ptr<SlotPayResultInfo>& win : wins) sum = Saturate::Add(sum, win ? win->FinalPay : 0);
        return sum;
    }

    List<WildFeatureInfo> WildFeatureInfos;
    List<std::string> BlowUpLocations; // for each step, the removed cells as "reel@row,…"

    FIELDS(CascadeSlotDataSTO, BaseSlotDataSTO, WildFeatureInfos, BlowUpLocations)
};

}
