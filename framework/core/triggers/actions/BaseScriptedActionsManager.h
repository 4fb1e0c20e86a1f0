#pragma once
#include "framework/core/triggers/actions/IScriptedAction.h"

namespace Com::Velquor::Pelmont {

// Runs actions that rows of the configuration describe, such as opening a window. When one ends, starts the action that its row names as
// the next. The game's subclass makes the object that carries out an action.
class BaseScriptedActionsManager : public Object, public virtual IScriptedActionsManager {
public:
    void Destroy() override { CancelAllExecutions(); }
    bool ExecuteScriptedAction(const Ptr<IScriptedActionVO>& actionVO,
                               const Ptr<IScriptedActionRuntimeParams>& runtimeParams = {}) override;
    void CancelAllExecutions() override;

protected:
    virtual Ptr<IScriptedAction> InstantiateScriptedAction(const Ptr<IScriptedActionVO>& actionVO,
                                                           const Ptr<IScriptedActionRuntimeParams>& runtimeParams) = 0;
    virtual void OnActionStarted(Ref<IScriptedAction> /*scriptedAction*/) {}
    virtual void OnActionCompleted(Ref<IScriptedAction> scriptedAction);

private:
    void Retire(IScriptedAction& action);

    List<Ptr<IScriptedAction>> currentActionsList;
};

}
