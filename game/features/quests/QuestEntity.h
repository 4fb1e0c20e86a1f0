#pragma once
#include "game/features/quests/QuestsRecords.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor::Corvane {

// A running quest of the player or his clan. When the backend sends a new record of the quest, this sends events for what has changed.
class QuestEntity : public Object {
public:
    // The configuration must have a row for the quest.
    explicit QuestEntity(Ptr<QuestTO> record) : questTo(std::move(record)), questVo(questTo->QuestVo()) {}

    const Ptr<QuestTO>& QuestTo() const { return questTo; }
    const Ptr<QuestVO>& QuestVo() const { return questVo; }
    void UpdateQuestTo(Ptr<QuestTO> newQuestTO);

    // The number of finished tasks whose rewards the player can collect now.
    int NumberOfCompletedQuestsItems() const { return questTo->NumberOfQuestItemsWithState(AchievementStateEnum::Completed); }
    List<Ptr<StorageItemSTO>> RewardsToCollect() const;
    // The share of tasks whose rewards are collected, from 0 to 1.
    float OverallQuestProgress() const;
    // The VIP points in the quest's prize, at the player's VIP level.
    int VIPPoints() const;
    int NewlyCompletedClanTasks() const { return newlyCompletedClanTasks; }
    void ClearNewlyCompletedClanTasks() { newlyCompletedClanTasks = 0; }

    // Whether the task has a tile in the window. A chain has only one tile, for its current task, or for its last task once all are done.
    static bool ShouldCreateQuestItemViewForQuestTO(const QuestItemTO& item);
    // The tasks that the quest's progress bar counts: all that stand alone, and the last one of each chain.
    List<Ptr<QuestItemTO>> QuestCheckpoints() const;
    int NumberOfCompletedCheckpoints() const;
    // How many tasks are in the chain `groupId`, and how many of them are finished. The tasks of a chain must be done one after another.
    int NumberOfSegmentsInQuest(const std::string& groupId) const { return Segments(groupId).Count(); }
    int NumberOfCompletedSegments(const std::string& groupId) const;

private:
    List<Ptr<QuestItemTO>> Segments(const std::string& groupId) const;
    void AnnounceIfFinished(const QuestItemTO& before, const QuestItemTO& now);

    Ptr<QuestTO> questTo;
    Ptr<QuestVO> questVo;
    int newlyCompletedClanTasks = 0;
};

// Sent when something about a quest has changed; `QuestEvents` has the names of the events. It includes the quest's row, as the
// notification that shows it may appear after the quest has ended.
class QuestEntityEvent : public BaseGameEvent, public virtual INotificationEvent {
public:
    QuestEntityEvent(std::string_view eventType, Ref<Corvane::QuestEntity> quest = {}, std::string_view questItemId = {})
        : BaseGameEvent(eventType), QuestEntity(quest), QuestVo(quest ? quest->QuestVo() : nullptr), QuestItemId(questItemId) {}

    Ref<Corvane::QuestEntity> QuestEntity;
    Ptr<QuestVO> QuestVo;
    std::string QuestItemId;
};

}
