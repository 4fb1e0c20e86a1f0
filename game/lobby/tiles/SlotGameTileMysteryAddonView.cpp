#include "game/lobby/tiles/SlotGameTileMysteryAddonView.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/time/ServerTime.h"
#include "game/CorvaneEngine.h"
#include "game/casino/jackpots/JackpotsContract.h"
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

void SlotGameTileMysteryAddonView::OnComponentDestroyed() {
    for (const char* event : RefreshingEvents) GameEngine::RemoveEventListener(event, {this, &SlotGameTileMysteryAddonView::Refresh});
    GameEngine::RemoveOnLateUpdateListener({this, &SlotGameTileMysteryAddonView::UpdateTimeText});
}

void SlotGameTileMysteryAddonView::Refresh() {
    using MysteryProgressiveDataSourceExtensions::ToMysteryProgressiveDataSource;
    const auto* jackpots = GameEngine::FindService<IMysteryJackpots>();
    if (jackpots && launcherVO)
        mysteryProgressiveConfig =
            jackpots->GetMysteryProgressiveConfig(launcherVO->BaseGameConfigId, ToMysteryProgressiveDataSource(CorvaneEngine::GameMode()));
    else if (jackpots && dataSource != MysteryProgressiveDataSource::Lobby)
        mysteryProgressiveConfig = jackpots->GetMysteryProgressiveConfig({}, dataSource);

    const Ptr<MustHitBy> config = mysteryProgressiveConfig;
    jackpotText->OwnerSceneObject().SetActive(jackpots);
    jackpotText->SetText(GetLocalizedString(config ? "GameTileProgressiveTileMystery" : "GameTileProgressiveTileJackpot"));
    GameEngine::RemoveOnLateUpdateListener({this, &SlotGameTileMysteryAddonView::UpdateTimeText});
    if (!config || config->MysteryProgressiveType == "RNG") {
        ShowCondition(false);
    } else if (config->MysteryProgressiveType == "MustHitByAmount") {
        ShowCondition(true);
        mustHitBy->SetText(Format(GetLocalizedString("MysteryProgressiveMustHitByAmount"), FormatCount(config->MustHitByAmount)));
    } else if (config->MysteryProgressiveType == "MustHitByTime") {
        ShowCondition(true);
        UpdateTimeText();
        GameEngine::AddOnLateUpdateListener({this, &SlotGameTileMysteryAddonView::UpdateTimeText});
    }
}

void SlotGameTileMysteryAddonView::ShowCondition(bool isShown) {
    mustHitBy->OwnerSceneObject().SetActive(isShown);
    SceneObjectExtensions::ToggleVisibilityForEach(additionalVisualTransforms, isShown);
}

void SlotGameTileMysteryAddonView::UpdateTimeText() {
    const TimeSpan left = mysteryProgressiveConfig->End - ServerTime::UtcNow();
    const std::string time = left > TimeSpan() ? TimeSpanExtensions::ToFriendlyShortString(left) : GetLocalizedString("Now");
    mustHitBy->SetText(Format(GetLocalizedString("MysteryProgressiveMustHitByTime"), time));
}

}
