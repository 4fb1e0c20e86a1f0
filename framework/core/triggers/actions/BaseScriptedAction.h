#pragma once
#include "framework/core/extensions/StringExtensions.h"
#include "framework/core/triggers/actions/IScriptedAction.h"

namespace Com::Velquor::Pelmont {

// Holds the parameters that a caller gives when it starts an action.
class BaseScriptedActionRuntimeParams : public virtual IScriptedActionRuntimeParams {
public:
    explicit BaseScriptedActionRuntimeParams(std::string_view targetId = {}, int endDelayMS = 0, std::string_view customParams = {})
        : targetId(targetId), endDelayMS(endDelayMS), customParams(customParams) {}

    const std::string& ScriptedActionTargetId() const override { return targetId; }
    int ScriptedActionEndDelayMS() const override { return endDelayMS; }
    const std::string& ActionRuntimeCustomParams() const override { return customParams; }

private:
    std::string targetId;
    int endDelayMS;
    std::string customParams;
};

// The base class of all actions that the game's data can start. A subclass does its work in ExecuteAction. It must call OnExecutionStarted
// when it begins, and OnExecutionEnded when it is done.
class BaseScriptedAction : public Object, public virtual IScriptedAction {
public:
    explicit BaseScriptedAction(Ptr<IScriptedActionVO> row, Ptr<IScriptedActionRuntimeParams> runtime = {});

    Ptr<IScriptedActionVO> ScriptedActionVO() const override { return actionVO; }
    bool Start(ScriptedActionCallback onCompleted, ScriptedActionCallback onStarted = {}) override;
    void Destroy() override;

    // Returns a parameter of the action, or the default if it is missing or empty. The key may be in upper or lower case.
    template <class T> T GetProcessedParam(std::string_view key, T defaultValue = T()) const {
        const std::string* text = processedParamsDic.Find(Text::ToLower(key));
        return text && !text->empty() ? StringExtensions::StringToTypeValue<T>(*text) : defaultValue;
    }

protected:
    virtual bool ExecuteAction() = 0;
    virtual void OnExecutionStarted();
    virtual void OnExecutionEnded();

    Ptr<IScriptedActionRuntimeParams> runtimeParams;

private:
    void ReadParams(std::string_view pairs, const char* errorFormat);

    ScriptedActionCallback onActionCompletedCallback;
    ScriptedActionCallback onActionStartedCallback;
    Dictionary<std::string, std::string> processedParamsDic;
    Ptr<IScriptedActionVO> actionVO;
};

}
