#pragma once
#include "engine/core/Routine.h"
#include "game/features/quests/QuestEntity.h"
#include "game/features/quests/QuestsContract.h"
#include "game/features/quests/QuestsState.h"

namespace Com::Velquor::Corvane {

// Keeps the current quests of the player and of his clan, and collects rewards. The backend counts all progress.
class QuestsManager : public Object, public virtual IQuests, public virtual IQuestRows {
public:
    // Called when a task's reward was collected, with the id of the scratch card that the task has won, or an empty text.
    using OnCollected = Delegate<void(std::string scratcherVoId)>;

    void Start();
    bool IsStarted() const { return isStarted; }

    // These are null if there is no quest.
    const Ptr<QuestEntity>& ActiveQuest() const { return activeQuest; }
    const Ptr<QuestEntity>& ActiveClanQuest() const { return activeClanQuest; }
    const QuestsState::NextQuest& NextQuest() const;
    // The time until the clan's next quest starts. Empty if none is announced, or if it should have started already.
    std::optional<TimeSpan> TimeTillNextClanQuestStart() const;

    // `QuestsState` calls these functions with the latest record of the player's or the clan's quest, or with null when the quest has
    // ended. The player's quest is replaced by another one only after it has ended.
    void UpdateActiveQuestTO(const Ptr<QuestTO>& activeQuestTO);
    void UpdateActiveClanQuestTO(const Ptr<QuestTO>& activeClanQuestTO);

    // Collects the reward of a task that the player has finished. `onCollected` is called while the coins fly, but never if the request
    // fails.
    void CollectQuestItem(std::string questItemId, OnCollected onCollected);
    // Fetches the player's new quest, and then calls `onAnswered`. It is never called if the request fails.
    void CheckForNewQuest(Delegate<void()> onAnswered);
    // Fetches the clan's next quest after a few seconds. Their number is random, so that not all members ask at once.
    void RefetchForNextClanQuest();

    std::optional<std::string> ActiveQuestId() const override;
    std::optional<std::string> ActiveClanQuestId() const override;
    int NewlyCompletedClanTasks() const override { return activeClanQuest ? activeClanQuest->NewlyCompletedClanTasks() : 0; }
    void ClearNewlyCompletedClanTasks() override;

    std::string QuestTitleKey(std::string_view questId) const override;
    std::string QuestItemTitleKey(std::string_view questItemId) const override;
    List<Ptr<StorageItemSTO>> QuestItemRewards(std::string_view questItemId) const override;

    void Destroy() override {}

private:
    Routine Collecting(std::string questItemId, OnCollected onCollected);
    Routine Checking(Delegate<void()> onAnswered);
    Routine Refetching();

    Ptr<QuestEntity> activeQuest, activeClanQuest;
    bool isStarted = false;
    Running refetch;
};

QuestsManager& Quests();

}
