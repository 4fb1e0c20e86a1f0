/*
 * Takes the game from one module to the next through a chain of callbacks. TransitionToModule
 * checks the request, stores the target and asks the current module to leave;
 * OnModuleTransitionOutSuccess then enters the target, and OnModuleTransitionInSuccess makes it
 * the current one. The first transition has nothing to leave, so it goes straight to EnterTarget.
 * While currentTargetModule is set, a change is under way and further requests are refused. Init
 * must come first, as targets are looked up by name in the dictionary that it fills.
 */
#include "framework/core/modules/BaseGameModulesManager.h"

#include "framework/core/GameEngine.h"
#include "framework/core/performance/GameTimeLogger.h"

namespace Com::Velquor::Pelmont {

namespace {

// Returns false whatever it logs, so that a failed check can report its error and leave the caller
// in one return statement.
template <class... A> bool Refuse(const A&... error) {
    GameEngine::LogError(error...);
    return false;
}

bool IsGiven(bool isThere, const char* argument) {
    if (!isThere) GameEngine::LogMissingArgument(argument);
    return isThere;
}

void Announce(const char* eventType, const Ref<IGameModule>& module) { GameEngine::Dispatch<BaseGameModuleEvent>(eventType, module); }

}

bool BaseGameModulesManager::Init(const List<Ptr<IGameModule>>& gameModules, const Ptr<IGameModule>& startingModule) {
    if (!IsGiven(bool(startingModule), "startingModule")) return false;
    if (gameModules.IsEmpty()) return Refuse("gameModules should contain at least one module");

    GameModulesDic.Clear();
    for (const auto& module : gameModules) {
        const std::string& name = module->ModuleName();
        // The name is the key under which a module is found later, so two modules can't share one.
        if (GameModulesDic.Contains(name))
            return Refuse("A game module with the name [{0}] already exist, aborting game modules manager initialization", name);
        // Sets the module alone. Its two callbacks stay empty until a transition to it is
        // accepted.
        GameModulesDic.Set(name, {module});
    }
    // The starting module is only remembered here, not entered: that takes a call of
    // TransitionToModule with its name.
    startingGameModule = startingModule;
    return true;
}

void BaseGameModulesManager::Destroy() {
    // The dictionary is emptied before the loop runs, so a module that asks for another one during
    // its own Destroy finds none.
    for (const auto& entry : std::exchange(GameModulesDic, {})) entry.value.GameModule->Destroy();
    currentModule = nullptr;
}

std::string BaseGameModulesManager::CurrentModuleName() const { return currentModule ? currentModule->ModuleName() : "N/A"; }

bool BaseGameModulesManager::IsCurrentModule(std::string_view moduleName) const {
    return currentModule && currentModule->ModuleName() == moduleName;
}

Ref<IGameModule> BaseGameModulesManager::GetModule(std::string_view moduleName) const {
    const BaseGameModuleInfo* info = GameModulesDic.Find(moduleName);
    return info ? info->GameModule.Get() : nullptr;
}

// True means only that the transition was begun. It may still fail later, or be over already if
// the modules report their ends at once.
bool BaseGameModulesManager::TransitionToModule(std::string_view name, GameModuleDelegate onSuccess, GameModuleDelegate onFailure) {
    if (!IsGiven(!name.empty(), "targetModuleName")) return false;
    const std::string from = CurrentModuleName();
    if (currentTargetModule)
        return Refuse("An ongoing transition is taking place from [{0}] to [{1}], aborting new module transition to [{2}]", from,
                      currentTargetModule->ModuleName(), name);

    GameTimeLogger::LogTime(Format("BaseGameModulesManager.TransitionToModule {0}", name));
    GameEngine::LogEntry(">>>>>> Received module transition Command | Current Module = [{0}] | Target Module = [{1}] <<<<<<", from, name);

    BaseGameModuleInfo* info = GameModulesDic.Find(name);
    if (!info) return Refuse("A game module with the name [{0}] does not exist, aborting game module transition", name);
    const Ref<IGameModule> target = info->GameModule.Get();
    // The rules asked are those of the target, not of the module being left. The first transition
    // skips them, as there is no module to come from.
    if (currentModule && !target->IsValidTransitionFrom(from)) {
        GameEngine::LogError("Invalid module transition from [{0}] to [{1}], aborting game module transition", from, name);
        // This refusal also calls `onFailure`, with the module that couldn't be entered. The other
        // refusals here only log and return false.
        onFailure(target);
        return false;
    }
    if (!currentModule && !(startingGameModule && startingGameModule->ModuleName() == name))
        return Refuse("Game Modules Manager error, current module is null and target module [{0}] is not the starting module, "
                      "aborting game module transition",
                      name);

    // The target and the callbacks must be stored before any module is called.
    // BaseGameModule::TransitionOut, for one, reports success at once, so the whole change can run
    // inside the calls below.
    currentTargetModule = target;
    info->OnSuccess = std::move(onSuccess);
    info->OnFailure = std::move(onFailure);
    if (currentModule) {
        GameEngine::LogEntry("Transitioning out from [{0}]", from);
        Announce(BaseGameModuleEvent::PreTransitionOut, currentModule);
        currentModule->TransitionOut({this, &BaseGameModulesManager::OnModuleTransitionOutSuccess},
                                     {this, &BaseGameModulesManager::OnModuleTransitionOutFailure});
    } else {
        GameEngine::LogEntry("Transitioning in to [{0}]", name);
        EnterTarget();
    }
    return true;
}

void BaseGameModulesManager::EnterTarget() {
    Announce(BaseGameModuleEvent::PreTransitionIn, currentTargetModule);
    // Nothing may use currentTargetModule after this call, as a module that reports its entry at
    // once has cleared it by then.
    currentTargetModule->TransitionIn({this, &BaseGameModulesManager::OnModuleTransitionInSuccess},
                                      {this, &BaseGameModulesManager::OnModuleTransitionInFailure});
}

void BaseGameModulesManager::OnModuleTransitionOutSuccess(Ref<IGameModule> module) {
    if (!IsGiven(bool(module), "module")) return;
    const std::string& name = module->ModuleName();
    if (!currentTargetModule) return GameEngine::LogError("No target module found after transitioning out from [{0}]", name);

    GameEngine::LogEntry("Transition out success [{0}]", name);
    GameTimeLogger::LogTime("BaseGameModulesManager.OnModuleTransitionOutSuccess " + name);
    // During this event currentModule is still the module that was left. It changes only when the
    // target reports the end of its entry.
    Announce(BaseGameModuleEvent::TransitionedOut, module);
    EnterTarget();
}

void BaseGameModulesManager::OnModuleTransitionOutFailure(Ref<IGameModule> module) {
    if (!IsGiven(bool(module), "module")) return;
    CallStored(module, &BaseGameModuleInfo::OnFailure);
    GameEngine::LogError("Module transition out error [{0}] please refer to error log for more info", module->ModuleName());
}

void BaseGameModulesManager::OnModuleTransitionInSuccess(Ref<IGameModule> module) {
    // Both fields are updated before the event and the callback, as either may ask for the next
    // transition, which would be refused while a target is set.
    currentModule = module;
    currentTargetModule = nullptr;
    GameTimeLogger::LogTime("BaseGameModulesManager.OnModuleTransitionInSuccess " + module->ModuleName());
    GameEngine::LogEntry("Transition in success [{0}]", module->ModuleName());
    Announce(BaseGameModuleEvent::TransitionedIn, module);
    CallStored(module, &BaseGameModuleInfo::OnSuccess);
}

void BaseGameModulesManager::OnModuleTransitionInFailure(Ref<IGameModule> module) {
    if (!IsGiven(bool(module), "module")) return;
    // A module that failed to enter still becomes the current one, so the next transition begins
    // by leaving it.
    currentModule = module;
    currentTargetModule = nullptr;
    CallStored(module, &BaseGameModuleInfo::OnFailure);
    GameEngine::LogError("Module transition in error [{0}] please refer to error log for more info", module->ModuleName());
}

// `callback` selects OnSuccess or OnFailure of the entry. The entry is found by the module's name,
// which must therefore still be the one it had in Init.
void BaseGameModulesManager::CallStored(Ref<IGameModule> module, GameModuleDelegate BaseGameModuleInfo::*callback) {
    if (const BaseGameModuleInfo* info = GameModulesDic.Find(module->ModuleName())) (info->*callback)(module);
    else GameEngine::LogError("Could not find a corresponding module for [{0}]", module->ModuleName());
}

}
