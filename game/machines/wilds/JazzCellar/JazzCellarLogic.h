#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/wilds/JazzCellar/JazzCellarSlotDataSTO.h"

namespace Com::Velquor::Corvane::JazzCellar {

// Replaces each symbol but the wilds by one that says how often it counts ("split"). Bonus symbols show which level of the free game they
// win.
class JazzCellarBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    // The meters of the chosen bet after the last spin.
    Ptr<JazzCellarStateEntry> CurrentFSState() const;
    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
};

// Also splits the wilds. They count as often as the free game's level says: once, twice or three times.
class JazzCellarFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
};

}
