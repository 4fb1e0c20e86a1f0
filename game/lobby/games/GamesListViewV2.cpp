#include "game/lobby/games/GamesListViewV2.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/platform/Screen.h"
#include "engine/ui/graphics/Afterimage.h"
#include "engine/ui/layout/Layout.h"
#include "framework/core/scene/ControlExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/time/ServerTime.h"
#include "framework/core/time/TimeWindow.h"
#include "framework/services/metadata/MetadataManager.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/FetchAfter.h"
#include "game/features/battles/BattlesContract.h"
#include "game/features/social/SocialContract.h"
#include "game/lobby/popups/LobbyNotices.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/tiles/BaseLobbyTile.h"
#include "game/lobby/tiles/SharedTileHolder.h"
#include "game/lobby/tiles/menu/MenuTiles.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(GamesListViewV2)

namespace {

// The lobby's row of tiles begins with at most `MenuColumnsInFront` columns of features' tiles. Then come the first games, and after them
// the other features' tiles. In a player's first hour, the row begins with the games.
constexpr int MenuColumnsInFront = 2, GameColumnsOnFirstScreen = 3;

// How many tiles load at the same time. With more, the tiles in view would take longer, as some may need a download.
constexpr int MostTilesUnderWay = 6;

}

List<Ptr<ITileInfo>> GamesListViewV2::OrderedGameTiles() {
    if (currentListMode == ListMode::Favorite)
        return favoriteTiles.Ids().Select([](const std::string& id) { return GetTileInfoFromLobbyGameTO({.GameName = id}); });
    if (currentListMode != ListMode::Category) return Base::OrderedGameTiles();
    return Base::OrderedGameTiles().Where([&](const Ptr<ITileInfo>& tile) { return tile && tile->Category() == currentCategory->Id; });
}

CasinoGameLoadSource GamesListViewV2::CurrentLoadSource() const {
    if (!CorvaneEngine::IsHighRoller() && currentListMode == ListMode::Category) return CasinoGameLoadSource::Category;
    if (!CorvaneEngine::IsHighRoller() && currentListMode == ListMode::Favorite) return CasinoGameLoadSource::Favorite;
    return Base::CurrentLoadSource();
}

std::string GamesListViewV2::CurrentCategoryTitle() const { return currentListMode == ListMode::Category ? currentCategory->Title : ""; }

void GamesListViewV2::Populate(Ref<PlayerHomeView> home, bool attemptAutoloadLauncher) {
    if (loadedGameMode != CorvaneEngine::GameMode()) {
        if (currentListMode != ListMode::All) places.Remove(loadedGameMode); // only the tab with all games keeps its scroll position
        currentListMode = ListMode::All;
        InstantiateLobbyCategories();
        currentCategory = firstCategory;
    }
    BeginFill(std::move(home));
    ShowPartsOfGameMode();
    GuestOf<GamesListViewV2>::JoinAll(*this);
    RemoveHolders();

    const auto tournament = TournamentOfRoom();
    if (CorvaneEngine::IsInvitational() && tournament && tournament->IsBlackjack) InstantiateCIVTBlackjackTile(attemptAutoloadLauncher);
    List<TileInfos> columns = GameColumns(OrderedGameTiles(), tournament);
    const bool lacksFavorites = currentListMode == ListMode::Favorite && columns.IsEmpty();
    favoritesTutorial->SetActive(lacksFavorites);
    menuColumns = lacksFavorites ? List<TileInfos>() : MenuColumns();
    const int inFront = LobbyPopupQueue::IsForPlay() ? 0 : MenuColumnsInFront;
    const int games = GameColumnsOnFirstScreen + MenuColumnsInFront - inFront;
    for (int i = 0; i < menuColumns.Count(); ++i) columns.Insert(i < inFront ? i : std::min(i + games, columns.Count()), menuColumns[i]);
    for (const TileInfos& column : columns) InstantiateOrQueueTileHolder(column);

    isFilled = isPlaceDue = true;
    hasNews = false;
    retirement = NextRetirement();
    StartTilesRoutineIfNeeded();
    Layout::RebuildAll();
    RefreshTilesVisibility();
    for (const Ref<LobbyCategoryTab>& tab : lobbyCategoryTabs) tab->Toggle(currentCategory && tab->CategoryId() == currentCategory->Id);
}

