#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct QuestEvents {
    static constexpr const char* OnQuestUpdate = "QuestEntityEvent.OnQuestUpdate";
    static constexpr const char* OnClanQuestUpdate = "QuestEntityEvent.OnClanQuestUpdate";
    static constexpr const char* OnQuestDestroyed = "QuestEntityEvent.OnQuestDestroyed";
    static constexpr const char* OnNextQuestDataUpdated = "QuestManagerEvent.OnNextQuestDataUpdated";
};

}
