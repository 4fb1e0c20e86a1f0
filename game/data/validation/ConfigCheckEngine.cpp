/*
 * Supplies the game's own config and localization managers through the two factory methods that
 * the base engine declares.
 */
#include "game/data/validation/ConfigCheckEngine.h"
#include "game/data/config/GameConfigManager.h"
#include "game/data/localization/LocalizationManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(ConfigCheckEngine)

Ptr<IGameConfigManager> ConfigCheckEngine::CreateConfigManager() { return Create<GameConfigManager>(); }

Ptr<ILocalizationManager> ConfigCheckEngine::CreateLocalizationManager() {
    const auto texts = Create<Corvane::LocalizationManager>();
    // The same object is also registered under its concrete type, so lookups by that type find it.
    RegisterService<Corvane::LocalizationManager>(texts);
    return texts;
}

}
