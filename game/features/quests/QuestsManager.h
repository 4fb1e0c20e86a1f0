#pragma once
#include "engine/core/Routine.h"
#include "game/features/quests/QuestEntity.h"
#include "game/features/quests/QuestsContract.h"
#include "game/features/quests/QuestsState.h"

namespace Com::Velquor::Corvane {

// Holds the player's quest and his clan's, and follows their records. The backend counts all progress; this side only shows and collects.
class QuestsManager : public Object, public virtual IQuests, public virtual IQuestRows {
public:
    // Gets the row of the scratch card that the task has won, if any.
    using OnCollected = Delegate<void(std::string scratcherVoId)>;

    void Start();
    bool IsStarted() const { return isStarted; }

    // Both are empty while there is none.
    const Ptr<QuestEntity>& ActiveQuest() const { return activeQuest; }
    const Ptr<QuestEntity>& ActiveClanQuest() const { return activeClanQuest; }
    const QuestsState::NextQuest& NextQuest() const;
    // Nothing when none is announced, or its time has come.
    std::optional<TimeSpan> TimeTillNextClanQuestStart() const;

    // The state calls these. A running quest gives way to another only after a record of none.
    void UpdateActiveQuestTO(const Ptr<QuestTO>& activeQuestTO);
    void UpdateActiveClanQuestTO(const Ptr<QuestTO>& activeClanQuestTO);

    // `onCollected` comes while the coins fly, and is let go when the call fails.
    void CollectQuestItem(std::string questItemId, OnCollected onCollected);
    // The quest itself comes with the batch. `onAnswered` comes after it, and is let go when the call fails.
    void CheckForNewQuest(Delegate<void()> onAnswered);
    // Fetches, which brings the clan's next quest.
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
