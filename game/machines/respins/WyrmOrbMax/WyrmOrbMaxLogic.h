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
    // The player's stops, and what the orb on each is worth.
    std::string ExtraAnalyticsParam() const override;
};

// The strips have an egg, in whose place each mode shows a wild of its own.
class WyrmOrbMaxFreeGameLogicController : public ModesFreeGameLogicController {
public:
    static constexpr const char* ModeWildPlaceholder = "WOM_DD";

    using ModesFreeGameLogicController::ModesFreeGameLogicController;

    // Empty if there is no mode with this number.
    static Ptr<WyrmOrbMaxFreeGameModesVO> ModeRow(int mode);
    int SpinsOfMode(int mode) const override;
    std::string CurrentWildSymbolId() const;

protected:
    void Replace(Shown& shown) const override;
};

}
