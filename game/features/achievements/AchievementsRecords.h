#pragma once
#include "framework/achievements/AchievementRecords.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/CasinoGamesEnum.h"
#include "game/casino/triggers/TriggerVO.h"

namespace Com::Velquor::Corvane::Backend {

// An achievement: something to do, and up to three rewards for it.
struct AchievementVO : TriggerVO, IAchievementVO {
    int DisplayOrder() const override { return DisplayOrder_; }
    const std::string& Title() const override { return Title_; }
    const std::string& Description() const override { return Description_; }
    Ptr<IRequirementVO> RequirementVO() const override;
    // The achievement's rewards 1 to 3, without those that lack an item or an amount.
    List<Ptr<StorageItemSTO>> Rewards() const override;
    const std::string& ThumbSpriteId() const override { return ThumbId; }
    const std::string& Color() const override { return Color_; }
    bool ShowProgress() const override { return ShowProgress_; }
    int TimeLimitMinutes() const override { return TimeLimitMinutes_; }
    CasinoGamesEnum TargetGameEnum() const;

    int DisplayOrder_ = 0;
    std::string Title_, Description_, RequirementId;
    std::string TargetGame; // empty if any machine counts
    std::string GroupId;    // the same for all quest tasks that must be done one after another; empty for a single task
    bool SendRewardToInbox = false;
    int TimeLimitMinutes_ = 0;
    std::string ThumbId, Color_;
    bool ShowProgress_ = false;
    std::string RewardId1, RewardId2, RewardId3;
    int RewardAmount1 = 0, RewardAmount2 = 0, RewardAmount3 = 0;

    FIELDS(AchievementVO, TriggerVO, DisplayOrder_, Title_, Description_, RequirementId, TargetGame, GroupId, SendRewardToInbox,
           TimeLimitMinutes_, ThumbId, Color_, ShowProgress_, RewardId1, RewardAmount1, RewardId2, RewardAmount2, RewardId3, RewardAmount3)
};

struct AchievementTO : BaseAchievementTO {
    // The achievement's row in the config; null if there is none.
    Ptr<Backend::AchievementVO> AchievementVO() const;

    FIELDS(AchievementTO, BaseAchievementTO)
};

struct UpdateAchievementServiceResponse : BaseServiceResponse {
    Ptr<Backend::AchievementTO> AchievementTO;

    FIELDS(UpdateAchievementServiceResponse, BaseServiceResponse, AchievementTO)
};

struct CollectAchievementServiceResponse : UpdateAchievementServiceResponse {
    List<Ptr<StorageItemSTO>> Rewards;

    FIELDS(CollectAchievementServiceResponse, UpdateAchievementServiceResponse, Rewards)
};

}
