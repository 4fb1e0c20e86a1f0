// The quests of single players. There are a few each day, one after another. When a quest ends, the rewards that the player hasn't
// collected go to his inbox.
#include "backend/Dates.h"
#include "backend/DueHook.h"
#include "backend/Launches.h"
#include "backend/Schedule.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/dev/FeatureSwitch.h"
#include "backend/players/Account.h"
#include "backend/slots/UsualBet.h"
#include "framework/core/economy/RewardRecords.h"
#include "framework/services/gateway/BatchRecords.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/quests/QuestRun.backend.h"
#include "game/features/scratchers/Scratchers.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr Schedule QuestDays{.length = TimeSpan::FromDays(1)};
constexpr int QuestsPerDay = 3;
// How long a finished quest stays until the next one comes, and how much time a new quest has at least.
constexpr std::int64_t QuestPauseMs = Dates::MinuteMs, ShortestQuestMs = 3 * Dates::HourMs;
constexpr int KnownGames = 10;

const FeatureSwitch questSwitch("quest");

struct QuestLog {
    QuestTO Quest;
    std::int64_t Day = 0, End = 0;
    int DealtThatDay = 0;
    bool IsSettled = false;
    // For each launch of the game, by its id: the id of the quest that it shows. If that isn't the present one, `AnnounceNew` makes the
    // client drop it.
    Dictionary<std::string, std::string> Shown;

    FIELDS(QuestLog, void, Quest, Day, End, DealtThatDay, IsSettled, Shown)
};

// The calling player's current quest. It also chooses the next one.
class QuestBook {
public:
    explicit QuestBook(Call& call) : call(call), log(call.Player().Get<QuestLog>()), run(call, log->Quest) {
        if (HasQuest() && !call.Config().Rows<QuestVO>("Quests").Contains(log->Quest.QuestId)) {
            log->Quest = {};
            log->End = 0;
        }
    }

    void CatchUp() {
        if (call.Now() >= log->End) {
            PostUncollected();
            if (const Ptr<QuestVO> next = Next()) Deal(*next);
        }
        if (HasQuest()) {
            run.RestartOverdue();
            SettleByInbox();
        }
    }

    void Deal(const QuestVO& row) {
        const Occurrence day = DayOfDeal(call.Now());
        log->DealtThatDay = day.number == log->Day ? log->DealtThatDay + 1 : 1;
        log->Day = day.number;
        log->End = day.end;
        log->Quest = QuestRun::Deal(call, row, day.end);
        log->IsSettled = false;
    }

    template <class Step> void Advance(Step step) {
        if (!HasQuest()) return;
        for (const Ptr<QuestItemVO>& task : step(run))
            if (task->SendRewardToInbox) Post(run.RewardsOf(*task));
        SettleByInbox();
    }

    // Pays the task's reward. If it has already gone to the inbox, the reply has no reward but is no error.
    CollectQuestItemServiceResponse Collect(const std::string& questItemId) {
        CollectQuestItemServiceResponse reply;
        const Ptr<QuestItemTO> item = log->Quest.FindItem(questItemId);
        if (!item) return reply;
        if (!item->IsAchieved()) throw Refusal("That task is not done");
        if (item->Is(AchievementStateEnum::Completed)) {
            const Ptr<QuestItemVO> task = run.TaskOf(*item);
            run.Collect(*item);
            reply.Rewards = task->Rewards();
            for (const auto& card : GrantWithScratchers(call, run.RewardsOf(*task), ScratcherWinSourceEnum::QuestItem))
                reply.ScratcherVoId = card->ScratcherVoId;
            if (Settle()) PayPrize(reply);
        }
        reply.QuestTO = Create<QuestTO>(log->Quest);
        return reply;
    }

    // Adds an empty quest to the reply if a new quest has begun, as the client takes a new quest only after it has dropped the old one.
    void AnnounceNew(OtherMembers& news) {
        if (!HasQuest()) return;
        const std::string& id = log->Quest.QuestId;
        const std::string before = std::exchange(log->Shown.Ensure(LatestLaunch(call.Player())), id);
        if (log->Shown.Count() > KnownGames) log->Shown.Remove(log->Shown.Keys().First());
        if (!before.empty() && before != id) news.Add(SliceOf(QuestTO(), id, Dates::FromText(log->Quest.StartTime), log->End));
    }

    QuestsBatchSlice Slice() const {
        if (!HasQuest()) return {};
        const Ptr<QuestVO> next = Next();
        return SliceOf(log->Quest, next ? next->Id : "", log->End, DayOfDeal(log->End).end);
    }

    void EndAt(std::int64_t end) { log->Quest.EndTime = Dates::ToText(log->End = end); }

private:
    static QuestsBatchSlice SliceOf(const QuestTO& active, const std::string& nextId, std::int64_t start, std::int64_t end) {
        return {Create<QuestTO>(active), nextId, Dates::ToText(start), Dates::ToText(end), start, end};
    }
    static Occurrence DayOfDeal(std::int64_t time) { return QuestDays.Latest(time + ShortestQuestMs); }
    bool HasQuest() const { return log->Quest.IsValidSerialization(); }

