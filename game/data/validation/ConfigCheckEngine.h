#pragma once
#include "framework/core/validation/InternalBaseGameEngine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A GameEngine with the game's tables and texts, for checking a configuration.
class ConfigCheckEngine : public InternalBaseGameEngine {
protected:
    Ptr<IGameConfigManager> CreateConfigManager() override;
    Ptr<ILocalizationManager> CreateLocalizationManager() override;

    FIELDS(ConfigCheckEngine, InternalBaseGameEngine)
};

}
