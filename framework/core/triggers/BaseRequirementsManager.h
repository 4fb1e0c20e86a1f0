#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/triggers/IRequirementsManager.h"
#include "framework/core/triggers/ITrigger.h"

namespace Com::Velquor::Pelmont {

// Watches each requirement with a trigger, which all callers that wait for this requirement share. A requirement that was met stays met.
class BaseRequirementsManager : public Object, public virtual IRequirementsManager {
public:
    bool MeetsRequirement(const Ptr<IRequirementVO>& requirement, RequirementsCallback callback = {}) override;
    void Destroy() override;

protected:
    virtual void OnRequirementMet(Ref<ITrigger> trigger);

private:
    Dictionary<std::string, Ptr<ITrigger>> ongoingTriggersDic;
    Dictionary<std::string, List<RequirementsCallback>> requirementsListenersDic;
};

}
