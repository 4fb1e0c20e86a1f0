/*
 * Declares an engine that differs from InternalBaseGameEngine only in which config and
 * localization managers it creates.
 */
#pragma once
#include "framework/core/validation/InternalBaseGameEngine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class ConfigCheckEngine : public InternalBaseGameEngine {
protected:
    Ptr<IGameConfigManager> CreateConfigManager() override;
    Ptr<ILocalizationManager> CreateLocalizationManager() override;

    FIELDS(ConfigCheckEngine, InternalBaseGameEngine)
};

}
