#include "backend/slots/Prizes.h"
#include "game/machines/kit/sidebet/LevelWilds.backend.h"
#include "game/machines/wilds/HarlequinKing/HarlequinKingSlotDataSTO.h"

namespace Com::Velquor::Server::HarlequinKing {

namespace {

using Corvane::Backend::HarlequinKingSlotDataSTO;

void CollectStars(Spin& spin) {
    spin.Record<HarlequinKingSlotDataSTO>().AccumulatedExtraFreeSpins =
        Prizes::CollectForSpins(spin, "HK_Star", HarlequinKingSlotDataSTO::StarsInMeter, spin.Number("StarSpins"));
}

const MachineHooks hooks("HarlequinKing", {.prepare = Prizes::SellSideBet, .show = ShowLevelWilds, .settle = CollectStars});

}

}
