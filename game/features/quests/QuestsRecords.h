#pragma once
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/data/economy/SizedVO.h"
#include "game/data/vip/VIPRecords.h"
#include "game/features/quests/QuestItemVO.h"
#include "game/features/scratchers/ScratcherTypeEnum.h"

// The records of quests that client and backend exchange. The backend must not call functions that look up a row or use the present time,
// as these need the client's own tables and clock.
namespace Com::Velquor::Corvane::Backend {

ENUM(QuestTypeEnum, None, Regular, Chained)

// A set of tasks, and the prize for doing them all: a row of "Quests".
struct QuestVO : SizedVO {
    // The VIP points that the quest gives at this VIP level; 0 if the list has no entry for it.
    int VIPPointsForLevel(int level) const;
    QuestTypeEnum TypeEnum() const;
    Backend::ScratcherTypeEnum ScratcherTypeEnum() const;

    // All tasks of the quest: each one in `QuestItems`, followed by the others of its chain. `find` returns the row of a task's id, or null
    // if there is none. No task comes twice, even if a chain leads back to it.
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
    std::string Color;              // the colours of the banner's images, joined by "&"
    std::string Title, Description; // ids of texts
    std::string ThumbId, BannerId;
    std::string HolidayRewardItem;
    std::int64_t HolidayRewardAmount = 0;
    std::string ScratcherType, ScratcherWinType;
    List<std::string> QuestItems; // the quest's tasks; of a chain of tasks, only the first
    std::string VIPPoints;        // how many VIP points the quest brings at each VIP level, joined by "&"
    int HolidayEventPointsGranted = 0;

    FIELDS(QuestVO, SizedVO, IsClanQuest, Type, NextQuestId, Color, Title, Description, ThumbId, BannerId, HolidayRewardItem,
           HolidayRewardAmount, ScratcherType, ScratcherWinType, QuestItems, VIPPoints, HolidayEventPointsGranted)
};

// The player's or clan's progress with one task.
struct QuestItemTO : AchievementTO {
    // Returns the task's row in the configuration. Null if there is no such row.
    Ptr<QuestItemVO> QuestItemVo() const;
    bool IsIdentical(const QuestItemTO& other) const;

    FIELDS(QuestItemTO, AchievementTO)
};

// The running quest of a player or a clan. If `QuestId` is empty, there is none.
struct QuestTO {
    bool IsValidSerialization() const { return !QuestId.empty(); }
    // Null if the table has no such row.
    Ptr<QuestVO> QuestVo() const;
    AchievementStateEnum QuestStateEnum() const { return AchievementStateEnum(QuestState); }
    bool IsIdentical(const QuestTO& other) const;

    // `ExpiryDate` and `StartDate` return `DateTime::MaxValue()` if the record has no such time.
    DateTime ExpiryDate() const;
    DateTime StartDate() const;
    bool IsExpired() const;
    std::int64_t ElapsedTimeMinutes() const;

    Ptr<QuestItemTO> FindItem(std::string_view questItemId) const;
    int NumberOfQuestItemsWithState(AchievementStateEnum state) const;
    // The number of finished tasks, whether or not their rewards are collected.
    int NumberOfCompletedQuestItems() const;
    // Whether the player can't do or collect anything more. The quest is still shown until the next one comes.
    bool IsOver() const { return QuestStateEnum() == AchievementStateEnum::Collected || QuestStateEnum() == AchievementStateEnum::Expired; }
    bool IsAllItemsCollected() const { return NumberOfQuestItemsWithState(AchievementStateEnum::Collected) == QuestItemsTOs.Count(); }

    std::string QuestId;
    int QuestState = 0;
    std::string EndTime, StartTime;
    List<Ptr<QuestItemTO>> QuestItemsTOs; // always in the same order, as `QuestEntity` compares two records task by task

    FIELDS(QuestTO, void, QuestId, QuestState, EndTime, StartTime, QuestItemsTOs)
};

// The player's current quest. It comes with the reply to every batch of requests. If `ActiveQuestTO` is null, the quest has ended.
struct QuestsBatchSlice {
    Ptr<QuestTO> ActiveQuestTO;
    std::string NextQuestId, NextQuestStartTime, NextQuestEndTime;
    // The same times in Unix milliseconds. The backend sends both, and the client reads only the texts.
    std::int64_t NextQuestStartTimeStamp = 0, NextQuestEndTimeStamp = 0;

    FIELDS(QuestsBatchSlice, void, ActiveQuestTO, NextQuestId, NextQuestStartTime, NextQuestEndTime, NextQuestStartTimeStamp,
           NextQuestEndTimeStamp)
};

// The current quest of the player's clan. It comes with the reply to every batch of requests.
struct ClanQuestsBatchSlice {
    Ptr<QuestTO> ActiveClanQuestTO;
    std::string NextClanQuestId, NextClanQuestStartTime, NextClanQuestEndTime;
    std::int64_t NextClanQuestStartTimeStamp = 0, NextClanQuestEndTimeStamp = 0;

    FIELDS(ClanQuestsBatchSlice, void, ActiveClanQuestTO, NextClanQuestId, NextClanQuestStartTime, NextClanQuestEndTime,
           NextClanQuestStartTimeStamp, NextClanQuestEndTimeStamp)
};

// The reply has the task's rewards, and after the last task also the quest's prize. Scratch cards come separately, with the batch reply.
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
