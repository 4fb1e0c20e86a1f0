#pragma once
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

#include <optional>

namespace Com::Velquor::Corvane {

struct QuestEvents {
    static constexpr const char* OnQuestInitialized = "QuestEntityEvent.Initialized";
    static constexpr const char* OnQuestUpdate = "QuestEntityEvent.OnQuestUpdate";
    static constexpr const char* OnQuestDestroyed = "QuestEntityEvent.OnQuestDestroyed";
    static constexpr const char* OnQuestItemCompleted = "QuestEntityEvent.OnQuestItemCompleted";
    static constexpr const char* OnClanQuestInitialized = "QuestEntityEvent.OnClanQuestInitialized";
    static constexpr const char* OnClanQuestUpdate = "QuestEntityEvent.OnClanQuestUpdate";
    static constexpr const char* OnClanQuestDestroyed = "QuestEntityEvent.OnClanQuestDestroyed";
    static constexpr const char* OnClanQuestItemCompleted = "QuestEntityEvent.OnClanQuestItemCompleted";

    static constexpr const char* OnNextQuestDataUpdated = "QuestManagerEvent.OnNextQuestDataUpdated";
    static constexpr const char* OnNextClanQuestDataUpdated = "QuestManagerEvent.OnNextClanQuestDataUpdated";
    static constexpr const char* OnClanQuestDataReceived = "QuestManagerEvent.OnClanQuestDataReceived";
};

class IQuests : public virtual IGameService {
public:
    virtual std::optional<std::string> ActiveQuestId() const = 0;
    virtual std::optional<std::string> ActiveClanQuestId() const = 0;

    // How many tasks the clan has finished since the player last looked at its quest; 0 if there is none.
    virtual int NewlyCompletedClanTasks() const = 0;
    virtual void ClearNewlyCompletedClanTasks() = 0;
};

// Texts and rewards from the tables of quests and their tasks. They are empty if the id has no row.
class IQuestRows : public virtual IGameService {
public:
    virtual std::string QuestTitleKey(std::string_view questId) const = 0;
    virtual std::string QuestItemTitleKey(std::string_view questItemId) const = 0;
    virtual List<Ptr<StorageItemSTO>> QuestItemRewards(std::string_view questItemId) const = 0;
};

}
