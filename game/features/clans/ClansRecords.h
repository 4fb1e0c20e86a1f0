#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of the player's payload.
struct ClansShare {
    JsonValue ClanTO, PlayerClanInfoTO;
    bool IsClanEnabled = false;

    FIELDS(ClansShare, void, ClanTO, PlayerClanInfoTO, IsClanEnabled)
};

// Of every batch reply.
struct ChatBatchShare {
    JsonValue ChatNotifications;

    FIELDS(ChatBatchShare, void, ChatNotifications)
};

}
