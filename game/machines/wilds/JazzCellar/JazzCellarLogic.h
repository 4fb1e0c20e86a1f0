#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/wilds/JazzCellar/JazzCellarSlotDataSTO.h"

namespace Com::Velquor::Corvane::JazzCellar {

// Replaces each symbol, except the wilds, by one that says how often it counts ("split"). Bonus symbols show which level of the free game
// they win.
class JazzCellarBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    // The meters of the chosen bet after the last spin.
    Ptr<JazzCellarStateEntry> CurrentFSState() const;
    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
};

// In the free game, wilds are split like the other symbols: they count once, twice or three times, as the free game's level says.
class JazzCellarFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
};

}
