#pragma once
#include "framework/core/validation/InternalBaseGameEngine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The root for checking a configuration, with the game's own tables and texts.
class ConfigCheckEngine : public InternalBaseGameEngine {
protected:
    Ptr<IGameConfigManager> CreateConfigManager() override;
    Ptr<ILocalizationManager> CreateLocalizationManager() override;

    FIELDS(ConfigCheckEngine, InternalBaseGameEngine)
};

}
