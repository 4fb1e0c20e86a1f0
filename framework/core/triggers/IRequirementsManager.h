#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"
#include "framework/core/triggers/ITriggerVO.h"

namespace Com::Velquor::Pelmont {

using RequirementsCallback = Delegate<void(Ptr<IRequirementVO>)>;

// Tells whether the player meets a requirement, such as a level.
class IRequirementsManager : public virtual IGameService {
public:
    // True if the requirement is met now. If not, `callback` is called once as soon as it is met.
    virtual bool MeetsRequirement(const Ptr<IRequirementVO>& requirement, RequirementsCallback callback = {}) = 0;
};

}
