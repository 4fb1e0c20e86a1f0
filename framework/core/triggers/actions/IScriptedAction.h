#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"
#include "framework/core/triggers/actions/IScriptedActionVO.h"

namespace Com::Velquor::Pelmont {

// The parameters that a caller adds to those of the action's row.
class IScriptedActionRuntimeParams {
public:
    virtual ~IScriptedActionRuntimeParams() = default;
    virtual const std::string& ScriptedActionTargetId() const = 0;
    virtual int ScriptedActionEndDelayMS() const = 0;
    // Parameters such as "key=value&key=value". They replace those of the row that have the same keys.
    virtual const std::string& ActionRuntimeCustomParams() const = 0;
};

class IScriptedAction;
using ScriptedActionCallback = Delegate<void(Ref<IScriptedAction>)>;

// An action that a row of the configuration describes (`ScriptedActionVO`). The `IScriptedActionsManager` makes and starts it.
class IScriptedAction {
public:
    virtual ~IScriptedAction() = default;
    virtual Ptr<IScriptedActionVO> ScriptedActionVO() const = 0;
    virtual bool Start(ScriptedActionCallback onCompleted, ScriptedActionCallback onStarted = {}) = 0;
    virtual void Destroy() = 0;
};

// Runs actions that the configuration names, such as opening a window.
class IScriptedActionsManager : public virtual IGameService {
public:
    virtual bool ExecuteScriptedAction(const Ptr<IScriptedActionVO>& actionVO,
                                       const Ptr<IScriptedActionRuntimeParams>& runtimeParams = {}) = 0;
    // Cancels all running actions. Actions that are chained to them don't start.
    virtual void CancelAllExecutions() = 0;
};

}
