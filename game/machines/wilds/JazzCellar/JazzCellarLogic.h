#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/wilds/JazzCellar/JazzCellarSlotDataSTO.h"

namespace Com::Velquor::Corvane::JazzCellar {

// Splits all symbols but the wild, and has the bonus symbols show the level that they win.
class JazzCellarBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    // The meters of the chosen bet, as of the last reply.
    Ptr<JazzCellarStateEntry> CurrentFSState() const;
    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
};

// Also splits the wild, into as many as the game's level.
class JazzCellarFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
};

}
