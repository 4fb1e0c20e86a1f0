/*
 * Applies the rules of a quest to its record: deals the tasks, turns plays into progress, starts
 * the next task of a chain and works out the rewards. `Count` and `AdvanceByHand` differ in how
 * they find a task's step; both pass it through `Advance` to `Add`. The quest's own state is
 * derived from its tasks, so it is worked out again after they advance or are collected.
 */
#include "game/features/quests/QuestRun.backend.h"

#include "backend/Dates.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Saturate.h"
#include "game/features/holiday/Holiday.backend.h"
#include "game/features/scratchers/Scratchers.backend.h"
#include "game/lobby/games/LobbyGames.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

using TaskState = AchievementStateEnum;

Ptr<QuestItemVO> FindTask(Call& call, const std::string& id) { return call.Config().Rows<QuestItemVO>("QuestsItems").Get(id); }

QuestRun::Tasks TasksOf(Call& call, const QuestVO& row) {
    return row.OrderedQuestItemVOs([&](const std::string& id) { return FindTask(call, id); });
}

void StartTask(Call& call, QuestItemTO& item) {
    item.AchievementState = TaskState::InProgress;
    // `RestartOverdue` measures the time limit from here, so a later task of a chain has its full
    // time from its own start.
    item.StartTime = Dates::ToText(call.Now());
}

// How much this play adds to the task's progress. A spin without a win resets a task for wins in a row. A task for different machines
// counts each machine once.
std::int64_t StepOf(const PlayTally& tally, const QuestItemVO& task, QuestItemTO& item) {
    if (!tally.IsAt(task.TargetGame)) return 0;
    const std::int64_t step = tally.Count(task.TriggerSubtype(), task.TriggerTargetItemId());
    // The negative step takes the progress back to zero: 3 wins so far give a step of -3.
    if (task.TriggerSubtype() == NameOf(PlayGoal::WinsInARow) && tally.IsMiss()) return -item.Progress;
    if (task.TriggerSubtype() != NameOf(PlayGoal::DifferentMachines) || step == 0) return step;
    List<std::string> machines = Text::Split(item.ProgressData, '&', Text::Empties::Drop);
    // `ProgressData` lists the machines counted so far. With "A&B", a play on B adds nothing,
    // while one on C makes it "A&B&C".
    if (machines.Contains(tally.Title())) return 0;
    machines.Add(tally.Title());
    item.ProgressData = Text::Join(machines, "&");
    return step;
}

void AddItem(List<Ptr<StorageItemSTO>>& rewards, const std::string& itemId, std::int64_t amount) {
    // Leaves out empty ids and amounts below 1, so `Prize` can pass its parts without testing them
    // first.
    if (!itemId.empty() && amount > 0) rewards.Add(Create<StorageItemSTO>(StorageItemSTO{itemId, amount}));
}

void AddCard(Call& call, List<Ptr<StorageItemSTO>>& rewards, const std::string& type) {
    if (!type.empty() && type != "None") AddItem(rewards, ScratcherItemId(call, ValueOf<ScratcherTypeEnum>(type)), 1);
}

}

List<Ptr<QuestVO>> QuestRun::Playable(Call& call, bool isForClans, std::int64_t usualBet) {
    const List<std::string> games = OpenGames(call);
    // A task without a target game needs no particular machine. One task on a machine that isn't
    // open is enough to leave out the quest.
    const auto isOpen = [&](const Ptr<Task>& task) { return task->TargetGame.empty() || games.Contains(task->TargetGame); };
    return SizedFor(usualBet, call.Config().Rows<QuestVO>("Quests")).Where([&](const Ptr<QuestVO>& row) {
        return row->IsClanQuest == isForClans && TasksOf(call, *row).All(isOpen);
    });
}

QuestTO QuestRun::Deal(Call& call, const QuestVO& row, std::int64_t end) {
    QuestTO quest{row.Id, int(TaskState::InProgress), Dates::ToText(end), Dates::ToText(call.Now())};
    for (const Ptr<Task>& task : TasksOf(call, row)) {
        const Ptr<QuestItemTO> item = quest.QuestItemsTOs.Add(Create<QuestItemTO>());
        item->AchievementId = task->Id;
        item->AchievementState = TaskState::NotStarted;
        // `QuestItems` names the tasks that start at once. The others stay `NotStarted` until
        // `Add` finishes the task before them.
        if (row.QuestItems.Contains(task->Id)) StartTask(call, *item);
    }
    return quest;
}

Ptr<QuestRun::Task> QuestRun::TaskOf(const QuestItemTO& item) const { return FindTask(call, item.AchievementId); }

QuestRun::Tasks QuestRun::Count(const PlayTally& tally) {
    return Advance([&](const Task& task, QuestItemTO& item) { return StepOf(tally, task, item); });
}

QuestRun::Tasks QuestRun::Advance(const std::function<std::int64_t(const Task&, QuestItemTO&)>& stepOf) {
    Tasks finished;
    // Adds progress only to tasks that are already running, not to those that start here because the one before them is finished.
    for (const Ptr<QuestItemTO>& item : quest.QuestItemsTOs.Where([](const auto& one) { return one->Is(TaskState::InProgress); }))
        if (const Ptr<Task> task = TaskOf(*item)) Add(*item, stepOf(*task, *item), finished);
    // Done once after all tasks have moved, as finishing one may have started another.
    UpdateState();
    return finished;
}

