#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// Puts the reels back on the stops of the active record, such as the one that started a free game. Also while they spin.
inline void ShowRecordFace(const BaseSlotsMachineView& machine) {
    const Ptr<BaseSlotDataSTO> record = machine.Data();
    const ReelStrips strips = machine.ActiveController()->GetPositionReelsSymbols(record->ReelsSetId);
    for (const auto& reel : machine.Reels())
        reel->SetReelDisplayedSymbols(record->ResultIndices.At(reel->ReelNumber(), -1), strips.At(reel->ReelNumber()));
}

}
