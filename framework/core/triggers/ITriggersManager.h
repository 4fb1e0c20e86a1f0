#pragma once
#include "framework/core/services/IGameService.h"
#include "framework/core/triggers/ITrigger.h"

namespace Com::Velquor::Pelmont {

class ITriggersManager : public virtual IGameService {
public:
    // Makes a trigger, which counts game events of the kind that `triggerVO` names. It counts nothing until its `Start` is called. Returns
    // null if there is no trigger for this kind.
    virtual Ptr<ITrigger> CreateTrigger(const Ptr<ITriggerVO>& triggerVO, std::int64_t currentProgress = 0,
                                        std::string_view currentProgressData = {}) = 0;
    virtual void Pause() = 0;
    virtual void Resume() = 0;
};

}