QuestRun::Tasks QuestRun::AdvanceByHand(const std::string& taskId, const std::string& amount) {
    return Advance([&](const Task& task, const QuestItemTO&) -> std::int64_t {
        if (taskId != "all" && taskId != task.Id) return 0;
        // The whole target is used as the step, which is enough whatever the progress so far;
        // `Add` cuts off the excess.
        return amount.empty() ? task.TriggerAmount() : std::stoll(amount);
    });
}

void QuestRun::Add(QuestItemTO& item, std::int64_t step, Tasks& finished) {
    const Ptr<Task> task = TaskOf(item);
    // Saturating, so a huge step stops at the type's limit instead of wrapping round to a negative
    // number. `reached` keeps what goes beyond the target, while the stored progress is capped.
    const std::int64_t reached = Saturate::Add(item.Progress, step);
    item.Progress = std::min(reached, task->TriggerAmount());
    if (reached < task->TriggerAmount()) return;

    // A reward sent to the inbox needs no collecting by the player, so the task skips `Completed`.
    item.AchievementState = task->SendRewardToInbox ? TaskState::Collected : TaskState::Completed;
    finished.Add(task);
    const Ptr<QuestItemTO> next = quest.FindItem(task->NextQuestItemId);
    // A next task that has already started keeps its progress and start time. This also ends the
    // recursion, as each further call needs a task that hasn't started yet.
    if (!next || !next->Is(TaskState::NotStarted)) return;
    StartTask(call, *next);
    // With a target of 10, a progress of 8 and a step of 5, `reached` is 13 and the next task
    // begins with 3. If its own target is 2, it is finished too and can pass on 1.
    if (task->CanOverFlowTarget) Add(*next, reached - task->TriggerAmount(), finished);
}

void QuestRun::Collect(QuestItemTO& item) {
    item.AchievementState = TaskState::Collected;
    UpdateState();
}

void QuestRun::RestartOverdue() {
    for (const Ptr<QuestItemTO>& item : quest.QuestItemsTOs) {
        const Ptr<Task> task = item->Is(TaskState::InProgress) ? TaskOf(*item) : nullptr;
        // A time limit below 1 means that the task has none.
        if (!task || task->TimeLimitMinutes() < 1) continue;
        // The task is overdue from the very moment the limit is reached. It restarts from now, so
        // several missed periods cause a single restart.
        if (call.Now() < Dates::FromText(item->StartTime) + task->TimeLimitMinutes() * Dates::MinuteMs) continue;
        item->Progress = 0;
        StartTask(call, *item);
    }
}

int QuestRun::CountOpen() const {
    // Tasks that haven't started aren't counted, as they open when the one before them is
    // finished.
    return quest.NumberOfQuestItemsWithState(TaskState::InProgress) + quest.NumberOfQuestItemsWithState(TaskState::Completed);
}

void QuestRun::UpdateState() {
    const bool isAllDone = quest.NumberOfCompletedQuestItems() == quest.QuestItemsTOs.Count();
    // When nothing is open any more, the quest ends as `Collected`, or as `Expired` if some task
    // was left undone. While a reward still waits, a quest with all tasks done is `Completed`.
    if (IsOver()) quest.QuestState = int(isAllDone ? TaskState::Collected : TaskState::Expired);
    else quest.QuestState = int(isAllDone ? TaskState::Completed : TaskState::InProgress);
}

List<Ptr<StorageItemSTO>> QuestRun::RewardsOf(const Task& task) const {
    List<Ptr<StorageItemSTO>> rewards = task.Rewards();
    AddCard(call, rewards, task.ScratcherType);
    return rewards;
}

List<Ptr<StorageItemSTO>> QuestRun::Prize(int vipLevel) const {
    const QuestVO& row = Row();
    List<Ptr<StorageItemSTO>> prize;
    AddCard(call, prize, row.ScratcherType);
    AddItem(prize, call.Config().Setting("VipPointsId"), row.VIPPointsForLevel(vipLevel));
    AddItem(prize, HolidayReward().StorageItemId, HolidayReward().AmountToStore);
    AddItem(prize, call.Config().Setting("HolidayEventPointsCurrencyId"), HolidayPoints());
    return prize;
}

std::int64_t QuestRun::HolidayPoints() const {
    // Without a holiday that uses the points this is 0, which `AddItem` then leaves out of the
    // prize.
    return HasHolidayUseFor(call, call.Config().Setting("HolidayEventPointsCurrencyId")) ? Row().HolidayEventPointsGranted : 0;
}

StorageItemSTO QuestRun::HolidayReward() const {
    const QuestVO& row = Row();
    return HasHolidayUseFor(call, row.HolidayRewardItem) ? StorageItemSTO{row.HolidayRewardItem, row.HolidayRewardAmount}
                                                         : StorageItemSTO();
}

}
