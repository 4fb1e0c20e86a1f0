#pragma once
#include "game/features/quests/QuestsRecords.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor::Corvane {

// A running quest: its row and its latest record. It announces what each new record has changed.
class QuestEntity : public Object {
public:
    // The record must have a row.
    explicit QuestEntity(Ptr<QuestTO> record) : questTo(std::move(record)), questVo(questTo->QuestVo()) {}

    const Ptr<QuestTO>& QuestTo() const { return questTo; }
    const Ptr<QuestVO>& QuestVo() const { return questVo; }
    void UpdateQuestTo(Ptr<QuestTO> newQuestTO);

    // The tasks that wait to be collected.
    int NumberOfCompletedQuestsItems() const { return questTo->NumberOfQuestItemsWithState(AchievementStateEnum::Completed); }
    List<Ptr<StorageItemSTO>> RewardsToCollect() const;
    // The collected share of its tasks, from 0 to 1.
    float OverallQuestProgress() const;
    // The points of the quest's prize, at the player's VIP level.
    int VIPPoints() const;
    int NewlyCompletedClanTasks() const { return newlyCompletedClanTasks; }
    void ClearNewlyCompletedClanTasks() { newlyCompletedClanTasks = 0; }

    // A chain shows one tile: its current task, or its last one once that is done.
    static bool ShouldCreateQuestItemViewForQuestTO(const QuestItemTO& item);
    // The single tasks and the ends of chains.
    List<Ptr<QuestItemTO>> QuestCheckpoints() const;
    int NumberOfCompletedCheckpoints() const;
    // Both count in the chain of that name.
    int NumberOfSegmentsInQuest(const std::string& groupId) const { return Segments(groupId).Count(); }
    int NumberOfCompletedSegments(const std::string& groupId) const;

private:
    List<Ptr<QuestItemTO>> Segments(const std::string& groupId) const;
    void AnnounceIfFinished(const QuestItemTO& before, const QuestItemTO& now);

    Ptr<QuestTO> questTo;
    Ptr<QuestVO> questVo;
    int newlyCompletedClanTasks = 0;
};

// News of a quest, under one of the names in QuestEvents. It has the quest's row, as a toast may show it after the quest is gone.
class QuestEntityEvent : public BaseGameEvent, public virtual INotificationEvent {
public:
    QuestEntityEvent(std::string_view eventType, Ref<Corvane::QuestEntity> quest = {}, std::string_view questItemId = {})
        : BaseGameEvent(eventType), QuestEntity(quest), QuestVo(quest ? quest->QuestVo() : nullptr), QuestItemId(questItemId) {}

    Ref<Corvane::QuestEntity> QuestEntity;
    Ptr<QuestVO> QuestVo;
    std::string QuestItemId;
};

}
