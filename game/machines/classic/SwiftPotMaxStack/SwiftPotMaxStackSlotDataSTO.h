#pragma once
#include "game/slots/blocks/WindowRecords.h"

namespace Com::Velquor::Corvane::Backend {

// One reel of an extra window: the strip position of each of its rows, from the top.
struct SwiftPotMaxStackAdditionalSpinResults {
    List<int> Results;

    FIELDS(SwiftPotMaxStackAdditionalSpinResults, void, Results)
};

// What one extra window shows, reel by reel, and what it wins.
struct SwiftPotMaxStackAdditionalSpinInfo {
    List<SwiftPotMaxStackAdditionalSpinResults> Results;
    List<Ptr<SlotPayResultInfo>> PayResults;

    FIELDS(SwiftPotMaxStackAdditionalSpinInfo, void, Results, PayResults)
};

// The reply to a spin: the results of the windows in play, and where their pots stick.
struct SwiftPotMaxStackSlotDataSTO : BaseWindowsSlotDataSTO {
    List<WindowResult> ExtraWindows() const override {
        return AdditionalSpinInfoList.Select([](const SwiftPotMaxStackAdditionalSpinInfo& info) {
            return WindowResult{info.Results.Select([](const auto& reel) { return reel.Results; }), info.PayResults};
        });
    }

    bool IsBet2xEnable = false, IsBet3xEnable = false; // part of the reply's format, but nothing reads them
    List<SwiftPotMaxStackAdditionalSpinInfo> AdditionalSpinInfoList;
    // For each window, the main one first, the cells where pots stick, each as reel~row: "0~1,2~0". `NewStickyMap` has only the pots of
    // this spin.
    List<std::string> StickyMap, NewStickyMap;

    FIELDS(SwiftPotMaxStackSlotDataSTO, BaseWindowsSlotDataSTO, IsBet2xEnable, IsBet3xEnable, AdditionalSpinInfoList, StickyMap,
           NewStickyMap)
};

}
