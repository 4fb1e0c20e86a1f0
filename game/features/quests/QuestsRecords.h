#pragma once
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/data/economy/SizedVO.h"
#include "game/data/vip/VIPRecords.h"
#include "game/features/quests/QuestItemVO.h"
#include "game/features/scratchers/ScratcherTypeEnum.h"

// What client and backend both know of quests. Whatever looks up a row or asks the time is for the client alone.
namespace Com::Velquor::Corvane::Backend {

ENUM(QuestTypeEnum, None, Regular, Chained)

// A set of tasks, and the prize for doing them all: a row of "Quests".
struct QuestVO : SizedVO {
    // 0 for a level that has no entry.
    int VIPPointsForLevel(int level) const;
    QuestTypeEnum TypeEnum() const;
    Backend::ScratcherTypeEnum ScratcherTypeEnum() const;

    // All tasks, line by line. A chain ends before a row that `find` does not have, or that has come already.
    template <class Find> List<Ptr<QuestItemVO>> OrderedQuestItemVOs(Find find) const {
        List<Ptr<QuestItemVO>> tasks;
        for (const std::string& first : QuestItems)
            for (Ptr<QuestItemVO> task = find(first); task && !tasks.Contains(task);) {
                tasks.Add(task);
                task = task->IsLastOfChain() ? nullptr : find(task->NextQuestItemId);
            }
        return tasks;
    }

    bool IsClanQuest = false;
    std::string Type, NextQuestId;
    std::string Color;              // of the banner's images, joined by "&"
    std::string Title, Description; // the ids of texts
    std::string ThumbId, BannerId;
    std::string HolidayRewardItem;
    std::int64_t HolidayRewardAmount = 0;
    std::string ScratcherType, ScratcherWinType;
    List<std::string> QuestItems; // the first task of each line
    std::string VIPPoints;        // for each VIP level, joined by "&"
    int HolidayEventPointsGranted = 0;

    FIELDS(QuestVO, SizedVO, IsClanQuest, Type, NextQuestId, Color, Title, Description, ThumbId, BannerId, HolidayRewardItem,
           HolidayRewardAmount, ScratcherType, ScratcherWinType, QuestItems, VIPPoints, HolidayEventPointsGranted)
};

// How far one task of a quest has come.
struct QuestItemTO : AchievementTO {
    // Empty when there is no such row.
    Ptr<QuestItemVO> QuestItemVo() const;
    bool IsIdentical(const QuestItemTO& other) const;

    FIELDS(QuestItemTO, AchievementTO)
};

// A quest that runs for a player or a clan. One without an id stands for none.
struct QuestTO {
    bool IsValidSerialization() const { return !QuestId.empty(); }
    // Empty when there is no such row.
    Ptr<QuestVO> QuestVo() const;
    AchievementStateEnum QuestStateEnum() const { return AchievementStateEnum(QuestState); }
    bool IsIdentical(const QuestTO& other) const;

    // Both are the largest date when the record has none.
    DateTime ExpiryDate() const;
    DateTime StartDate() const;
    bool IsExpired() const;
    std::int64_t ElapsedTimeMinutes() const;

    Ptr<QuestItemTO> FindItem(std::string_view questItemId) const;
    int NumberOfQuestItemsWithState(AchievementStateEnum state) const;
    // Whether collected or not.
    int NumberOfCompletedQuestItems() const;
    // Nothing is left to do or to collect. It stays until the next one comes.
    bool IsOver() const { return QuestStateEnum() == AchievementStateEnum::Collected || QuestStateEnum() == AchievementStateEnum::Expired; }
    bool IsAllItemsCollected() const { return NumberOfQuestItemsWithState(AchievementStateEnum::Collected) == QuestItemsTOs.Count(); }

    std::string QuestId;
    int QuestState = 0;
    std::string EndTime, StartTime;
    List<Ptr<QuestItemTO>> QuestItemsTOs; // always in the same order

    FIELDS(QuestTO, void, QuestId, QuestState, EndTime, StartTime, QuestItemsTOs)
};

// Part of every batch reply. An absent quest takes away the one that the player had.
struct QuestsBatchShare {
    Ptr<QuestTO> ActiveQuestTO;
    std::string NextQuestId, NextQuestStartTime, NextQuestEndTime;
    std::int64_t NextQuestStartTimeStamp = 0, NextQuestEndTimeStamp = 0; // the same in Unix milliseconds, not read

    FIELDS(QuestsBatchShare, void, ActiveQuestTO, NextQuestId, NextQuestStartTime, NextQuestEndTime, NextQuestStartTimeStamp,
           NextQuestEndTimeStamp)
};

// The quests of the player's clan, as part of every batch reply.
struct ClanQuestsBatchShare {
    Ptr<QuestTO> ActiveClanQuestTO;
    std::string NextClanQuestId, NextClanQuestStartTime, NextClanQuestEndTime;
    std::int64_t NextClanQuestStartTimeStamp = 0, NextClanQuestEndTimeStamp = 0;

    FIELDS(ClanQuestsBatchShare, void, ActiveClanQuestTO, NextClanQuestId, NextClanQuestStartTime, NextClanQuestEndTime,
           NextClanQuestStartTimeStamp, NextClanQuestEndTimeStamp)
};

// The task's rewards; with the last task, those of the quest too. Scratch cards come with the batch.
struct CollectQuestItemServiceResponse : BaseServiceResponse {
    Ptr<Backend::QuestTO> QuestTO;
    List<Ptr<StorageItemSTO>> Rewards;
    std::string ScratcherVoId;
    Ptr<Backend::VIPStatusTO> VIPStatusTO;
    int VIPPointsRewarded = 0, HolidayEventPointsRewarded = 0;
    std::string HolidayRewardType;
    std::int64_t HolidayRewardAmount = 0;

    FIELDS(CollectQuestItemServiceResponse, BaseServiceResponse, QuestTO, Rewards, ScratcherVoId, VIPStatusTO, VIPPointsRewarded,
           HolidayEventPointsRewarded, HolidayRewardType, HolidayRewardAmount)
};

}
