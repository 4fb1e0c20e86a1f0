#pragma once
#include "engine/core/Fields.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::Backend {

// Of every batch reply. An absent quest takes away the one that the player had.
struct QuestsBatchShare {
    JsonValue ActiveQuestTO, ActiveClanQuestTO;
    std::string NextQuestId, NextQuestStartTime, NextQuestEndTime, NextClanQuestId, NextClanQuestStartTime, NextClanQuestEndTime;
    std::int64_t NextQuestStartTimeStamp = 0, NextQuestEndTimeStamp = 0, NextClanQuestStartTimeStamp = 0, NextClanQuestEndTimeStamp = 0;

    FIELDS(QuestsBatchShare, void, ActiveQuestTO, ActiveClanQuestTO, NextQuestId, NextQuestStartTime, NextQuestEndTime, NextClanQuestId,
           NextClanQuestStartTime, NextClanQuestEndTime, NextQuestStartTimeStamp, NextQuestEndTimeStamp, NextClanQuestStartTimeStamp,
           NextClanQuestEndTimeStamp)
};

}
