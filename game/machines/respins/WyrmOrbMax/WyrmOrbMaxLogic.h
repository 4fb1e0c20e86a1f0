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
    // Tells analytics which cells the player has picked, and the value of the orb in each.
    std::string ExtraAnalyticsParam() const override;
};

// The player chooses one of several modes of the free game, each with a wild of its own. The strips have an egg, which is replaced by the
// wild of the chosen mode.
class WyrmOrbMaxFreeGameLogicController : public ModesFreeGameLogicController {
public:
    static constexpr const char* ModeWildPlaceholder = "WOM_DD";

    using ModesFreeGameLogicController::ModesFreeGameLogicController;

    // Returns null if there is no such mode.
    static Ptr<WyrmOrbMaxFreeGameModesVO> ModeRow(int mode);
    int SpinsOfMode(int mode) const override;
    std::string CurrentWildSymbolId() const;

protected:
    void Replace(Shown& shown) const override;
};

}
