#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/wilds/JazzCellar/JazzCellarSlotDataSTO.h"

namespace Com::Velquor::Corvane::JazzCellar {

// Splits the symbols except for wilds, and shows on the bonus symbols which level they win.
class JazzCellarBaseGameLogicController : public BaseGameLogicController {
public:
    using BaseGameLogicController::BaseGameLogicController;

    // The meters of the chosen bet, as of the last reply.
    Ptr<JazzCellarStateEntry> CurrentFSState() const;
    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
};

// Also splits the wilds: they count as many times as the level of the free game says.
class JazzCellarFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    std::string ExtraAnalyticsParam() const override;

protected:
    void Replace(Shown& shown) const override;
};

}
