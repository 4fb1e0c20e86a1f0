#pragma once
#include "game/machines/kit/modes/FreeGameModes.h"
#include "game/machines/picks/TaikoMax/TaikoMaxSlotDataSTO.h"

namespace Com::Velquor::Corvane::TaikoMax {

// Its configuration lists the reels once for each height.
constexpr int ReelCount = 5, BaseRows = 3, ModeCount = 4;

// A wild stands for a scatter, so it raises the same hopes.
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
