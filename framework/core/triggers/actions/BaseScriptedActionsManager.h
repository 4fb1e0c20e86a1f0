#pragma once
#include "framework/core/triggers/actions/IScriptedAction.h"

namespace Com::Velquor::Pelmont {

// Keeps actions while they run, and then starts the action that is chained to them. A game that uses actions derives from this class to say
// which class runs which row.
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
