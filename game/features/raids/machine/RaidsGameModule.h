#pragma once
#include "framework/core/modules/BaseGameModule.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The phase in which the player is at the raid machine. It is left only once the server has agreed with the player's state.
class RaidsGameModule : public BaseGameModule {
public:
    static constexpr const char* ModuleNameString = "RaidsGameModule";

    // While an event is on, and the raid server has not failed.
    static bool CanEnter();
    static void LoadRaids();

    RaidsGameModule() : BaseGameModule(ModuleNameString) {}

    void TransitionIn(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;
    void TransitionOut(GameModuleDelegate onSuccess, GameModuleDelegate onFailure) override;

private:
    Routine Leave();
};

}
