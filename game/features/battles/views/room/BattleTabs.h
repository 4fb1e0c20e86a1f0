#pragma once
#include "framework/ui/buttons/BaseButtonComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseGamesListView;
class TournamentView;

// The tabs of the battle room: one shows its machines, the other the ranking of its tournament.
class BattleTabs : public BaseViewComponent {
public:
    void Populate(Ref<BaseGamesListView> list, List<Ref<SceneObject>> shownWithGames);
    // Removes the tabs. Shows the objects of `shownWithGames` again, as the tab with the ranking hides them.
    void Leave();

protected:
    // Opens the tab of the machines each time the lobby shows this view again.
    void OnEnable() override;

private:
    void ShowTab(bool isOfGames);
    void OnGamesButtonClick();
    void OnLeaderboardButtonClick();
    void OnInfoButtonClick();

    Ref<BaseGamesListView> OwnerView;
    List<Ref<SceneObject>> transformsWhileInGameMode;

    Ref<ToggleButton> gamesButton, leaderboardButton;
    Ref<Velquor::Button> closeLeaderboardButton, infoButton;
    Ref<TournamentView> leaderboard;

    FIELDS(BattleTabs, BaseViewComponent, gamesButton, leaderboardButton, closeLeaderboardButton, infoButton, leaderboard)
};

}
