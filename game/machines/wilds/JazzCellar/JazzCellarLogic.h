#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/wilds/JazzCellar/JazzCellarSlotDataSTO.h"

namespace Com::Velquor::Corvane::JazzCellar {

// The logic of the base game. The strips leave open how often an ordinary symbol counts in a win, and which of the three free games a bonus
// symbol wins. The reply decides that, and the reels show the symbols for it.
class JazzCellarBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    // The meters of the chosen bet. Each level of the free game has one, which says how many free spins it would bring now.
    Ptr<JazzCellarStateEntry> CurrentFSState() const;
    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
};

// The logic of the free game. Here each wild is split into one, two or three parts, as the free game's level says, and each part counts as
// a wild.
class JazzCellarFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
};

}
