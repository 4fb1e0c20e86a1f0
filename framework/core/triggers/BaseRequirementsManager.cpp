/*
 * Answers at once whether a requirement is met, and otherwise keeps the callback until its trigger
 * is satisfied. Triggers and waiting callbacks are stored under the requirement's id, so later
 * calls with that id find the running trigger.
 */
#include "framework/core/triggers/BaseRequirementsManager.h"
#include "framework/core/GameEngine.h"
#include "framework/core/triggers/ITriggersManager.h"

namespace Com::Velquor::Pelmont {

bool BaseRequirementsManager::MeetsRequirement(const Ptr<IRequirementVO>& requirement, RequirementsCallback callback) {
    const std::string id = requirement->VOId();
    if (!ongoingTriggersDic.Contains(id)) {
        const Ptr<ITrigger> created = GameEngine::GetService<ITriggersManager>()->CreateTrigger(requirement);
        // The trigger is stored only after a successful start, so a failed one is tried again on
        // the next call.
        if (!created || !created->Start()) {
            GameEngine::LogError("Failed to check requirement [{0}] due to trigger creation error.", id);
            return false;
        }
        ongoingTriggersDic.Set(id, created);
    }

    const Ptr<ITrigger> trigger = ongoingTriggersDic[id];
    // A trigger can be satisfied by its own start. The callback is then neither kept nor called,
    // and the caller must act on the result.
    if (trigger->IsSatisfied()) return true;
    requirementsListenersDic.Ensure(id).Add(std::move(callback));
    trigger->AddTriggerListener({this, &BaseRequirementsManager::OnRequirementMet});
    return false;
}

void BaseRequirementsManager::OnRequirementMet(Ref<ITrigger> trigger) {
    const Ptr<IRequirementVO> requirement = Cast<IRequirementVO>(trigger->TriggerVO());
    // Mere progress also arrives here and is ignored.
    if (!trigger->IsSatisfied() || !requirement || !requirementsListenersDic.Contains(requirement->VOId())) return;

    const List<RequirementsCallback> callbacks = requirementsListenersDic[requirement->VOId()];
    // Removed before the calls, so that another report from the trigger can't call the same
    // callbacks twice.
    requirementsListenersDic.Remove(requirement->VOId());
    for (const RequirementsCallback& callback : callbacks) callback(requirement);
}

void BaseRequirementsManager::Destroy() {
    requirementsListenersDic.Clear();
    for (const auto& [id, trigger] : std::exchange(ongoingTriggersDic, {})) trigger->Destroy();
}

}
