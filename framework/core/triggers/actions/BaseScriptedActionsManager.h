#pragma once
#include "framework/core/triggers/actions/IScriptedAction.h"

namespace Com::Velquor::Pelmont {

// Runs scripted actions, which are things that rows of the configuration let the game do. When an action ends, starts the one that is
// chained to it. A game derives its own class from this one, to say which class of action runs a row.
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
