#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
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

// The player chooses a mode, which has its own height of the reels and number of spins.
class TaikoMaxFreeGameLogicController : public BaseFreeGameLogicController {
public:
    static constexpr int NoMode = -1;

    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    int RowsOfMode(int mode) const;
    int SpinsOfMode(int mode) const;
    int NumberOfRowsInReel(int) const override { return RowsOfMode(FreeGameModeIndex); }
    int CurrentTotalNumberOfFreeSpins() const;
    void NewGameReadyToStart(std::int64_t playerBetMultiplier) override;
    std::string ExtraAnalyticsParam() const override;

    int FreeGameModeIndex = NoMode;
};

}
