#include "game/lobby/launcher/GamesLauncherListView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/PointerRelay.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/lobby/launcher/GameLauncherView.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(GamesLauncherListView)

bool GamesLauncherListView::IsValidComponent() { return betLevelButtons.Count() == BetLevelButtonCount && Base::IsValidComponent(); }

void GamesLauncherListView::Populate(Ref<BaseGamesListView> owner) {
    ownerGamesListView = std::move(owner);
    dragThreshold = int(Pointer::DragThreshold());
    if (dragThreshold < 1) {
        dragThreshold = GameSettings().SlotsLaunchersSwipeThreshold();
        GameEngine::LogEntry("GamesLauncherListView using CMS pixelDragThreshold [{0}]", dragThreshold);
    } else {
        GameEngine::LogEntry(" GamesLauncherListView using system's pixelDragThreshold [{0}]", dragThreshold);
    }
    hiddenContainer->SetActive(false);
    nextButton->SetOnClick({this, [this] { ScrollLaunchers(1); }});
    previousButton->SetOnClick({this, [this] { ScrollLaunchers(-1); }});
}

void GamesLauncherListView::LoadLauncher(CasinoGamesEnum game) {
    const auto cached = launchers.Get(game);
    const auto isOfGame = [&](const Ptr<ITileInfo>& tile) { return Cast<GameLauncherVO>(tile) && tile->CasinoGameEnum() == game; };
    auto row = cached ? cached->GameLauncherVO() : Cast<GameLauncherVO>(ownerGamesListView->OrderedGameTiles().Find(isOfGame));
    // Looks in the list of all games. If the player shows his favourites and has just removed this game from them, its tile can still be
    // tapped.
    if (!row) row = Cast<GameLauncherVO>(ownerGamesListView->BaseGamesListView::OrderedGameTiles().Find(isOfGame));
    if (!row) return OnCloseLauncher();

    currentLauncherVO = awaitedLauncherVO = row;
    PutPagesAway();
    if (cached) return PopulateLauncher();
    if (row->LauncherAssetId.empty() || !row->BaseGameConfigVo()) return OnLauncherAssetFailed(row);
    const auto onLoaded = [this, row](const Ptr<IGameAsset>& asset) {
        if (row == awaitedLauncherVO) OnLauncherAssetLoaded(row, asset->GetSceneObjectInstance(hiddenContainer));
    };
    GameEngine::AssetsManager()->LoadAsset(row->LauncherAssetId, {this, onLoaded}, {this, [this, row] { OnLauncherAssetFailed(row); }},
                                           true);
}

void GamesLauncherListView::OnLauncherAssetLoaded(const Ptr<GameLauncherVO>& row, const Ref<SceneObject>& instance) {
    const auto page = instance ? instance->Get<GameLauncherView>() : nullptr;
    if (!page) return OnLauncherAssetFailed(row);
    launchers.Set(row->CasinoGameEnum(), page);
    PopulateLauncher();
}

void GamesLauncherListView::OnLauncherAssetFailed(const Ptr<GameLauncherVO>& row) {
    GameEngine::LogError("Could not load launcher asset [{0}]", row->LauncherAssetId);
    if (row != awaitedLauncherVO) return;
    OnCloseLauncher();
    ShowMessageBox({.title = "LauncherFailedTitle", .content = "LauncherFailedContent", .confirmText = "Okay"});
}

void GamesLauncherListView::PopulateLauncher() {
    awaitedLauncherVO = nullptr;
    const Ref<GameLauncherView> page = launchers[currentLauncherVO->CasinoGameEnum()];
    page->OwnerSceneObject().SetParentAndResetTransform(pagesContainer);
    page->Populate(this, currentLauncherVO);
    page->Show();
    ToggleNavButtonsIntarction(true);
    const bool hasNeighbours = ownerGamesListView->OrderedGameTiles().Any(
        [this](const Ptr<ITileInfo>& tile) { return Cast<GameLauncherVO>(tile) != currentLauncherVO && CanStepTo(tile); });
    for (const Ref<Button>& button : {nextButton, previousButton}) button->OwnerSceneObject().SetActive(hasNeighbours);
    ownerGamesListView->OnLaunchersPopulateCompleted();
}

