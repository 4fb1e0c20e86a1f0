#pragma once
#include "engine/scene/Template.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/CasinoGamesEnum.h"

namespace Com::Velquor {
class Button;
class DragRelay;
struct PointerEvent;
}

namespace Com::Velquor::Corvane {

class BaseGamesListView;
class GameLauncherView;
class ITileInfo;
struct GameLauncherVO;

// Shows the page of one game, its launcher, on which the player chooses his bet. Arrows and swipes lead to the neighbouring games.
class GamesLauncherListView : public BaseViewComponent {
public:
    static constexpr int BetLevelButtonCount = 4;

    void Populate(Ref<BaseGamesListView> owner);
    Ref<BaseGamesListView> OwnerGamesListView() const { return ownerGamesListView; }
    const List<Ptr<Template>>& BetLevelButtons() const { return betLevelButtons; }

    // Loads and shows the launcher page of `game`. The page isn't shown if the player has closed the launcher or chosen another game
    // meanwhile.
    void LoadLauncher(CasinoGamesEnum game);
    void ScrollLaunchers(int direction);
    void OnCloseLauncher();
    void RefreshBetLevelButtons();
    void Clear(bool unloadAssets);
    void ToggleVisibility(bool isVisible) override;

protected:
    bool IsValidComponent() override;

private:
    static bool CanStepTo(const Ptr<ITileInfo>& entry);

    void OnLauncherAssetLoaded(const Ptr<GameLauncherVO>& row, const Ref<SceneObject>& instance);
    void OnLauncherAssetFailed(const Ptr<GameLauncherVO>& row);
    void PopulateLauncher();
    void PutPagesAway();
    void ToggleNavButtonsIntarction(bool isInteractable);
    void OnBeginDrag(const PointerEvent& event);
    void OnEndDrag(const PointerEvent& event);

    Ref<BaseGamesListView> ownerGamesListView;
    Dictionary<CasinoGamesEnum, Ref<GameLauncherView>> launchers;
    Ptr<GameLauncherVO> currentLauncherVO, awaitedLauncherVO;
    Ref<DragRelay> dragRelay;
    Vec2 dragStart;
    int dragThreshold = 0;

    Ref<SceneObject> pagesContainer, hiddenContainer;
    Ref<Velquor::Button> nextButton, previousButton;
    List<Ptr<Template>> betLevelButtons;

    FIELDS(GamesLauncherListView, BaseViewComponent, pagesContainer, hiddenContainer, nextButton, previousButton, betLevelButtons)
};

}
