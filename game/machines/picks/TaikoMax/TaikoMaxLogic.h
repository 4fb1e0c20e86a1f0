#pragma once
#include "game/machines/kit/modes/FreeGameModes.h"
#include "game/machines/picks/TaikoMax/TaikoMaxSlotDataSTO.h"

namespace Com::Velquor::Corvane::TaikoMax {

// `ReelCount` can't be read from the configuration, which lists each reel once for each height.
constexpr int ReelCount = 5, BaseRows = 3, ModeCount = 4;

// For free spins a wild counts as a scatter, so it also makes the later reels turn longer.
class TaikoMaxBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    int NumberOfReels() const override { return ReelCount; }
    int NumberOfScattersInLastSpin(int reelIndex) const override;
};

// Each mode has its own height of the reels.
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
