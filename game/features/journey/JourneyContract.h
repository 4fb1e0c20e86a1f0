#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The map of tasks that a season leads through.
class IJourney : public virtual IGameService {
public:
    virtual bool IsJourneyActive() const = 0;
};

}
