#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// What bots say to each other in their clan's room: a row of "ClanTalks". The client has no use for it.
struct ClanTalkVO : BaseValueObject {
    std::string Occasion;    // empty for a conversation
    List<std::string> Lines; // "Granny: Hello!"

    FIELDS(ClanTalkVO, BaseValueObject, Occasion, Lines)
};

}
