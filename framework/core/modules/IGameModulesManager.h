#pragma once
#include "framework/core/modules/IGameModule.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

// Changes from one module to another, such as from the lobby to a machine: leaves the current one, and then enters the next. Only one
// change runs at a time.
class IGameModulesManager : public virtual IGameService {
public:
    // Returns the module that the player is in. During a transition, that is still the one that he leaves.
    virtual Ref<IGameModule> CurrentModule() const = 0;
    virtual bool Init(const List<Ptr<IGameModule>>& gameModules, const Ptr<IGameModule>& startingModule) = 0;
    // Changes to another module. If that isn't possible now, logs an error and returns false.
    virtual bool TransitionToModule(std::string_view targetModuleName, GameModuleDelegate onSuccess = {},
                                    GameModuleDelegate onFailure = {}) = 0;
    virtual bool IsCurrentModule(std::string_view moduleName) const = 0;
    virtual Ref<IGameModule> GetModule(std::string_view moduleName) const = 0;
};

}
