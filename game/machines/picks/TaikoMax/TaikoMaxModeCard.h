#pragma once
#include "game/machines/picks/TaikoMax/TaikoMaxLogic.h"

namespace Com::Velquor::Corvane::TaikoMax {

// The card for one of the free games from which the player chooses. It also shows the number of ways to win.
class TaikoMaxModeCard : public FreeGameModeCard {
public:
    void Populate(const ModesFreeGameLogicController& modes, int mode) override;

private:
    Ref<Label> waysText;

    FIELDS(TaikoMaxModeCard, FreeGameModeCard, waysText)
};

}
