// The quests of clans. All clans have the same quest at the same time. The play of all members counts, and bots make steady progress.
#include "backend/Dates.h"
#include "backend/DueHook.h"
#include "backend/Schedule.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Bots.h"
#include "backend/slots/UsualBet.h"
#include "engine/core/values/NonZero.h"
#include "framework/services/gateway/BatchRecords.h"
#include "game/features/clanchat/ClanChat.backend.h"
#include "game/features/clans/Clans.backend.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/quests/QuestRun.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

constexpr Schedule ClanQuestRuns{.length = TimeSpan::FromDays(2)};
// The more a clan's bots play (`Bot::zeal`), the sooner they finish a task. If their `zeal` adds up to this, they finish the quest's first
// task just in time. Each later task needs that much more.
constexpr double ZealForFirstTask = 4, ZealForEachFurther = 1.5;

struct ClanQuestLog {
    QuestTO Quest;
    std::int64_t Run = 0, BotsCountedUntil = 0;
    Dictionary<std::string, std::int64_t> Parts; // how much each player has done for each task; the keys come from `PartId`

    FIELDS(ClanQuestLog, void, Quest, Run, BotsCountedUntil, Parts)
};

// The tasks of the latest clan quest for which the player has been paid, even if he was in another clan then. They are stored by their
// places in the quest; the place after the last task stands for the quest's prize.
struct ClanQuestPay {
    bool Has(std::int64_t run, int task) const { return Run > run || (Run == run && Tasks.Contains(task)); }
    void Add(std::int64_t run, int task) {
        if (Run < run) Tasks.Clear();
        Run = run;
        Tasks.Add(task);
    }

    std::int64_t Run = 0;
    List<int> Tasks;

    FIELDS(ClanQuestPay, void, Run, Tasks)
};

// Returns the largest usual bet among the members who aren't away. The quest's tasks are made for this bet, as a high roller could
// otherwise finish the quest with one spin.
std::int64_t LargestUsualBet(Call& call, const Clan& clan) {
    std::int64_t largest = UsualBet(call);
    for (const std::string& id : clan.PlayerIds())
        if (std::optional<Call> member = IsAway(call, clan, id) ? std::nullopt : CallOf(call.Core(), id))
            largest = std::max(largest, UsualBet(*member));
    return largest;
}

class ClanQuest {
public:
    // The quest of the player's clan. Empty if he has no clan, or the clan has no quest.
    static std::optional<ClanQuest> Of(Call& call) {
        const Ptr<Clan> clan = ClanWithQuests(call);
        std::optional<ClanQuest> quest = clan ? std::optional(ClanQuest(call, clan)) : std::nullopt;
        return quest && quest->HasBegun() ? quest : std::nullopt;
    }

    // Adds what the bots have done since the last call, and begins the next quest if it is due.
    static void CatchUp(Call& call) {
        if (const Ptr<Clan> clan = ClanWithQuests(call)) ClanQuest(call, clan).MoveOn();
    }

    Ptr<QuestTO> Record() const { return Create<QuestTO>(log->Quest); }

    ClanQuestsBatchSlice Slice() const {
        const Occurrence next = ClanQuestRuns.Next(call.Now());
        const List<Ptr<QuestVO>> rows = Rows();
        return {Record(), rows.IsEmpty() ? "" : next.Pick(rows)->Id, Dates::ToText(next.start), Dates::ToText(next.end), next.start,
                next.end};
    }

    // Adds what the calling player has just played to the progress of the clan's quest, and notes how much of each task was done by him.
    void Count(const PlayTally& tally) {
        const std::string& playerId = call.Player().Id();
        const auto addProgress = [&](int sign) {
            for (const Ptr<QuestItemTO>& item : log->Quest.QuestItemsTOs)
                log->Parts.Ensure(PartId(playerId, item->AchievementId)) += sign * item->Progress;
        };
        addProgress(-1);
        const QuestRun::Tasks finished = Run().Count(tally);
        addProgress(1);
        Reward(finished, playerId);
    }

    void Reward(const QuestRun::Tasks& finished, const std::string& memberId) {
        if (finished.IsEmpty()) return;
        for (const Ptr<QuestItemVO>& task : finished) PayTask(*task, memberId);
        if (log->Quest.IsAllItemsCollected()) PayQuest(memberId);
        AnnounceClanChange(call, *clan,
                           {.type = ClanUpdateMessageTypeEnum::QuestUpdate, .senderId = memberId, .loadInbox = true, .quest = Record()});
    }

    QuestRun Run() const { return {call, log->Quest}; }

private:
    ClanQuest(Call& call, Ptr<Clan> clan) : call(call), clan(clan), log(call.Core().Store().Shared().Get<ClanQuestLog>(clan->ClanId)) {}

    static Ptr<Clan> ClanWithQuests(Call& call) {
        const Ptr<Clan> clan = AreQuestsOn(call) ? ClanOf(call) : nullptr;
        return clan && call.Config().FlagSetting("IsClanEventsEnabled") ? clan : nullptr;
    }
    bool HasBegun() const { return call.Config().Rows<QuestVO>("Quests").Contains(log->Quest.QuestId); }
    List<Ptr<QuestVO>> Rows() const { return QuestRun::Playable(call, true, LargestUsualBet(call, *clan)); }

