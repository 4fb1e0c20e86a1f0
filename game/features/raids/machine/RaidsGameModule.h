#pragma once
#include "framework/core/modules/BaseGameModule.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The game module for the raid machine. The player can leave it only once the backend has confirmed his state.
class RaidsGameModule : public BaseGameModule {
public:
    static constexpr const char* ModuleNameString = "RaidsGameModule";

    // True while an event is on, unless the raid server has failed.
    static bool CanEnter();
    static void LoadRaids();

    RaidsGameModule() : BaseGameModule(ModuleNameString) {}

    void TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;
    void TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;

private:
    Routine Leave();
};

}
