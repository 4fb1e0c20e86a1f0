#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// The host chat's part of the player's payload. These are credentials: never log them.
struct HostChatShare {
    std::string IntercomAccountId, IntercomHash, IntercomIOSKey, IntercomAndroidKey;

    FIELDS(HostChatShare, void, IntercomAccountId, IntercomHash, IntercomIOSKey, IntercomAndroidKey)
};

}
