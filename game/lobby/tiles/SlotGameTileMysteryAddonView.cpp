#include "game/lobby/tiles/SlotGameTileMysteryAddonView.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/CorvaneEngine.h"
#include "game/lobby/games/GameLauncherVO.h"

namespace Com::Velquor::Corvane {

COMPONENT(SlotGameTileMysteryAddonView)

constexpr const char* RefreshingEvents[] = {BaseGameEvent::OnGameFocus, BasePlayerStateEvent::OnMysteryProgressivesValuesUpdate};

void SlotGameTileMysteryAddonView::Populate(Ptr<GameLauncherVO> row, MysteryProgressiveDataSource source) {
    launcherVO = std::move(row);
    dataSource = source;
    for (const char* event : RefreshingEvents) GameEngine::AddEventListener(event, {this, &SlotGameTileMysteryAddonView::Refresh});
    Refresh();
}

void SlotGameTileMysteryAddonView::Refresh() {
    const auto jackpots = MysteryProgressivesManager::Get();
    if (launcherVO)
        mysteryProgressiveConfig = jackpots->GetMysteryProgressiveConfig(launcherVO->BaseGameConfigId, jackpots->CurrentSource(), true);
    else if (dataSource != MysteryProgressiveDataSource::Lobby) mysteryProgressiveConfig = jackpots->GlobalMysteryProgressive(dataSource);

    const Ptr<MysteryProgressiveConfigTO> config = mysteryProgressiveConfig;
    jackpotText->SetText(GetLocalizedString(config ? "GameTileProgressiveTileMystery" : "GameTileProgressiveTileJackpot"));
    GameEngine::RemoveOnLateUpdateListener({this, &SlotGameTileMysteryAddonView::UpdateTimeText});
    const std::optional<std::string> condition = config ? config->ConditionText() : "";
    if (!condition) return;
    ShowCondition(!condition->empty());
    mustHitBy->SetText(*condition);
    if (config && config->ProgressiveVO()->MysteryProgressiveType == MysteryPromise::ByTime)
        GameEngine::AddOnLateUpdateListener({this, &SlotGameTileMysteryAddonView::UpdateTimeText});
}

void SlotGameTileMysteryAddonView::ShowCondition(bool isShown) {
    mustHitBy->OwnerSceneObject().SetActive(isShown);
    SceneObjectExtensions::ToggleVisibilityForEach(additionalVisualTransforms, isShown);
}

void SlotGameTileMysteryAddonView::UpdateTimeText() { mustHitBy->SetText(mysteryProgressiveConfig->ConditionText().value_or("")); }

}
