#include "game/features/battles/views/room/BattleTabs.h"

#include "framework/core/scene/SceneObjectExtensions.h"
#include "game/features/tournaments/window/TournamentView.h"
#include "game/lobby/games/BaseGamesListView.h"
#include "game/lobby/rooms/SubLobbies.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(BattleTabs)

void BattleTabs::Populate(Ref<BaseGamesListView> list, List<Ref<SceneObject>> shownWithGames) {
    OwnerView = std::move(list);
    transformsWhileInGameMode = std::move(shownWithGames);
    gamesButton->Button()->OnClick().Add({this, &BattleTabs::OnGamesButtonClick});
    leaderboardButton->Button()->OnClick().Add({this, &BattleTabs::OnLeaderboardButtonClick});
    closeLeaderboardButton->OnClick().Add({this, &BattleTabs::OnGamesButtonClick});
    infoButton->OnClick().Add({this, &BattleTabs::OnInfoButtonClick});
    leaderboard->HideTier();
    ShowTab(true);
}

void BattleTabs::OnEnable() {
    if (OwnerView) ShowTab(true);
}

void BattleTabs::Leave() {
    ShowTab(true);
    Destroy();
}

void BattleTabs::ShowTab(bool isOfGames) {
    gamesButton->Toggle(isOfGames);
    leaderboardButton->Toggle(!isOfGames);
    SceneObjectExtensions::ToggleVisibilityForEach(transformsWhileInGameMode, isOfGames);
    leaderboard->ToggleVisibility(!isOfGames);
}

void BattleTabs::OnGamesButtonClick() {
    ShowTab(true);
    OwnerView->HomeView()->Rooms().ShowBattleLobby();
}

void BattleTabs::OnLeaderboardButtonClick() {
    ShowTab(false);
    leaderboard->Populate(TournamentDataSource::Battle, false);
    OwnerView->HomeView()->Rooms().HideBattleLobby();
}

void BattleTabs::OnInfoButtonClick() { OwnerView->HomeView()->Windows().ShowFUE("BattleModeFUEPopup", GameSettings().BattleFUEKey()); }

}