    void MoveOn() {
        const Occurrence now = ClanQuestRuns.Latest(call.Now());
        const bool isFirst = !HasBegun();
        if (!isFirst) Reward(CountBots(), {});
        if (!isFirst && log->Run == now.number) return;

        const List<Ptr<QuestVO>> rows = Rows();
        if (rows.IsEmpty()) return;
        *log = {QuestRun::Deal(call, *now.Pick(rows), now.end), now.number, now.start};
        const QuestRun::Tasks finished = CountBots();
        if (isFirst) return; // the clan's first quest: what bots did for it before any player came isn't paid
        AnnounceClanChange(call, *clan, {.type = ClanUpdateMessageTypeEnum::NewQuestStarted, .quest = Record()});
        Reward(finished, {});
    }

    QuestRun::Tasks CountBots() {
        const Occurrence run = ClanQuestRuns.Numbered(log->Run);
        const std::int64_t until = std::min(call.Now() / Dates::MinuteMs * Dates::MinuteMs, run.end), since = log->BotsCountedUntil;
        if (until <= since) return {};
        log->BotsCountedUntil = until;
        if (!AreClanBotsLive(call)) return {};

        const Bots bots(call);
        double zeal = 0;
        for (const Ptr<ClanMemberInfoTO>& member : clan->Members)
            if (const std::optional<Bot> bot = bots.Find(member->PlayerId)) zeal += bot->zeal;
        return Run().Advance([&](const QuestItemVO& task, const QuestItemTO&) {
            const double perRun = double(task.TriggerAmount()) * zeal / (ZealForFirstTask + ZealForEachFurther * PlaceOf(task));
            const auto doneBy = [&](std::int64_t time) {
                return std::int64_t(perRun * double(time - run.start) / double(run.end - run.start));
            };
            return doneBy(until) - doneBy(since);
        });
    }

    int PlaceOf(const QuestItemVO& task) const {
        return log->Quest.QuestItemsTOs.FindIndex([&](const auto& item) { return item->AchievementId == task.Id; });
    }

    // Sends the message to all members who haven't been paid for this task yet, not even by another clan.
    void Pay(int task, const InboxMessageTO& message) const {
        List<std::string> paid;
        for (const std::string& id : clan->PlayerIds())
            if (Player* member = call.Core().Store().Find(id)) {
                if (member->Peek<ClanQuestPay>().Has(log->Run, task)) paid.Add(id);
                else member->Get<ClanQuestPay>()->Add(log->Run, task);
            }
        PostToClan(call, *clan, message, paid);
    }

    static std::string PartId(const std::string& playerId, const std::string& taskId) { return taskId + " " + playerId; }

    // Adds the task's points to the clan, and shares them among the members by how much each has done for it.
    void AddPoints(const QuestItemVO& task, std::int64_t points) {
        for (const std::string& id : clan->PlayerIds())
            clan->GetMemberById(id)->Contribution += points * log->Parts.Get(PartId(id, task.Id)) / NonZero(task.TriggerAmount());
        AddClanXp(call, *clan, {}, points);
    }

    void PayTask(const QuestItemVO& task, const std::string& memberId) {
        InboxMessageTO message{.TemplateId =
                                   task.ScratcherType.empty() ? "ClanQuestItemCoinCollection" : "ClanQuestItemScratcherCollection",
                               .QuestItemId = task.Id,
                               .ScratcherType = task.ScratcherType};
        for (const Ptr<StorageItemSTO>& reward : Run().RewardsOf(task)) {
            if (reward->StorageItemId == call.Config().Setting("ClanXpId")) AddPoints(task, reward->AmountToStore);
            else message.Rewards.Add(reward);
        }
        if (!message.Rewards.IsEmpty()) Pay(PlaceOf(task), message);
        NotifyClanChat(call, *clan, memberId, ChatNotificationTypeEnum::QuestItemComplete, {.AchievementId = task.Id});
    }

    void PayQuest(const std::string& memberId) {
        const QuestVO& row = Run().Row();
        Pay(log->Quest.QuestItemsTOs.Count(),
            {.TemplateId = "ClanQuestCollection", .QuestId = row.Id, .ScratcherType = row.ScratcherType, .Rewards = Run().Prize(0)});
        AddClanXp(call, *clan, {}, LevelRowOf(call, *clan).XpForWholeQuest);
        NotifyClanChat(call, *clan, memberId, ChatNotificationTypeEnum::QuestComplete, {.QuestId = row.Id});
    }

    Call& call;
    Ptr<Clan> clan;
    Ptr<ClanQuestLog> log;
};

void CountPlayForClan(Call& call, const PlayTally& tally) {
    if (std::optional<ClanQuest> quest = ClanQuest::Of(call)) quest->Count(tally);
}

void AddClanQuestSlice(Call& call, BaseBatchResponse& reply) {
    if (const std::optional<ClanQuest> quest = ClanQuest::Of(call)) reply.Slices.Add(quest->Slice());
}

Ptr<QuestTO> ClanQuestRecord(Call& call) {
    const std::optional<ClanQuest> quest = ClanQuest::Of(call);
    return quest ? quest->Record() : nullptr;
}

std::string RunClanQuestCommand(Call& call, const DevCommand::Words& words) {
    std::optional<ClanQuest> quest = ClanQuest::Of(call);
    if (!quest) Throw("The player has no clan quest");
    quest->Reward(quest->Run().AdvanceByHand(words[0], words.At(1)), {});
    return "ok";
}

const PlayHook clanQuestProgress(CountPlayForClan);
const DueHook clanQuestRuns(ClanQuest::CatchUp);
const BatchReplyHook clanQuestSlice(AddClanQuestSlice);
const ClanHook clanQuestInfo({.quest = ClanQuestRecord});
const DevCommand clanQuestCommand("clanquest <task or all> [amount]", RunClanQuestCommand);

}

}
