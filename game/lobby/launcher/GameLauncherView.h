#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class GamesLauncherListView;
class ProgressivesValuesDisplayView;
class LauncherBetLevelButton;
struct GameLauncherVO;
struct SlotsConfigVO;

// One machine's page in the launcher, with up to four bets from which the player chooses one to start.
class GameLauncherView : public BaseWindowView {
public:
    void Populate(Ref<GamesLauncherListView> owner, Ptr<Corvane::GameLauncherVO> launcherRow);
    const Ptr<Corvane::GameLauncherVO>& GameLauncherVO() const { return row; }
    // Unlocks the bets that the player's level allows.
    void RefreshButtonsState();
    void Close() override;

private:
    List<std::int64_t> OfferedMultipliers() const;
    // The multiplier's index in the list of the regular multipliers followed by those for high rollers; -1 if it isn't there.
    int BetLevelIndexOf(std::int64_t multiplier) const;
    std::string JackpotTextOf(std::int64_t multiplier) const;
    void CacheGameLoadingScreen();
    void LoadGame(std::int64_t multiplier);

    Ref<GamesLauncherListView> ownerView;
    Ptr<Corvane::GameLauncherVO> row;
    Ptr<SlotsConfigVO> config;
    List<std::int64_t> multipliers;
    List<Ref<LauncherBetLevelButton>> betButtons;

    Ref<SceneObject> betButtonsContainer;
    Ref<ProgressivesValuesDisplayView> progressivesView;
    int timesBet = 1; // multiplies the bets shown here, for machines that open with an extra bet switched on

    OPTIONAL(progressivesView)
    FIELDS(GameLauncherView, BaseWindowView, betButtonsContainer, progressivesView, timesBet)
};

}
