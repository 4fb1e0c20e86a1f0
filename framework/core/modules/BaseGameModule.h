#pragma once
#include "framework/core/modules/IGameModule.h"

namespace Com::Velquor::Pelmont {

// The base of the game's modules, such as the lobby. An override of `TransitionIn` or `TransitionOut` must begin with a call of
// `SetTransitionCallbacks`, and report its end with `OnModuleTransitionSuccess` or `OnModuleTransitionFailed`.
class BaseGameModule : public Object, public virtual IGameModule {
public:
    explicit BaseGameModule(std::string_view moduleName) : moduleName(moduleName) {}

    GameModuleStateEnum ModuleState() const override { return moduleState; }
    const std::string& ModuleName() const override { return moduleName; }
    // Called when the player leaves the module. By default only calls `onSuccess`.
    void TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;
    void SetTransitionFromRule(std::string_view name) override;
    bool IsValidTransitionFrom(std::string_view name) const override;
    void Destroy() override;

protected:
    void SetTransitionCallbacks(GameModuleDelegate onSuccess, GameModuleDelegate onFailure);
    virtual void OnModuleTransitionSuccess() { Finish(OnTransitionSuccessCallback, "OnSuccess"); }
    virtual void OnModuleTransitionFailed() { Finish(OnTransitionFailureCallback, "OnFailure"); }

private:
    void Finish(GameModuleDelegate callback, const char* callbackName);

    GameModuleStateEnum moduleState = GameModuleStateEnum::None;
    std::string moduleName;
    List<std::string> ValidTransitionFromRulesList;
    GameModuleDelegate OnTransitionSuccessCallback;
    GameModuleDelegate OnTransitionFailureCallback;
};

}
