#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// What a reply says of one extra window, under whichever keys.
struct WindowResult {
    // For each reel the strip positions of its rows, from the top.
    List<List<int>> indices;
    List<Ptr<SlotPayResultInfo>> pays;
};

// The reply of a machine with extra windows. One whose keys are unusual derives from this, the others from WindowsSlotDataSTO.
struct BaseWindowsSlotDataSTO : BaseSlotDataSTO {
    virtual List<WindowResult> ExtraWindows() const { return {}; }

    FIELDS(BaseWindowsSlotDataSTO, BaseSlotDataSTO)
};

// One reel of an extra window.
struct AdditionalSpinResults {
    List<int> AdditionalReelSpinResults;

    FIELDS(AdditionalSpinResults, void, AdditionalReelSpinResults)
};

// One extra window. Of the two lists at most the length of the second is read.
struct AdditionalSpinInfo {
    List<List<int>> ResultIndices() const {
        return AdditionalSpinResults.Select([](const auto& reel) { return reel.AdditionalReelSpinResults; });
    }

    List<Backend::AdditionalSpinResults> AdditionalSpinResults;
    List<List<int>> AdditionalSpinResultList;
    List<Ptr<SlotPayResultInfo>> AdditionalSpinPayResults;
    List<JsonValue> AdditionalSpinPayResultsList;

    FIELDS(AdditionalSpinInfo, void, AdditionalSpinResults, AdditionalSpinResultList, AdditionalSpinPayResults,
           AdditionalSpinPayResultsList)
};

// A reply with one entry for each extra window that has spun.
struct WindowsSlotDataSTO : BaseWindowsSlotDataSTO {
    List<WindowResult> ExtraWindows() const override {
        return AdditionalSpinInfoList.Select([](const AdditionalSpinInfo& info) {
            return WindowResult{info.ResultIndices(), info.AdditionalSpinPayResults};
        });
    }
    // The lights of some cabinets go by this list instead of the pays.
    bool HasListedPays(int window) const {
        return AdditionalSpinInfoList.HasIndex(window) && !AdditionalSpinInfoList[window].AdditionalSpinPayResultsList.IsEmpty();
    }

    List<AdditionalSpinInfo> AdditionalSpinInfoList;

    FIELDS(WindowsSlotDataSTO, BaseWindowsSlotDataSTO, AdditionalSpinInfoList)
};

}
