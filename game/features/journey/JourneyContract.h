#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct JourneyEvents {
    static constexpr const char* JourneyRefresh = "JourneyEvent.Refresh";
    static constexpr const char* JourneyClaimAll = "JourneyEvent.ClaimAll";
    static constexpr const char* CompletedPopupViewed = "JourneyEvent.JourneyCompletedPopupViewed";
};

// The map of tasks that a season leads through.
class IJourney : public virtual IGameService {
public:
    // Whether the player is at a location whose time runs. The window also opens after that, for what he has left to claim.
    virtual bool IsJourneyActive() const = 0;
};

}