void GamesListViewV2::RefreshContent(bool attemptAutoLoadLauncher, bool reposition) {
    launcherListView->Clear(false);
    if (!refill) places.Set(loadedGameMode, tilesContainer->AnchoredPosition().x);
    // Puts the new tiles beyond the right edge of the screen, from where they spring into view.
    if (reposition) {
        scrollView->StopMovement();
        Tween::KillAllOf(*tilesContainer); // ends the scrolling that an arrow has started
        tilesContainer->SetAnchoredPosition({2 * Screen::ReferenceSize().x, tilesContainer->AnchoredPosition().y});
    }
    refill.Stop();
    refill = GameEngine::ExecuteCoroutine(PopulateNextFrame(attemptAutoLoadLauncher));
}

Routine GamesListViewV2::PopulateNextFrame(bool attemptAutoloadLauncher) {
    co_await NextFrame{};
    Populate(HomeView(), attemptAutoloadLauncher);
}

void GamesListViewV2::Suspend() {
    isFilled = false;
    refill.Stop();
    centerOnTileOnceLoaded = targetLauncherGameEnum;
    Base::Suspend();
    for (const Ref<SharedTileHolder>& holder : sharedTileHolders) holder->Unload();
}

void GamesListViewV2::Resume() {
    GameEngine::AddEventListener(BasePlayerStateEvent::OnStateUpdate, {this, &GamesListViewV2::OnStateUpdate});
    StopTilesRoutine();
    Base::Resume();
}

void GamesListViewV2::OnVisibilityChanged(bool isVisible) {
    if (isVisible) StartTilesRoutineIfNeeded();
    else StopTilesRoutine();
}

void GamesListViewV2::HideFacebookLikeUsButton() { facebookLikeButton->OwnerSceneObject().Get<Animator>()->SetTrigger("Thank"); }

std::string GamesListViewV2::HeaderKey() const {
    switch (loadedGameMode) {
    case GameMode::Standard: return "Lobby";
    case GameMode::HighRoller: return "HighRoller";
    case GameMode::Battle: return "BattleTitle";
    case GameMode::Invitational: {
        const auto tournament = ITournaments::Active(TournamentDataSource::Invitational);
        return tournament ? tournament->ShortTitleLocalizationKey : "Invitational";
    }
    default: GameEngine::LogWarning("Unexpected loadedGameMode, returning default"); return "Lobby";
    }
}

void GamesListViewV2::ShowPartsOfGameMode() {
    headerText->SetText(GetLocalizedString(HeaderKey()));

    const Dictionary<GameMode, List<Ref<SceneObject>>> groups = {{GameMode::Standard, visibleInStandard},
                                                                 {GameMode::HighRoller, visibleInHighRoller},
                                                                 {GameMode::Invitational, visibleInInvitational},
                                                                 {GameMode::Battle, visibleInBattle},
                                                                 {GameMode::TeamMiniTournaments, visibleInTeamMiniTournament}};
    const auto shown = groups.Get(loadedGameMode);
    for (const auto& group : groups)
        for (const Ref<SceneObject>& part : group.value) part->SetActive(shown.Contains(part));

    IFanPage* fanPage = GameEngine::FindService<IFanPage>();
    const auto* metadata = GameEngine::FindService<MetadataManager>();
    facebookLikeButton->OwnerSceneObject().SetActive(GameSettings().AllowFacebookFollowCheck() && fanPage &&
                                                     !fanPage->ShouldHideFBLikeButton() &&
                                                     (!metadata || metadata->EnableSocialMediaLogin()));
    if (fanPage) facebookLikeButton->OnClick().Add({fanPage, &IFanPage::OnLikeButtonClicked});
}

