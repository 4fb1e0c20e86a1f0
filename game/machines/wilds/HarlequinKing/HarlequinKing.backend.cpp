#include "backend/slots/Prizes.h"
#include "game/machines/kit/sidebet/LevelWilds.backend.h"
#include "game/machines/wilds/HarlequinKing/HarlequinKingSlotDataSTO.h"

namespace Com::Velquor::Server::HarlequinKing {

namespace {

void CollectHarlequinStars(Spin& spin) {
    Prizes::CollectForSpins(spin, "HK_Star", Corvane::Backend::HarlequinKingSlotDataSTO::StarsInMeter, spin.Number("StarSpins"),
                            "AccumulatedExtraFreeSpins");
}

const MachineHooks harlequinKingHooks("HarlequinKing",
                                      {.prepare = Prizes::SellSideBet, .show = ShowLevelWilds, .settle = CollectHarlequinStars});

}

}
