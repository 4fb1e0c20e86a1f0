/*
 * Holds what game modules share: the callbacks of a running transition, and the rules on which
 * modules this one may be entered from. A transition stores both callbacks, and either ending goes
 * through Finish, which clears the pair and calls one of them.
 */
#include "framework/core/modules/BaseGameModule.h"

#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

void BaseGameModule::TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) {
    SetTransitionCallbacks(std::move(onSuccess), std::move(onFailure));
    OnModuleTransitionSuccess();
}

void BaseGameModule::SetTransitionFromRule(std::string_view name) {
    if (!ValidTransitionFromRulesList.Contains(std::string(name))) ValidTransitionFromRulesList.Add(std::string(name));
}

bool BaseGameModule::IsValidTransitionFrom(std::string_view name) const {
    // With an empty list any name passes, so adding the first rule shuts out all names not listed.
    return ValidTransitionFromRulesList.IsEmpty() || ValidTransitionFromRulesList.Contains(std::string(name));
}

void BaseGameModule::Destroy() {
    moduleName.clear();
    SetTransitionCallbacks({}, {});
    ValidTransitionFromRulesList.Clear();
}

void BaseGameModule::SetTransitionCallbacks(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) {
    OnTransitionSuccessCallback = std::move(onSuccess);
    OnTransitionFailureCallback = std::move(onFailure);
}

// Takes `callback` by value because callers pass one of the two stored members: a reference would
// be empty once they are cleared.
void BaseGameModule::Finish(GameModuleDelegate callback, const char* callbackName) {
    // Clears the callbacks first, as `callback` may start another transition, which sets new ones.
    SetTransitionCallbacks({}, {});
    if (callback) callback(this);
    else GameEngine::LogWarning("{0} is null in game module [{1}], could not invoke.", callbackName, moduleName);
}

}
