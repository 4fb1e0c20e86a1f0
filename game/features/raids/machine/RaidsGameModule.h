#pragma once
#include "framework/core/modules/BaseGameModule.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The game module for the raid machine. When the player leaves, it compares his state with the backend's, and closes only if they agree.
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
