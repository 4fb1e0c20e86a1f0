#pragma once
#include "framework/ui/buttons/BaseButtonComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseGamesListView;
class TournamentView;

// Switches the battle room between its machines and its tournament's board.
class BattleTabs : public BaseViewComponent {
public:
    void Populate(Ref<BaseGamesListView> list, List<Ref<SceneObject>> shownWithGames);
    // Gives the list its strip back, and goes.
    void Leave();

protected:
    // Shows the games again, as the room's bar also returns whenever the lobby shows its content.
    void OnEnable() override;

private:
    void ShowTab(bool isOfGames);
    void OnGamesButtonClick();
    void OnLeaderboardButtonClick();
    void OnInfoButtonClick();

    Ref<BaseGamesListView> OwnerView;
    List<Ref<SceneObject>> transformsWhileInGameMode;

    Ref<ToggleButton> gamesButton, leaderboardButton;
    Ref<Velquor::Button> infoButton;
    Ref<TournamentView> leaderboard;

    FIELDS(BattleTabs, BaseViewComponent, gamesButton, leaderboardButton, infoButton, leaderboard)
};

}
