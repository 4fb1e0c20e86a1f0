/*
 * Keeps the running actions in a list from just before their start until they end, fail or are
 * cancelled. An action reports its end to `OnActionCompleted`, which starts the chained action, if
 * there is one, and then retires the finished one.
 */
#include "framework/core/triggers/actions/BaseScriptedActionsManager.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

bool BaseScriptedActionsManager::ExecuteScriptedAction(const Ptr<IScriptedActionVO>& actionVO,
                                                       const Ptr<IScriptedActionRuntimeParams>& runtimeParams) {
    const Ptr<IScriptedAction> action = InstantiateScriptedAction(actionVO, runtimeParams);
    if (!action) {
        GameEngine::LogError("Failed to instantiate a scripted action for [{0}]", actionVO ? actionVO->VOId() : "");
        return false;
    }
    // The action may end inside `Start`, so it must be in the list before that.
    currentActionsList.Add(action);
    if (action->Start({this, &BaseScriptedActionsManager::OnActionCompleted}, {this, &BaseScriptedActionsManager::OnActionStarted}))
        return true;
    // The local `action` still holds the object, so it outlives its removal from the list.
    Retire(*action);
    return false;
}

void BaseScriptedActionsManager::CancelAllExecutions() {
    // The list is emptied before the first `Destroy`, so the loop walks a separate list that calls
    // back into this manager can't change.
    for (const Ptr<IScriptedAction>& action : std::exchange(currentActionsList, {})) action->Destroy();
}

void BaseScriptedActionsManager::OnActionCompleted(Ref<IScriptedAction> scriptedAction) {
    if (!scriptedAction) return GameEngine::LogMissingArgument("scriptedAction");
    // The row must be read before `Retire`, since `Destroy` may clear it. The chained action gets
    // no runtime parameters.
    if (const Ptr<IScriptedActionVO> next = scriptedAction->ScriptedActionVO()->ChainedScriptedAction()) ExecuteScriptedAction(next);
    // Starting the next action may have cancelled and released this one, so the reference is
    // tested again.
    if (scriptedAction) Retire(*scriptedAction);
}

void BaseScriptedActionsManager::Retire(IScriptedAction& action) {
    action.Destroy();
    currentActionsList.RemoveAll([&](const Ptr<IScriptedAction>& running) { return running.Get() == &action; });
}

}
