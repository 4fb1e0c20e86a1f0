#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"
#include "framework/core/triggers/ITriggerVO.h"

namespace Com::Velquor::Pelmont {

using RequirementsCallback = Delegate<void(Ptr<IRequirementVO>)>;

// Knows whether the player has come far enough for something.
class IRequirementsManager : public virtual IGameService {
public:
    // True when the requirement is met now. Only otherwise is the callback kept, and called once when it becomes met.
    virtual bool MeetsRequirement(const Ptr<IRequirementVO>& requirement, RequirementsCallback callback = {}) = 0;
};

}
