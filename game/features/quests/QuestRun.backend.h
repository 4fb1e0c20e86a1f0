#pragma once
#include "backend/slots/PlayTally.h"
#include "game/features/inbox/InboxRecords.h"
#include "game/features/quests/QuestsRecords.h"

#include <functional>

namespace Com::Velquor::Server {

// Whether the player gets quests at all. The developers' command `quest off` switches them off.
bool AreQuestsOn(Call& call);

// The rules of one running quest, a player's or a clan's. It updates the record `quest`, but the caller must pay the rewards.
class QuestRun {
public:
    using Task = Corvane::QuestItemVO;
    using Tasks = List<Ptr<Task>>;

    // All quests for clans or all for single players, in the size that suits `usualBet`. Leaves out quests that need a machine which the
    // calling player can't open yet.
    static List<Ptr<Corvane::QuestVO>> Playable(Call& call, bool isForClans, std::int64_t usualBet);
    // Makes the record of a new quest. The first task of each chain, and all tasks outside chains, start now.
    static Corvane::QuestTO Deal(Call& call, const Corvane::QuestVO& row, std::int64_t end);

    QuestRun(Call& call, Corvane::QuestTO& quest) : call(call), quest(quest) {}

    const Corvane::QuestVO& Row() const { return call.Config().Row<Corvane::QuestVO>("Quests", quest.QuestId); }
    Ptr<Task> TaskOf(const Corvane::QuestItemTO& item) const;

    // These two add progress, and return the tasks that are finished by it. A task whose reward goes to the inbox counts as collected at
    // once.
    Tasks Count(const PlayTally& tally);
    Tasks Advance(const std::function<std::int64_t(const Task&, Corvane::QuestItemTO&)>& stepOf);
    // For the commands `quest do` and `clanquest`: adds `amount` to the progress of one task, or of all tasks if `taskId` is "all". If
    // `amount` is empty, finishes them.
    Tasks AdvanceByHand(const std::string& taskId, const std::string& amount);
    void Collect(Corvane::QuestItemTO& item);
    // Starts each task again whose time limit has passed. This also happens while the player isn't in the game.
    void RestartOverdue();
    // Whether no task can be done or collected any more.
    bool IsOver() const { return CountOpen() == 0; }

    // `RewardsOf` returns what the player gets for a finished task, and `Prize` what he gets besides for the whole quest. Both include
    // scratch cards, which `Task::Rewards` leaves out.
    List<Ptr<Pelmont::StorageItemSTO>> RewardsOf(const Task& task) const;
    List<Ptr<Pelmont::StorageItemSTO>> Prize(int vipLevel) const;
    // The points that the quest gives for the current holiday event; 0 if there is none.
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
