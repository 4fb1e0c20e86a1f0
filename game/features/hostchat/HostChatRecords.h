#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// What the reply `FetchPlayerServiceResponse` says about the host chat. These are credentials: never log them.
struct HostChatSlice {
    std::string IntercomAccountId, IntercomHash, IntercomIOSKey, IntercomAndroidKey;

    FIELDS(HostChatSlice, void, IntercomAccountId, IntercomHash, IntercomIOSKey, IntercomAndroidKey)
};

}
