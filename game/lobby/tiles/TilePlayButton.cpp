#include "game/lobby/tiles/TilePlayButton.h"

#include "engine/core/text/Format.h"
#include "engine/ui/graphics/Label.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(TilePlayButton)

void TilePlayButton::Populate() {
    std::int64_t opensAt = 0;
    GameSettings().IsBetLevelUnlocked(CorvaneEngine::PlayerStats()->PlayerLevel(), 0, opensAt);
    open->SetActive(opensAt == 0);
    locked->SetActive(opensAt > 0);
    levelNeeded->SetText(Format(GetLocalizedString("BetLevelUnlockLevel"), opensAt));
}

}
