#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of the player's payload.
struct BattlesShare {
    JsonValue CompetitiveInfo;
    std::int64_t RedeemedBattleFee = 0;
    bool IsBattleSuspended = false;

    FIELDS(BattlesShare, void, CompetitiveInfo, RedeemedBattleFee, IsBattleSuspended)
};

}
