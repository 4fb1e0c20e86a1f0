#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/modules/IGameModulesManager.h"

namespace Com::Velquor::Pelmont {

// A module, which is a phase of the client such as the lobby, and the callbacks of the latest request to go there.
struct BaseGameModuleInfo {
    Ptr<IGameModule> GameModule;
    GameModuleDelegate OnSuccess;
    GameModuleDelegate OnFailure;
};

// Takes the client from one module to another, such as from the lobby to a machine. If it fails to leave a module, it can enter no other
// until the game reloads.
class BaseGameModulesManager : public Object, public virtual IGameModulesManager {
public:
    void Destroy() override;

    Ref<IGameModule> CurrentModule() const override { return currentModule; }
    // The module to which the game is changing now. Empty if it isn't changing.
    Ref<IGameModule> CurrentTargetModule() const { return currentTargetModule; }
    Ref<IGameModule> StartingGameModule() const { return startingGameModule.Get(); }
    // The name of the module that runs now, or "N/A" if none has started yet.
    std::string CurrentModuleName() const;

    bool Init(const List<Ptr<IGameModule>>& gameModules, const Ptr<IGameModule>& startingModule) override;
    bool TransitionToModule(std::string_view targetModuleName, GameModuleDelegate onSuccess = {},
                            GameModuleDelegate onFailure = {}) override;
    bool IsCurrentModule(std::string_view moduleName) const override;
    Ref<IGameModule> GetModule(std::string_view moduleName) const override;

private:
    void EnterTarget();
    void OnModuleTransitionOutSuccess(Ref<IGameModule> module);
    void OnModuleTransitionOutFailure(Ref<IGameModule> module);
    void OnModuleTransitionInSuccess(Ref<IGameModule> module);
    void OnModuleTransitionInFailure(Ref<IGameModule> module);
    void CallStored(Ref<IGameModule> module, GameModuleDelegate BaseGameModuleInfo::*callback);

    Ref<IGameModule> currentModule;
    Ref<IGameModule> currentTargetModule;
    Dictionary<std::string, BaseGameModuleInfo> GameModulesDic;
    Ptr<IGameModule> startingGameModule;
};

}
