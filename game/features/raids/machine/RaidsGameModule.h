#pragma once
#include "framework/core/modules/BaseGameModule.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The game module for the raid machine. When the player leaves, it compares his state with the backend's, and closes only if they agree.
class RaidsGameModule : public BaseGameModule {
public:
    static constexpr const char* ModuleNameString = "RaidsGameModule";

    // Whether the player can go to the raid machine now: a raid event is running, and the raid server hasn't failed.
    static bool CanEnter();
    static void LoadRaids();

    RaidsGameModule() : BaseGameModule(ModuleNameString) {}

    void TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;
    void TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;

private:
    Routine Leave();
};

}
