// The lobby's tile that opens the battle room, where the player chooses a machine for a battle, and the tabs of that room.
#include "game/CorvaneEngine.h"
#include "game/features/battles/views/room/BattleTabs.h"
#include "game/features/tournaments/TournamentManager.h"
#include "game/lobby/games/GamesListViewV2.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/tiles/menu/MenuTiles.h"
#include "game/lobby/windows/LobbyWindows.h"

namespace Com::Velquor::Corvane {
namespace {

constexpr const char* BattleTabsAssetId = "BattleTabs";

Ptr<MenuTileInfo> BattleTile(const MenuTileConfigTO&) {
    constexpr auto source = TournamentDataSource::Battle;
    return Tournaments().ActiveTournament(source) ? Tournaments().MenuTileInfoForTournament(source) : nullptr;
}

const MenuTileType tile("Battle", {.info = BattleTile, .open = [](PlayerHomeView& home, const std::string&) { home.OpenBattleLobby(); }});

void PlaceBattleTabs(GamesListViewV2& list) {
    if (const auto former = list.OwnerSceneObject().GetInChildren<BattleTabs>(Search::IncludeInactive)) former->Leave();
    if (CorvaneEngine::GameMode() != GameMode::Battle) return;
    const auto onLoaded = [&list](bool isLoaded) {
        if (isLoaded) PlaceBattleTabs(list);
    };
    if (!list.HomeView()->Windows().CheckIfAssetsAreLoaded({BattleTabsAssetId}, {&list, onLoaded})) return;
    const auto tabs = PlayerHomeView::GetViewFromAvailableResources<BattleTabs>(BattleTabsAssetId);
    tabs->OwnerSceneObject().SetParent(&list.OwnerSceneObject(), false);
    tabs->Populate(&list, list.StripParts());
}

const GuestOf<GamesListViewV2> battleTabs(PlaceBattleTabs);

}
}
