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
    // Opens over the lobby, once its assets are loaded.
    static void Open(CasinoGamesEnum game);
    // Tells in a popup why there is no battle. `subject` begins the keys of its texts.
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
