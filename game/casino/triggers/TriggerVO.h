#pragma once
#include "framework/core/triggers/ITriggerVO.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The base of configuration rows that say what a trigger counts, and up to which number. One such row is a task of a quest.
struct TriggerVO : BaseValueObject, virtual ITriggerVO {
    TriggerTypesEnum TriggerTypeEnum() const override;
    const std::string& TriggerSubtype() const override { return TriggerSubtype_; }
    List<std::string> TriggerTargetItemId() const override;
    std::int64_t TriggerAmount() const override { return TriggerAmount_; }
    std::string TriggerString() const override;
    bool IsIncrementCount() const override { return IsIncrementCount_; }

    std::string TriggerType, TriggerSubtype_;
    std::int64_t TriggerAmount_ = 0;
    std::string TriggerTargetItemId_; // ids joined by "&", or "ANY"
    bool IsIncrementCount_ = false;

    FIELDS(TriggerVO, BaseValueObject, TriggerType, TriggerSubtype_, TriggerAmount_, TriggerTargetItemId_, IsIncrementCount_)
};

struct GlobalTriggerVO : TriggerVO {
    FIELDS(GlobalTriggerVO, TriggerVO)
};

struct RequirementVO : TriggerVO, IRequirementVO {
    FIELDS(RequirementVO, TriggerVO)
};

}
