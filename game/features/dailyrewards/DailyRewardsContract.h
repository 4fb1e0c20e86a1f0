#pragma once
#include "engine/core/values/TimeSpan.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The rewards that come back by the clock.
class IDailyRewards : public virtual IGameService {
public:
    virtual bool IsAnyReadyToCollect() const = 0;
    virtual TimeSpan TimeUntilNextReward() const = 0;
};

}