void GamesLauncherListView::PutPagesAway() {
    for (const auto& launcher : launchers) {
        launcher.value->Hide();
        launcher.value->OwnerSceneObject().SetParentAndResetTransform(hiddenContainer);
    }
}

void GamesLauncherListView::ToggleVisibility(bool isVisible) {
    Base::ToggleVisibility(isVisible);
    if (isVisible && !dragRelay) {
        dragRelay = OwnerSceneObject().Add<DragRelay>();
        dragRelay->Began.Add({this, &GamesLauncherListView::OnBeginDrag});
        dragRelay->Ended.Add({this, &GamesLauncherListView::OnEndDrag});
    }
    if (isVisible) return;
    if (dragRelay) std::exchange(dragRelay, nullptr)->RemoveFromObject();
    awaitedLauncherVO = nullptr;
    PutPagesAway();
}

void GamesLauncherListView::Clear(bool unloadAssets) {
    if (unloadAssets)
        for (const auto& launcher : launchers) GameEngine::AssetsManager()->UnloadAsset(launcher.value->GameLauncherVO()->LauncherAssetId);
    launchers.Clear();
    pagesContainer->RemoveAllChildren();
    hiddenContainer->RemoveAllChildren();
}

void GamesLauncherListView::RefreshBetLevelButtons() {
    for (const auto& launcher : launchers) launcher.value->RefreshButtonsState();
}

void GamesLauncherListView::OnCloseLauncher() { ownerGamesListView->ToggleLauncher(false); }

void GamesLauncherListView::ToggleNavButtonsIntarction(bool isInteractable) {
    nextButton->SetInteractable(isInteractable);
    previousButton->SetInteractable(isInteractable);
}

bool GamesLauncherListView::CanStepTo(const Ptr<ITileInfo>& entry) {
    const auto row = Cast<GameLauncherVO>(entry);
    const GameMode mode = CorvaneEngine::GameMode();
    if (!row || row->ComingSoon || BaseGamesListView::InExcludedList(mode, row->CasinoGame) ||
        BaseGamesListView::RequiresUpdate(row->CasinoGame))
        return false;
    if (mode == GameMode::Invitational) {
        const auto tournament = ITournaments::Running(TournamentDataSource::Invitational);
        if (!tournament || !tournament->Admits(row->CasinoGame)) return false;
    } else if (mode == GameMode::TeamMiniTournaments) {
        const auto* tournaments = GameEngine::FindService<IMiniTournaments>();
        if (!tournaments || !tournaments->TeamMiniTournamentsCasinoGames().Contains(row->CasinoGameEnum())) return false;
    }
    return mode == GameMode::HighRoller ? row->IsHighRoller() : !row->IsHighRollerOnly();
}

void GamesLauncherListView::ScrollLaunchers(int direction) {
    AudioUtils::PlaySwipeSound();
    const List<Ptr<ITileInfo>> tiles = ownerGamesListView->OrderedGameTiles();
    int index = tiles.FindIndex([&](const Ptr<ITileInfo>& tile) { return Cast<GameLauncherVO>(tile) == currentLauncherVO; });
    if (index < 0 && direction < 0) index = 0;
    for (int steps = 0; steps < tiles.Count(); ++steps) {
        index = (index + direction + tiles.Count()) % tiles.Count();
        if (!CanStepTo(tiles[index])) continue;
        ToggleNavButtonsIntarction(false);
        ownerGamesListView->OnLauncherPageChanged(tiles[index]->CasinoGameEnum());
        return ownerGamesListView->OpenGameLauncher(tiles[index]->CasinoGameEnum());
    }
}

void GamesLauncherListView::OnBeginDrag(const PointerEvent& event) { dragStart = event.pressPosition; }

void GamesLauncherListView::OnEndDrag(const PointerEvent& event) {
    const Vec2 way = event.position - dragStart;
    if (IsVisible() && std::abs(way.x) > std::abs(way.y) && std::abs(way.x) > float(dragThreshold)) ScrollLaunchers(way.x > 0 ? -1 : 1);
}

}
