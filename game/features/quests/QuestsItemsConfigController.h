#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/features/quests/QuestItemVO.h"

namespace Com::Velquor::Corvane {

class QuestsItemsConfigController : public BaseGameConfigController<QuestItemVO> {
public:
    // The tasks of a chain, from the first to the last. Empty, with an error in the log, if the group's rows don't form a chain.
    List<Ptr<QuestItemVO>> OrderedQuestItemFromGroupId(const std::string& groupId) const;
};

}
