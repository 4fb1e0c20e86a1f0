#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// The result of one extra window, in the same form for all machines. Their replies have it under different keys.
struct WindowResult {
    // For each reel the strip positions of its rows, from the top.
    List<List<int>> indices;
    List<Ptr<SlotPayResultInfo>> pays;
};

// The reply of a machine with extra windows. If the reply has the keys of WindowsSlotDataSTO, derive from that instead.
struct BaseWindowsSlotDataSTO : BaseSlotDataSTO {
    virtual List<WindowResult> ExtraWindows() const { return {}; }

    FIELDS(BaseWindowsSlotDataSTO, BaseSlotDataSTO)
};

// Where one reel of an extra window has stopped: the strip positions of its rows, from the top.
struct AdditionalSpinResults {
    List<int> AdditionalReelSpinResults;

    FIELDS(AdditionalSpinResults, void, AdditionalReelSpinResults)
};

// The result of one extra window: where its reels have stopped, and its wins in `AdditionalSpinPayResults`. The client only looks whether
// `AdditionalSpinPayResultsList` is empty, and never reads `AdditionalSpinResultList`.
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
    // Whether the reply lists wins of this extra window. Some machines then light the lamps around it.
    bool HasListedPays(int window) const {
        return AdditionalSpinInfoList.HasIndex(window) && !AdditionalSpinInfoList[window].AdditionalSpinPayResultsList.IsEmpty();
    }

    List<AdditionalSpinInfo> AdditionalSpinInfoList;

    FIELDS(WindowsSlotDataSTO, BaseWindowsSlotDataSTO, AdditionalSpinInfoList)
};

}
