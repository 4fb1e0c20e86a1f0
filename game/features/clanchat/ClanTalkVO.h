#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// A conversation of the bots in a clan's room, or what they say on an occasion: a row of "ClanTalks". Only the backend reads it.
struct ClanTalkVO : BaseValueObject {
    std::string Occasion;    // empty for a conversation that can come at any time
    List<std::string> Lines; // such as "Granny: Hello!"

    FIELDS(ClanTalkVO, BaseValueObject, Occasion, Lines)
};

}
