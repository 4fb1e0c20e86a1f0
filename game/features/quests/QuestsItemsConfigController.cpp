#include "game/features/quests/QuestsItemsConfigController.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"

namespace Com::Velquor::Corvane {

LASTING_CONFIG_TABLE(QuestsItems, QuestItemVO, QuestsItemsConfigController)

List<Ptr<QuestItemVO>> QuestsItemsConfigController::OrderedQuestItemFromGroupId(const std::string& groupId) const {
    if (groupId.empty()) {
        GameEngine::LogError("Invalid Group Id");
        return {};
    }

    List<Ptr<QuestItemVO>> chain, rest = GetVOList().Where([&](const Ptr<QuestItemVO>& row) { return row->GroupId == groupId; });
    // Builds the chain backwards, as only the last task can be recognised: it has no `NextQuestItemId`.
    do {
        const std::string follower = chain.IsEmpty() ? "" : chain.First()->Id;
        const int place = rest.FindIndex([&](const Ptr<QuestItemVO>& row) { return row->NextQuestItemId == follower; });
        if (place < 0) {
            if (chain.IsEmpty()) GameEngine::LogError("Unable to find last entry for Quest Item {0}", groupId);
            else GameEngine::LogError("Unable to find entry for Quest Item in group id {0} with quest item id{1}", groupId, follower);
            return {};
        }
        chain.Insert(0, rest.TakeAt(place));
    } while (!rest.IsEmpty());
    return chain;
}

}
