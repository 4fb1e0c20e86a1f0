#pragma once
#include "engine/core/values/TimeSpan.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct DailyBonusEvents {
    static constexpr const char* OnBonusClaimed = "DailyBonusEvent.OnBonusClaimed";
};

// The rewards that come back by the clock.
class IDailyRewards : public virtual IGameService {
public:
    virtual bool IsAnyRewardReady() const = 0;
    virtual TimeSpan TimeUntilNextReward() const = 0;
};

}
