/*
 * Holds the latest record of a quest and answers questions about its tasks, rewards and chains
 * from it. A new record is compared with the old one task by task, which sends events for finished
 * tasks, and then replaces it. The quest's configuration row stays the one found at construction.
 */
#include "game/features/quests/QuestEntity.h"

#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/quests/QuestsContract.h"

namespace Com::Velquor::Corvane {

void QuestEntity::UpdateQuestTo(Ptr<QuestTO> newQuestTO) {
    if (questTo->IsIdentical(*newQuestTO)) return;
    const List<Ptr<QuestItemTO>>&before = questTo->QuestItemsTOs, &now = newQuestTO->QuestItemsTOs;
    // Tasks are paired by position, so both records must list them in the same order. This has to
    // come before the assignment below, as `before` refers to the old record's list.
    for (int i = 0; i < std::min(before.Count(), now.Count()); ++i) AnnounceIfFinished(*before[i], *now[i]);
    questTo = std::move(newQuestTO);
    GameEngine::Dispatch<QuestEntityEvent>(questVo->IsClanQuest ? QuestEvents::OnClanQuestUpdate : QuestEvents::OnQuestUpdate, this);
}

void QuestEntity::AnnounceIfFinished(const QuestItemTO& before, const QuestItemTO& now) {
    using enum AchievementStateEnum;
    // True just for the step into a state, so a task that stays finished in later records isn't
    // announced again.
    const auto hasBecome = [&](AchievementStateEnum state) { return now.Is(state) && !before.Is(state); };
    if (questVo->IsClanQuest) {
        if (!hasBecome(Collected)) return;
        // Counted before the event goes out, so that its handlers can already see the new number.
        ++newlyCompletedClanTasks;
        GameEngine::Dispatch<QuestEntityEvent>(QuestEvents::OnClanQuestItemCompleted, this, now.AchievementId);
    } else if (const Ptr<QuestItemVO> row = now.QuestItemVo();
               row && (hasBecome(Completed) || (hasBecome(Collected) && row->SendRewardToInbox))) {
        // A task with an inbox reward can go straight to `Collected`, so that step counts as
        // finishing it. For other tasks, collecting after `Completed` sends nothing more.
        GameEngine::Dispatch<QuestEntityEvent>(QuestEvents::OnQuestItemCompleted, this, now.AchievementId);
    }
}

List<Ptr<StorageItemSTO>> QuestEntity::RewardsToCollect() const {
    List<Ptr<StorageItemSTO>> rewards;
    for (const Ptr<QuestItemTO>& item : questTo->QuestItemsTOs)
        if (const Ptr<QuestItemVO> row = item->QuestItemVo(); row && item->Is(AchievementStateEnum::Completed))
            rewards.AddRange(row->Rewards());
    return rewards;
}

float QuestEntity::OverallQuestProgress() const {
    // The divisor is at least 1, so a quest without tasks gives 0. With 2 of 5 tasks collected,
    // the result is 0.4.
    return float(questTo->NumberOfQuestItemsWithState(AchievementStateEnum::Collected)) /
           float(std::max(questTo->QuestItemsTOs.Count(), 1));
}

int QuestEntity::VIPPoints() const { return questVo->VIPPointsForLevel(CorvaneEngine::PlayerStats()->VipLevel()); }

bool QuestEntity::ShouldCreateQuestItemViewForQuestTO(const QuestItemTO& item) {
    const Ptr<QuestItemVO> row = item.QuestItemVo();
    // In a chain of three whose first task is collected and whose second is in progress, the
    // second has the tile; the third is neither running nor achieved.
    return row && (row->GroupId.empty() || item.Is(AchievementStateEnum::InProgress) || (row->IsLastOfChain() && item.IsAchieved()));
}

List<Ptr<QuestItemTO>> QuestEntity::QuestCheckpoints() const {
    return questTo->QuestItemsTOs.Where([](const Ptr<QuestItemTO>& item) {
        const Ptr<QuestItemVO> row = item->QuestItemVo();
        return row && (row->GroupId.empty() || row->IsLastOfChain());
    });
}

// A checkpoint (a chain, or a task outside chains) is completed once its reward is collected. If the reward goes to the inbox by itself,
// finishing the last task is enough.
int QuestEntity::NumberOfCompletedCheckpoints() const {
    return questTo->QuestItemsTOs.Count([](const Ptr<QuestItemTO>& item) {
        const Ptr<QuestItemVO> row = item->QuestItemVo();
        return row && (row->SendRewardToInbox ? row->IsLastOfChain() && item->IsAchieved() : item->Is(AchievementStateEnum::Collected));
    });
}

List<Ptr<QuestItemTO>> QuestEntity::Segments(const std::string& groupId) const {
    return questTo->QuestItemsTOs.Where([&](const Ptr<QuestItemTO>& item) {
        const Ptr<QuestItemVO> row = item->QuestItemVo();
        // Tasks outside chains have an empty `GroupId`. Without the test for an empty `groupId`,
        // they would be taken for one chain.
        return row && !groupId.empty() && row->GroupId == groupId;
    });
}

int QuestEntity::NumberOfCompletedSegments(const std::string& groupId) const {
    return Segments(groupId).Count([](const Ptr<QuestItemTO>& item) { return item->IsAchieved(); });
}

}
