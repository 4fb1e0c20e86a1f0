#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct JourneyEvents {
    static constexpr const char* JourneyRefresh = "JourneyEvent.Refresh";
    static constexpr const char* JourneyClaimAll = "JourneyEvent.ClaimAll";
    static constexpr const char* CompletedPopupViewed = "JourneyEvent.JourneyCompletedPopupViewed";
};

// The journey: a map of tasks, with a new season every two weeks.
class IJourney : public virtual IGameService {
public:
    // Whether there is still time for the player's current task. If not, the journey's window still opens, so that he can claim his
    // rewards.
    virtual bool IsJourneyActive() const = 0;
};

}
