#pragma once
#include "game/features/achievements/AchievementsRecords.h"

namespace Com::Velquor::Corvane::Backend {

// One task of a quest: a row of "QuestsItems". The backend counts it, by the goal that its TriggerSubtype names
// (backend/slots/PlayTally.h).
struct QuestItemVO : AchievementVO {
    bool HasScratcher() const;
    // The task and its amount as texts for the player, with millions in the short form. For the client alone.
    std::string Words() const;
    std::string Shown(std::int64_t amount) const;
    bool IsLastOfChain() const { return NextQuestItemId.empty(); }

    std::string ScratcherType, ScratcherWinType;
    std::string NextQuestItemId;
    bool CanOverFlowTarget = false; // what a spin counts beyond the target goes to the next task of the chain

    FIELDS(QuestItemVO, AchievementVO, ScratcherType, ScratcherWinType, NextQuestItemId, CanOverFlowTarget)
};

}
