#pragma once
#include "game/machines/kit/modes/FreeGameModes.h"
#include "game/machines/picks/TaikoMax/TaikoMaxSlotDataSTO.h"

namespace Com::Velquor::Corvane::TaikoMax {

// The machine has five reels. The configuration can't tell that number, as it lists each reel several times: once for each number of rows
// that the reel can have.
constexpr int ReelCount = 5, BaseRows = 3, ModeCount = 4;

// The logic of the base game. Wilds count as scatters, both when free spins are won and when the later reels turn longer because free spins
// are near.
class TaikoMaxBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    int NumberOfReels() const override { return ReelCount; }
    int NumberOfScattersInLastSpin(int reelIndex) const override;
};

// The player chooses one of four free games (`mode`). The reels have a different number of rows in each.
class TaikoMaxFreeGameLogicController : public ModesFreeGameLogicController {
public:
    using ModesFreeGameLogicController::ModesFreeGameLogicController;

    int RowsOfMode(int mode) const;
    int SpinsOfMode(int mode) const override;
    int NumberOfRowsInReel(int) const override { return RowsOfMode(FreeGameModeIndex); }
    int CurrentTotalNumberOfFreeSpins() const override;
    std::string ExtraAnalyticsParam() const override;
};

}