void GamesListViewV2::InstantiateLobbyCategories() {
    if (!lobbyCategoryTabs.IsEmpty()) return;
    auto categories = GameEngine::GetVOList<LobbyCategoriesVO>();
    categories.Sort([](const auto& a, const auto& b) { return a->DisplayOrder < b->DisplayOrder; });
    for (const Ptr<LobbyCategoriesVO>& category : categories) {
        if (category->DisplayOrder == 0) firstCategory = category;
        const auto tab = lobbyCategoryTabs.Add(categoryTabTemplate->Instantiate<LobbyCategoryTab>(categoryTabContainer));
        tab->OwnerSceneObject().SetName(category->Id + "Tab");
        tab->Populate(category->IconAssetId, category->Title, category->Id);
        tab->Button()->OnClick().Add({this, [this, category] { OnCategoryClicked(category); }});
    }
}

void GamesListViewV2::OnCategoryClicked(const Ptr<LobbyCategoriesVO>& category) {
    const ListMode mode = category->ListModeEnum();
    currentCategory = category;
    currentListMode = mode == ListMode::All || mode == ListMode::Favorite ? mode : ListMode::Category;
    Afterimage::LeaveWholeScreen(); // keeps the old picture until the new tiles are there
    RefreshContent(false, true);
    places.Remove(loadedGameMode);
}

void GamesListViewV2::RemoveHolders() {
    const auto pools = GameEngine::ObjectPoolManager();
    for (const Ref<SharedTileHolder>& holder : sharedTileHolders)
        if (pools->HasPool<SharedTileHolder>()) pools->ReturnInstanceToPool(holder);
        else holder->Unload();
    tilesContainer->RemoveAllChildren();
    sharedTileHolders.Clear();
    cullibleGameTiles.Clear();
    queuedGameTileHolders.Clear();
}

bool GamesListViewV2::KeepTile(const Ptr<ITileInfo>& tile, const Ptr<TournamentListing>& tournament) const {
    if (InExcludedList(loadedGameMode, tile)) return false;
    const bool isWanted = currentListMode != ListMode::Favorite || IsFavorite(*tile);
    const auto* tournaments = GameEngine::FindService<ITournaments>();
    const auto* teams = GameEngine::FindService<IMiniTournaments>();
    switch (loadedGameMode) {
    case GameMode::Standard:
        return currentListMode == ListMode::Category ? tile->Category() == currentCategory->Id : isWanted && !tile->IsHighRollerOnly();
    case GameMode::HighRoller: return isWanted && tile->IsHighRoller();
    case GameMode::Invitational: return IsInInvitational(*tile, tournament);
    case GameMode::Battle:
        if (tournament && (tournament->IsBlackjack || !tournament->CasinoGameList.IsEmpty())) return IsInInvitational(*tile, tournament);
        return tournaments && tournaments->IsBattleGame(tile->CasinoGameEnum());
    case GameMode::TeamMiniTournaments: return teams && teams->TeamMiniTournamentsCasinoGames().Contains(tile->CasinoGameEnum());
    default: GameEngine::LogError("Unexpected GameMode in GamesListView"); return true;
    }
}

bool GamesListViewV2::UseHalf() const {
    return CorvaneEngine::IsStandard() && currentListMode == ListMode::All &&
           (!currentCategory || currentCategory->ListModeEnum() == ListMode::All);
}

