#pragma once
#include "engine/core/values/TimeSpan.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The daily rewards: each is ready again some hours after it was collected.
class IDailyRewards : public virtual IGameService {
public:
    virtual bool IsAnyReadyToCollect() const = 0;
    virtual TimeSpan TimeUntilNextReward() const = 0;
};

}
