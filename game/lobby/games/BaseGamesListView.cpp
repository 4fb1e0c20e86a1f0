#include "game/lobby/games/BaseGamesListView.h"

#include "engine/ui/controls/Pointer.h"
#include "engine/ui/graphics/Afterimage.h"
#include "engine/ui/graphics/Camera.h"
#include "framework/core/extensions/MiscUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/hud/topbar/PlayerTopBarView.h"
#include "game/hud/topbar/TopBarHostComponent.h"
#include "game/lobby/games/GameLauncherVO.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/tiles/menu/MenuTileInfo.h"

namespace Com::Velquor::Corvane {

// For this number of frames after the tiles have appeared, each frame checks which of them are in view, as the layout may still move them.
constexpr int SettlingFrames = 30;

Ptr<ITileInfo> BaseGamesListView::GetTileInfoFromLobbyGameTO(const LobbyTileInfoTO& entry) {
    if (entry.GameName == "Blackjack") return MenuTileInfo::BlackjackTile();
    return GameEngine::GetConfigController<GamesLauncherConfigController>()->GetByCasinoGame(
        MiscUtils::TryParseEnum<CasinoGamesEnum>(entry.GameName));
}

bool BaseGamesListView::InExcludedList(GameMode gameMode, const Ptr<ITileInfo>& tileInfo) {
    if (!tileInfo) return true;
    const CasinoGamesEnum game = tileInfo->CasinoGameEnum();
    return game != CasinoGamesEnum::None && InExcludedList(gameMode, std::string(NameOf(game)));
}

bool BaseGamesListView::InExcludedList(GameMode gameMode, const std::string& gameName) {
    const auto config = ITileInfoExtensions::LobbyGamesConfig();
    if (gameMode == GameMode::Standard) return config->LobbyExcludedGames.Contains(gameName);
    return gameMode == GameMode::HighRoller && config->HRRExcludedGames.Contains(gameName);
}

bool BaseGamesListView::RequiresUpdate(const std::string& gameName) {
    const auto entry = ITileInfoExtensions::LobbyGamesConfig()->GameTile(gameName);
    return entry && entry->UpdateToPlay;
}

Ptr<TournamentListing> BaseGamesListView::TournamentOfRoom() {
    const bool isBattle = CorvaneEngine::GameMode() == GameMode::Battle;
    if (!isBattle && !CorvaneEngine::IsInvitational()) return nullptr;
    const auto tournament = ITournaments::Running(isBattle ? TournamentDataSource::Battle : TournamentDataSource::Invitational);
    if (!tournament)
        GameEngine::LogError(isBattle
                                 ? "Unable to find Battle Tournament while game is in Battle Mode. Rendering All Eligible Battle Games."
                                 : "Unable to find Invitational Tournament while game is in invitational Mode. Rendering all games.");
    return tournament;
}

bool BaseGamesListView::IsInInvitational(const ITileInfo& tile, const Ptr<TournamentListing>& tournament) {
    return !tournament || (!tournament->IsBlackjack && tournament->Admits(std::string(NameOf(tile.CasinoGameEnum()))));
}

bool BaseGamesListView::IsCovered() const {
    const Ref<SceneObject> top = Pointer::ObjectAt(Camera::ScreenCenterOf(scrollView->OwnerSceneObject()));
    return !IsVisible() || (top && !top->IsInside(OwnerSceneObject()));
}

void BaseGamesListView::OnComponentReady() { scrollView->OnValueChanged().Add({this, &BaseGamesListView::RefreshTilesVisibility}); }

void BaseGamesListView::OnEnable() {
    if (!scrollView) return;
    // Moves the content a little, so that the scroll view reports a change. The tiles and the arrows beside them then check what is in
    // sight.
    scrollView->SetContentPosition(scrollView->ContentPosition() + Vec2{0.1f, 0});
    frameCounter = 0;
    GameEngine::AddOnUpdateListener({this, &BaseGamesListView::RefreshWhileSettling});
}

void BaseGamesListView::RefreshWhileSettling() {
    RefreshTilesVisibility();
    if (++frameCounter > SettlingFrames) GameEngine::RemoveOnUpdateListener({this, &BaseGamesListView::RefreshWhileSettling});
}

void BaseGamesListView::RefreshTilesVisibility() {
    for (const Ref<ICullible>& tile : cullibleGameTiles)
        if (tile) tile->RefreshVisibility();
}

// All games, in the order of the launcher table. Used if the backend hasn't sent a list of games for this player.
static List<Ptr<ITileInfo>> AllGames() {
    List<Ptr<GameLauncherVO>> rows = GameEngine::GetVOList<GameLauncherVO>();
    rows.Sort([](const auto& a, const auto& b) { return a->DisplayOrder < b->DisplayOrder; });
    return rows.Select([](const Ptr<GameLauncherVO>& row) { return Ptr<ITileInfo>(row); });
}

List<Ptr<ITileInfo>> BaseGamesListView::OrderedGameTiles() {
    if (!orderedTiles) {
        const Ptr<LobbyGamesConfigTO> config = ITileInfoExtensions::LobbyGamesConfig();
        const auto tileOf = [](const Ptr<LobbyTileInfoTO>& entry) { return entry ? GetTileInfoFromLobbyGameTO(*entry) : nullptr; };
        orderedTiles = config->GameTiles.IsEmpty() ? AllGames() : config->GameTiles.Select(tileOf);
    }
    return *orderedTiles;
}

CasinoGameLoadSource BaseGamesListView::CurrentLoadSource() const {
    return CorvaneEngine::IsHighRoller() ? CasinoGameLoadSource::HighRollerRoom : CasinoGameLoadSource::All;
}

void BaseGamesListView::BeginFill(Ref<PlayerHomeView> home) {
    isTilesLoadCompleted = false;
    orderedTiles.reset(); // a new day may bring other games or other tile sizes
    StopTilesRoutine();
    homeView = std::move(home);
    loadedGameMode = CorvaneEngine::GameMode();
    // If a game's launcher is open, it has replaced the tiles. Closes it and shows the tiles again.
    if (IsLauncherViewVisible() || launcherLoadingIndicator->IsActiveInHierarchy()) OwnerSceneObject().SetActive(true);
    launcherLoadingIndicator->SetActive(false);
    launcherListView->Hide();
    launcherListView->Populate(this);
}

void BaseGamesListView::StopTilesRoutine() {
    if (tilesRoutine) tilesRoutine->Stop();
    tilesRoutine.reset();
}

void BaseGamesListView::Suspend() {
    isResumed = false;
    ToggleLauncher(false);
    StopTilesRoutine();
    GameEngine::RemoveEventListener(PlayerStatsEvent::OnLevelUp, {this, &BaseGamesListView::OnLevelUp});
}

void BaseGamesListView::Resume() {
    isResumed = true;
    ToggleLauncher(false);
    GameEngine::AddEventListener(PlayerStatsEvent::OnLevelUp, {this, &BaseGamesListView::OnLevelUp});
}

void BaseGamesListView::ToggleVisibility(bool isVisible) {
    if (isVisible) targetLauncherGameEnum = CasinoGamesEnum::None;
    launcherLoadingIndicator->SetActive(false);
    launcherListView->Hide();
    Base::ToggleVisibility(isVisible);
    if (!isVisible) return GameEngine::RemoveOnUpdateListener({this, &BaseGamesListView::RefreshWhileSettling});
    RefreshTilesVisibility();
    // Shows again the jackpots and the lobby's bar, which an open launcher (a game's page with its bets) has hidden.
    homeView->ToggleRoomJackpots(true);
    homeView->ToggleLobbyBarForSdIfApplicable(true, CorvaneEngine::IsStandard());
}

void BaseGamesListView::LogLobbyFpsOnce() {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (analytics && isTilesLoadCompleted && !std::exchange(isFpsLogged, true)) analytics->LogLobbyFPS();
}

void BaseGamesListView::MakeRoomForLauncher() {
    homeView->TopBarHost()->TopBarView()->CloseSettings();
    homeView->ToggleLobbyBarForSdIfApplicable(false, false);
}

void BaseGamesListView::OpenGameLauncher(CasinoGamesEnum game) {
    targetLauncherGameEnum = game;
    MakeRoomForLauncher();
    ToggleLauncher(true);
}

void BaseGamesListView::ToggleLauncher(bool isVisible) {
    // keeps the old screen visible until the next launcher is loaded
    if (isVisible || IsLauncherViewVisible()) Afterimage::LeaveWholeScreen();
    // If the page of one game follows that of another, leaves out ToggleVisibility. It would also hide the arrows beside the pages, and
    // arrows that have just appeared ignore taps for a moment.
    if (!isVisible || !IsLauncherViewVisible()) ToggleVisibility(!isVisible);
    if (!isVisible) return;
    homeView->ToggleRoomJackpots(false);
    launcherLoadingIndicator->SetActive(true);
    launcherListView->LoadLauncher(targetLauncherGameEnum);
}

void BaseGamesListView::OnLaunchersPopulateCompleted() {
    launcherLoadingIndicator->SetActive(false);
    launcherListView->Show();
}

void BaseGamesListView::CenterOn(const SceneObject& tile) {
    const SceneObject& window = scrollView->OwnerSceneObject();
    const float offset = window.WorldToLocal(tilesContainer->WorldPosition()).x - window.WorldToLocal(tile.WorldPosition()).x;
    ScrollTo(offset + window.Width() / 2);
}

void BaseGamesListView::ScrollTo(float x) {
    const float leftmost = std::min(0.0f, scrollView->OwnerSceneObject().Width() - tilesContainer->Width());
    tilesContainer->SetAnchoredPosition({std::clamp(x, leftmost, 0.0f), tilesContainer->AnchoredPosition().y});
    scrollView->StopMovement();
    RefreshTilesVisibility();
}

}