auto GamesListViewV2::GameColumns(const TileInfos& tiles, const Ptr<TournamentListing>& tournament) const -> List<TileInfos> {
    using ITileInfoExtensions::IsLobbyHalfSized;
    List<TileInfos> columns;
    for (int i = 0; i < tiles.Count(); ++i) {
        if (!tiles[i]) GameEngine::LogWarning("Found Null Game Tile in OrderedGameTiles list. Skipping");
        if (!KeepTile(tiles[i], tournament)) continue;

        TileInfos held{tiles[i]};
        if (UseHalf() && IsLobbyHalfSized(*tiles[i]) && tiles.HasIndex(i + 1)) {
            if (KeepTile(tiles[i + 1], tournament) && IsLobbyHalfSized(*tiles[i + 1])) held.Add(tiles[++i]);
            else
                GameEngine::LogWarning("Game Launcher{0} is marked Half Size but next one is not half sized. Using Full size tiled.",
                                       tiles[i]->TileId());
        }
        columns.Add(std::move(held));
    }
    return columns;
}

void GamesListViewV2::InstantiateCIVTBlackjackTile(bool attemptAutoloadLauncher) {
    const auto tile = MenuTileInfo::BlackjackTile();
    tile->contextId.clear();
    tile->messages.Clear();
    if (attemptAutoloadLauncher && !autoOpenedLauncher)
        tile->onLoaded = {this, [this](const Ref<BaseLobbyTile>& loaded) { (autoOpenedLauncher = loaded)->OnAutoOpen(); }};
    InstantiateOrQueueTileHolder({tile});
}

auto GamesListViewV2::MenuColumns() const -> List<TileInfos> {
    List<TileInfos> columns;
    if (!CorvaneEngine::IsStandard() || !currentCategory || !currentCategory->ShouldDisplayMenuTiles) return columns;
    const auto rows = MenuTiles::Configs();
    for (int i = 0; i < rows.Count(); ++i) {
        TileInfos held{MenuTiles::GetTileInfoForMenu(rows[i])};
        if (rows.HasIndex(i + 1) && ITileInfoExtensions::IsHalf(*rows[i]) && ITileInfoExtensions::IsHalf(*rows[i + 1]))
            held.Add(MenuTiles::GetTileInfoForMenu(rows[++i]));
        held.RemoveAll([](const Ptr<ITileInfo>& tile) { return !tile; });
        if (!held.IsEmpty()) columns.Add(std::move(held));
    }
    return columns;
}

DateTime GamesListViewV2::NextRetirement() {
    DateTime next = DateTime::MaxValue();
    for (const Ptr<ITileInfo>& tile : OrderedGameTiles()) {
        const DateTime end = TimeWindow::FromUnixSeconds(0, tile ? ITileInfoExtensions::ExpireAt(*tile) : 0).end;
        if (end > ServerTime::UtcNow()) next = std::min(next, end);
    }
    FetchAfter(next);
    return next;
}

// Shows changes in the player's data, such as the new season of a feature. They wait until nothing covers the tiles.
void GamesListViewV2::OnUpdate() {
    if (hasNews && isFilled && !IsCovered()) {
        hasNews = false;
        TakeNews();
    }
}

void GamesListViewV2::TakeNews() {
    const auto areSame = [](const Ptr<ITileInfo>& a, const Ptr<ITileInfo>& b) {
        return Cast<MenuTileInfo>(a)->LooksLike(*Cast<MenuTileInfo>(b));
    };
    const List<TileInfos> latest = menuColumns.IsEmpty() ? menuColumns : MenuColumns();
    if (retirement < ServerTime::UtcNow() || latest.Count() != menuColumns.Count()) return RefreshContent(false, false);
    for (int i = 0; i < latest.Count(); ++i) {
        if (std::ranges::equal(latest[i], menuColumns[i], areSame)) continue;
        const auto isPlace = [&](const Ref<SharedTileHolder>& holder) { return holder->TileVOs() == menuColumns[i]; };
        if (const Ref<SharedTileHolder> holder = sharedTileHolders.Find(isPlace)) holder->Populate(this, latest[i], false);
        menuColumns[i] = latest[i];
    }
}