    // The quest that the present one names as `NextQuestId`, if the player can play it; otherwise the quest in the table's next row.
    Ptr<QuestVO> Next() const {
        const List<Ptr<QuestVO>> rows = QuestRun::Playable(call, false, UsualBet(call));
        const auto placeOf = [&](const std::string& kind) {
            return rows.FindIndex([&](const Ptr<QuestVO>& row) { return row->Kind() == kind; });
        };
        if (!HasQuest()) return rows.At(0);
        if (const int named = placeOf(run.Row().NextQuestId); named >= 0) return rows[named];
        return rows.At(placeOf(run.Row().Kind()) + 1, rows.At(0));
    }

    // If the quest has just ended, sets when the next one begins: after a minute or, if it was the day's last quest, with the next day of
    // quests. That begins three hours before midnight, so that no quest is too short. Returns whether the caller must pay the quest's
    // prize, as all tasks were done.
    bool Settle() {
        if (!run.IsOver() || std::exchange(log->IsSettled, true)) return false;
        const std::int64_t soon = (call.Now() + QuestPauseMs) / 1000 * 1000;
        EndAt(log->DealtThatDay < QuestsPerDay ? soon : std::max(soon, log->End - ShortestQuestMs));
        return log->Quest.IsAllItemsCollected();
    }

    void PayPrize(CollectQuestItemServiceResponse& reply) {
        const int vipLevel = Account(call).VipLevel();
        GrantWithScratchers(call, run.Prize(vipLevel), ScratcherWinSourceEnum::QuestComplete);
        reply.VIPPointsRewarded = run.Row().VIPPointsForLevel(vipLevel);
        reply.VIPStatusTO = Account(call).VipStatus();
        reply.HolidayEventPointsRewarded = int(run.HolidayPoints());
        reply.HolidayRewardType = run.HolidayReward().StorageItemId;
        reply.HolidayRewardAmount = run.HolidayReward().AmountToStore;
    }

    void SettleByInbox() {
        if (Settle()) Post(run.Prize(Account(call).VipLevel()));
    }

    void PostUncollected() {
        if (!HasQuest()) return;
        for (const Ptr<QuestItemTO>& item : log->Quest.QuestItemsTOs) {
            const Ptr<QuestItemVO> task = item->Is(AchievementStateEnum::Completed) ? run.TaskOf(*item) : nullptr;
            if (task) {
                run.Collect(*item);
                Post(run.RewardsOf(*task));
            }
        }
        SettleByInbox();
    }

    // Sends the rewards to the inbox. Each quest has only one message there: if it hasn't been collected yet, the rewards are added to it.
    void Post(const List<Ptr<StorageItemSTO>>& rewards) {
        if (rewards.IsEmpty()) return;
        InboxMessageTO message = TakeBackQuestMessage(call, log->Quest.QuestId);
        for (const Ptr<StorageItemSTO>& reward : rewards) AddReward(message.Rewards, *reward);
        const std::string& coinsId = call.Config().Setting("RegularCurrencyId");
        const auto coins = message.Rewards.Find([&](const auto& reward) { return reward->StorageItemId == coinsId; });
        message.Title = run.Row().Title;
        message.Description = coins ? "InboxQuestRewardCollectionDescription" : "InboxQuestPrizeDescription";
        message.RewardAmount = coins ? coins->AmountToStore : 0;
        PostToInbox(call, std::move(message));
    }

    Call& call;
    const Ptr<QuestLog> log;
    QuestRun run;
};

void CountPlayForQuest(Call& call, const PlayTally& tally) {
    if (AreQuestsOn(call)) QuestBook(call).Advance([&](QuestRun& run) { return run.Count(tally); });
}

void AnnounceNewQuest(Call& call, OtherMembers& news) {
    if (AreQuestsOn(call)) QuestBook(call).AnnounceNew(news);
}

void AddQuestSlice(Call& call, BaseBatchResponse& reply) {
    if (AreQuestsOn(call)) reply.Slices.Add(QuestBook(call).Slice());
}

CollectQuestItemServiceResponse CollectQuestItem(Call& call, const std::string& questItemId) {
    return QuestBook(call).Collect(questItemId);
}

// The client sends this request only to get a batch reply, which always has the current quest.
BaseServiceResponse CheckForNewQuest(Call&) { return {}; }

std::string RunQuestCommand(Call& call, const DevCommand::Words& words) {
    if (questSwitch.TryTurn(call, words[0])) return "ok";
    if (words[0] == "deal") {
        QuestBook(call).Deal(call.Config().Row<QuestVO>("Quests", words[1]));
    } else if (words[0] == "end") {
        QuestBook(call).EndAt((call.Now() / 1000 + std::stoll(words[1])) * 1000);
    } else if (words[0] == "do") {
        QuestBook(call).Advance([&](QuestRun& run) { return run.AdvanceByHand(words[1], words.At(2)); });
    } else {
        Throw("That is nothing to do to a quest");
    }
    return "ok";
}

const ServiceMethod questMethods[] = {{"questService/checkForNewQuest", CheckForNewQuest},
                                      {"questService/collectQuestItem", CollectQuestItem, RunsOnce}};
const PlayHook questProgress(CountPlayForQuest);
const DueHook nextQuest([](Call& call) {
    if (AreQuestsOn(call)) QuestBook(call).CatchUp();
});
const NewsHook newQuest(AnnounceNewQuest);
const BatchReplyHook questSlice(AddQuestSlice);
const DevCommand questCommand("quest deal <row> | do <task or all> [amount] | end <in seconds> | on | off", RunQuestCommand);

}

bool AreQuestsOn(Call& call) { return !questSwitch.IsOff(call); }

}
