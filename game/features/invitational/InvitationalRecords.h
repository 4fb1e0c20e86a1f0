#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// What an invitational has beyond other tournaments.
struct InvitationalConfig {
    std::string ShortTitleLocalizationKey, AbbreviationLocalizationKey;

    FIELDS(InvitationalConfig, void, ShortTitleLocalizationKey, AbbreviationLocalizationKey)
};

}