void GamesListViewV2::InstantiateOrQueueTileHolder(TileInfos tileInfos) {
    if (sharedTileHolders.Count() < GameSettings().SlotsTilesAsyncBuffer()) InstantiateAndPopulateTileHolder(tileInfos, true);
    else queuedGameTileHolders.Add(std::move(tileInfos));
}

void GamesListViewV2::InstantiateAndPopulateTileHolder(const TileInfos& tileInfos, bool startLoading) {
    const auto pools = GameEngine::ObjectPoolManager();
    const auto holder = pools->HasPool<SharedTileHolder>()
                            ? pools->GetInstanceFromPool<SharedTileHolder>()
                            : PlayerHomeView::GetViewFromAvailableResources<SharedTileHolder>("SharedTileHolder");
    SceneObjectExtensions::SetParentAndResetTransform(holder, tilesContainer);
    sharedTileHolders.Add(holder);
    cullibleGameTiles.Add(holder);
    holder->Populate(this, tileInfos, !startLoading);
}

void GamesListViewV2::StartTilesRoutineIfNeeded() {
    if (tilesRoutine) return GameEngine::LogEntry("Tiles Coroutine is not null, probably already started");
    if (isFilled && !isTilesLoadCompleted) tilesRoutine = GameEngine::ExecuteCoroutine(TilesRoutine());
}

Routine GamesListViewV2::TilesRoutine() {
    for (const TileInfos& tileInfos : std::exchange(queuedGameTileHolders, {})) InstantiateAndPopulateTileHolder(tileInfos, false);

    // Waits until the row is visible: only then does its layout tell where a game is and which tiles are in view.
    while (!IsActiveAndEnabled()) co_await NextFrame{};
    ReturnToPlace();
    while (centerOnTileOnceLoaded != CasinoGamesEnum::None) {
        co_await NextFrame{};
        if (IsActiveAndEnabled()) CenterOnGameTile(std::exchange(centerOnTileOnceLoaded, CasinoGamesEnum::None));
    }

    const auto waits = [](const Ref<SharedTileHolder>& holder) { return holder->NeedToStartLoading(); };
    const auto isInView = [](const Ref<SharedTileHolder>& holder) { return holder->PriorityLoad(); };
    const auto areEnoughUnderWay = [this] {
        int tiles = 0;
        for (const Ref<SharedTileHolder>& holder : sharedTileHolders) tiles += holder->TilesUnderWay();
        return tiles >= MostTilesUnderWay;
    };
    while (sharedTileHolders.Any(waits)) {
        if (!IsActiveAndEnabled() || areEnoughUnderWay()) {
            co_await NextFrame{};
            continue;
        }
        sharedTileHolders.At(sharedTileHolders.FindIndex(isInView), sharedTileHolders.Find(waits))->StartLoadingNextTile();
        const double interval = GameSettings().SlotsTilesAsyncPopulationIntervalSec();
        co_await Seconds{interval};
    }
    isTilesLoadCompleted = true;
}

void GamesListViewV2::OpenGameLauncher(CasinoGamesEnum game) {
    LogLobbyFpsOnce();
    auto* battles = GameEngine::FindService<IBattles>();
    if (CorvaneEngine::GameMode() != GameMode::Battle || !battles) return Base::OpenGameLauncher(game);
    if (LobbyNotices::AskAboutUnfinishedGame()) return;
    targetLauncherGameEnum = game;
    MakeRoomForLauncher();
    battles->OpenBattleBetPopup(game);
}

void GamesListViewV2::ReturnToPlace() {
    if (!std::exchange(isPlaceDue, false)) return;
    Layout::RebuildAll();
    if (const float* place = places.Find(loadedGameMode)) ScrollTo(*place);
}

void GamesListViewV2::CenterOnGameTile(CasinoGamesEnum game) {
    Layout::RebuildAll();
    if (const auto holder = sharedTileHolders.Find([&](const Ref<SharedTileHolder>& other) { return other->ContainsGame(game); }))
        CenterOn(holder->OwnerSceneObject());
}

}
