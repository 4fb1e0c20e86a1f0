#pragma once
#include "game/features/achievements/AchievementsRecords.h"

namespace Com::Velquor::Corvane::Backend {

// One task of a quest: a row of "QuestsItems". The backend counts its progress; `TriggerSubtype` names one of the goals in
// backend/slots/PlayTally.h.
struct QuestItemVO : AchievementVO {
    bool HasScratcher() const;
    // `Words` returns the task as a text for the player. `Shown` writes an amount, such as his progress, in a short form if the task needs
    // millions. The backend can't call these, as it has no texts.
    std::string Words() const;
    std::string Shown(std::int64_t amount) const;
    bool IsLastOfChain() const { return NextQuestItemId.empty(); }

    std::string ScratcherType, ScratcherWinType;
    std::string NextQuestItemId;
    bool CanOverFlowTarget = false; // whether progress beyond the target counts for the chain's next task

    FIELDS(QuestItemVO, AchievementVO, ScratcherType, ScratcherWinType, NextQuestItemId, CanOverFlowTarget)
};

}
