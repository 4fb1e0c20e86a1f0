#pragma once
#include "backend/slots/PlayTally.h"
#include "game/features/inbox/InboxRecords.h"
#include "game/features/quests/QuestsRecords.h"

#include <functional>

namespace Com::Velquor::Server {

// False after `quest off`.
bool AreQuestsOn(Call& call);

// The rules of one running quest, a player's or a clan's. It changes the record in place, and pays nothing.
class QuestRun {
public:
    using Task = Corvane::QuestItemVO;
    using Tasks = List<Ptr<Task>>;

    // The quests for clans or for single players, without those that need a machine which is closed to the caller. Each comes in the size
    // for that usual bet.
    static List<Ptr<Corvane::QuestVO>> Playable(Call& call, bool isForClans, std::int64_t usualBet);
    // The first task of each line starts now.
    static Corvane::QuestTO Deal(Call& call, const Corvane::QuestVO& row, std::int64_t end);

    QuestRun(Call& call, Corvane::QuestTO& quest) : call(call), quest(quest) {}

    const Corvane::QuestVO& Row() const { return call.Config().Row<Corvane::QuestVO>("Quests", quest.QuestId); }
    Ptr<Task> TaskOf(const Corvane::QuestItemTO& item) const;

    // These two answer the tasks that are finished by it. A task whose reward goes to the inbox is collected at once.
    Tasks Count(const PlayTally& tally);
    Tasks Advance(const std::function<std::int64_t(const Task&, Corvane::QuestItemTO&)>& stepOf);
    // For a command: adds the amount to that task or to "all". Without an amount, finishes them.
    Tasks AdvanceByHand(const std::string& taskId, const std::string& amount);
    void Collect(Corvane::QuestItemTO& item);
    // Begins a task anew if its own time is over, even if he has left the game and not seen it.
    void RestartOverdue();
    // Nothing is left to do or to collect.
    bool IsOver() const { return CountOpen() == 0; }

    // Rewards as the inbox delivers them, scratch cards included.
    List<Ptr<Pelmont::StorageItemSTO>> RewardsOf(const Task& task) const;
    List<Ptr<Pelmont::StorageItemSTO>> Prize(int vipLevel) const;
    // The quest's reward for the holiday that runs; 0 without one.
    std::int64_t HolidayPoints() const;
    Pelmont::StorageItemSTO HolidayReward() const;

private:
    void Add(Corvane::QuestItemTO& item, std::int64_t step, Tasks& finished);
    int CountOpen() const;
    void UpdateState();

    Call& call;
    Corvane::QuestTO& quest;
};

}
