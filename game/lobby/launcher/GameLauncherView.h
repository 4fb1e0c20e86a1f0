#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Button;
}

namespace Com::Velquor::Corvane {

class GamesLauncherListView;
class IJackpotTicker;
class LauncherBetLevelButton;
struct GameLauncherVO;
struct SlotsConfigVO;

// One machine's page of the launcher, with up to four bets to start it with.
class GameLauncherView : public BaseViewComponent {
public:
    void Populate(Ref<GamesLauncherListView> owner, Ptr<Corvane::GameLauncherVO> launcherRow);
    const Ptr<Corvane::GameLauncherVO>& GameLauncherVO() const { return row; }
    // Opens the bets that the player's level has reached.
    void RefreshButtonsState();

protected:
    void OnComponentReady() override;

private:
    List<std::int64_t> OfferedMultipliers() const;
    // The high-roller levels follow the regular ones; -1 for a multiplier that is neither.
    int BetLevelIndexOf(std::int64_t multiplier) const;
    std::string JackpotTextOf(std::int64_t multiplier) const;
    void CacheGameLoadingScreen();
    void LoadGame(std::int64_t multiplier);
    void OnCloseButtonClick();

    Ref<GamesLauncherListView> ownerView;
    Ptr<Corvane::GameLauncherVO> row;
    Ptr<SlotsConfigVO> config;
    List<std::int64_t> multipliers;
    List<Ref<LauncherBetLevelButton>> betButtons;

    Ref<Button> closeButton;
    Ref<SceneObject> betButtonsContainer;
    Ref<IJackpotTicker> progressivesView;

    OPTIONAL(progressivesView)
    FIELDS(GameLauncherView, BaseViewComponent, closeButton, betButtonsContainer, progressivesView)
};

}
