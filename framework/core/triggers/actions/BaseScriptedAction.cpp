/*
 * Merges the parameters of an action's row with those of the caller, then runs the action and
 * reports back through two callbacks. The constructor fills the dictionary, so a subclass can read
 * its parameters as soon as `ExecuteAction` runs. `Start` stores both callbacks first, because the
 * action may begin and even end inside that call.
 */
#include "framework/core/triggers/actions/BaseScriptedAction.h"

namespace Com::Velquor::Pelmont {

BaseScriptedAction::BaseScriptedAction(Ptr<IScriptedActionVO> row, Ptr<IScriptedActionRuntimeParams> runtime) : actionVO(std::move(row)) {
    if (!actionVO) {
        GameEngine::LogMissingArgument("actionVO");
        return;
    }
    runtimeParams = std::move(runtime);
    // The row is read first, so that a runtime pair with the same key overwrites its value.
    ReadParams(actionVO->ScriptedActionCustomParams(), "Invalid extra params for scripted action [{0}]");
    if (runtimeParams) ReadParams(runtimeParams->ActionRuntimeCustomParams(), "Invalid runtime params for scripted action [{0}]");
}

void BaseScriptedAction::ReadParams(std::string_view pairs, const char* errorFormat) {
    for (const std::string& pair : StringExtensions::TrimSplit(pairs, '&')) {
        // " Delay = 5" is stored as "delay" with the value "5". "a=b=c" splits into three pieces,
        // so it is logged and skipped.
        const List<std::string> pieces = Text::Split(pair, '=');
        if (pieces.Count() == 2) processedParamsDic.Set(Text::ToLower(Text::TrimView(pieces[0])), Text::Trim(pieces[1]));
        else GameEngine::LogError(errorFormat, actionVO->VOId());
    }
}

bool BaseScriptedAction::Start(ScriptedActionCallback onCompleted, ScriptedActionCallback onStarted) {
    // Copied now, because `Destroy` may run inside `ExecuteAction` and clear `actionVO`, and the
    // error below still needs the id.
    const std::string id = actionVO ? actionVO->VOId() : "";
    onActionCompletedCallback = std::move(onCompleted);
    onActionStartedCallback = std::move(onStarted);
    if (ExecuteAction()) return true;
    GameEngine::LogError("Failed to execute scripted action [{0}].", id);
    return false;
}

void BaseScriptedAction::Destroy() {
    actionVO = nullptr;
    onActionCompletedCallback = {};
    onActionStartedCallback = {};
}

void BaseScriptedAction::OnExecutionStarted() { onActionStartedCallback(Ref<BaseScriptedAction>(this)); }
void BaseScriptedAction::OnExecutionEnded() { onActionCompletedCallback(Ref<BaseScriptedAction>(this)); }

}
