#pragma once
#include "game/machines/picks/TaikoMax/TaikoMaxLogic.h"

namespace Com::Velquor::Corvane::TaikoMax {

// Says how many ways its mode has.
class TaikoMaxModeCard : public FreeGameModeCard {
public:
    void Populate(const ModesFreeGameLogicController& modes, int mode) override;

private:
    Ref<Label> waysText;

    FIELDS(TaikoMaxModeCard, FreeGameModeCard, waysText)
};

}
