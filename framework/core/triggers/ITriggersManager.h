#pragma once
#include "framework/core/services/IGameService.h"
#include "framework/core/triggers/ITrigger.h"

namespace Com::Velquor::Pelmont {

// The game's factory of triggers.
class ITriggersManager : public virtual IGameService {
public:
    // The trigger is not started yet; a row of an unknown kind gives none.
    virtual Ptr<ITrigger> CreateTrigger(const Ptr<ITriggerVO>& triggerVO, std::int64_t currentProgress = 0,
                                        std::string_view currentProgressData = {}) = 0;
    virtual void Pause() = 0;
    virtual void Resume() = 0;
};

}
