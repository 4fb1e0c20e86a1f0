#pragma once
#include "game/machines/kit/modes/FreeGameModes.h"
#include "game/machines/respins/WyrmOrbMax/WyrmOrbMaxFreeGameModesVO.h"
#include "game/machines/respins/WyrmOrbMax/WyrmOrbMaxSlotDataSTO.h"
#include "game/slots/respins/RespinLogicControllers.h"

namespace Com::Velquor::Corvane::WyrmOrbMax {

class WyrmOrbMaxBaseGameLogicController : public BaseRespinBaseGameLogicController {
public:
    using BaseRespinBaseGameLogicController::BaseRespinBaseGameLogicController;
    int FixedNumberOfRows() const override { return 4; }
    // What landed on each stop.
    std::string ExtraAnalyticsParam() const override;
};

// Each mode has a wild of its own in the place of the strips' egg.
class WyrmOrbMaxFreeGameLogicController : public ModesFreeGameLogicController {
public:
    static constexpr const char* ModeWildPlaceholder = "WOM_DD";

    using ModesFreeGameLogicController::ModesFreeGameLogicController;

    // Empty for any other number than a mode's.
    static Ptr<WyrmOrbMaxFreeGameModesVO> ModeRow(int mode);
    int SpinsOfMode(int mode) const override;
    std::string CurrentWildSymbolId() const;

protected:
    void Replace(Shown& shown) const override;
};

}
