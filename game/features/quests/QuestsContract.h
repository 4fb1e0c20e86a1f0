#pragma once
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct QuestEvents {
    static constexpr const char* OnQuestUpdate = "QuestEntityEvent.OnQuestUpdate";
    static constexpr const char* OnClanQuestUpdate = "QuestEntityEvent.OnClanQuestUpdate";
    static constexpr const char* OnQuestDestroyed = "QuestEntityEvent.OnQuestDestroyed";
    static constexpr const char* OnNextQuestDataUpdated = "QuestManagerEvent.OnNextQuestDataUpdated";
};

// What the rows of quests and of their tasks say. All is empty for an id without a row.
class IQuestRows : public virtual IGameService {
public:
    virtual std::string QuestTitleKey(std::string_view questId) const = 0;
    virtual std::string QuestItemTitleKey(std::string_view questItemId) const = 0;
    virtual List<Ptr<StorageItemSTO>> QuestItemRewards(std::string_view questItemId) const = 0;
};

}
