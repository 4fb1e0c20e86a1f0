#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/features/quests/QuestItemVO.h"

namespace Com::Velquor::Corvane {

// The owner of the table "QuestsItems".
class QuestsItemsConfigController : public BaseGameConfigController<QuestItemVO> {
public:
    // The tasks of a chain from its first to its last. Empty, with an error, for a group whose rows make no chain.
    List<Ptr<QuestItemVO>> OrderedQuestItemFromGroupId(const std::string& groupId) const;
};

}
