#pragma once
#include "framework/core/modules/IGameModule.h"

namespace Com::Velquor::Pelmont {

// A module's transition keeps its callbacks with `SetTransitionCallbacks`, does its work, and ends with success or failure.
class BaseGameModule : public Object, public virtual IGameModule {
public:
    explicit BaseGameModule(std::string_view moduleName) : moduleName(moduleName) {}

    GameModuleStateEnum ModuleState() const override { return moduleState; }
    const std::string& ModuleName() const override { return moduleName; }
    // Succeeds at once.
    void TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;
    void SetTransitionFromRule(std::string_view name) override;
    bool IsValidTransitionFrom(std::string_view name) const override;
    void Destroy() override;

protected:
    void SetModuleState(GameModuleStateEnum state) { moduleState = state; }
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
