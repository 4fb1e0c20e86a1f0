#pragma once
#include "engine/scene/Template.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/CasinoGamesEnum.h"
#include "game/features/battles/BattlesRecords.h"

namespace Com::Velquor {
class Image;
}

namespace Com::Velquor::Corvane {

class LauncherBetLevelButton;
class PlayerHomeView;

// Asks at which stake the player wants to battle at a machine, and starts the search.
class BattleBetView : public BaseWindowView {
public:
    // Opens the popup in the lobby. If its assets aren't loaded yet, they are loaded first.
    static void Open(CasinoGamesEnum game);
    // Tells in a popup why no battle starts. The keys of the popup's texts begin with `subject`.
    static void ShowRefusal(std::string_view subject, std::string_view button = "Button", Delegate<void()> onClosed = {});

    void Populate(CasinoGamesEnum game, Ref<PlayerHomeView> homeView);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && betLevelButtons.Count() == 4; }
    void OnComponentDestroyed() override;

private:
    void Listen(bool isOn);
    bool CanAfford(const CompetitiveGameCostInfo& tier) const;
    void AddBetLevelButton(int index);
    void OnBetLevelSelected(int index);
    void OnFindMatchButtonClick();
    void OnFindGameRequestSent();
    void OnFindGameRequestFailed();
    void OnCompetitiveDisabled();

    Ref<PlayerHomeView> OwnerHomeView;
    CasinoGamesEnum TargetGameEnum = CasinoGamesEnum::None;
    int NumberOfSpins = 0;
    List<Ref<LauncherBetLevelButton>> allBetLevelButtons;
    Ref<LauncherBetLevelButton> selectedBetLevelButton;
    CompetitiveGameCostInfo selectedBattleCostInfo;

    Ref<Button> findMatchButton;
    Ref<Image> gameImage;
    Ref<Label> matchCostDetailsTextField;
    Ref<SceneObject> betLevelButtonContainer;
    List<Ptr<Template>> betLevelButtons;

    FIELDS(BattleBetView, BaseWindowView, findMatchButton, gameImage, matchCostDetailsTextField, betLevelButtonContainer, betLevelButtons)
};

}
