#pragma once
#include "engine/core/Enlisted.h"
#include "engine/core/JsonValue.h"
#include "framework/core/modules/BaseGameModulesManager.h"
#include "game/CasinoGameLoadEnum.h"
#include "game/CasinoGamesEnum.h"
#include "game/IWhereabouts.h"

#include <optional>

namespace Com::Velquor::Pelmont {
class IModalPopupView;
}

namespace Com::Velquor::Corvane {

class CasinoGameModule;

// Registers a game that isn't one of the usual slot machines, such as blackjack, with the class that runs it, its module. LoadGameModule
// takes the player there. Declare a static object in the game's file:
//     const GameModuleFeature table([]() -> Ptr<IGameModule> { return Create<BlackjackGameModule>(); });
struct GameModuleFeature : Enlisted<GameModuleFeature> {
    explicit GameModuleFeature(Ptr<IGameModule> (*create)()) : create(create) {}

    Ptr<IGameModule> (*create)();
};

// Takes the player from the start-up to the lobby, to a machine and back, with a loading screen in between. Registered as
// IGameModulesManager, as IWhereabouts and under its own class.
class CorvaneGameModulesManger : public BaseGameModulesManager, public IWhereabouts {
public:
    void OnGameEngineInitializing();
    void LoadStartModule();
    void LoadPlayerHome();
    // Loads the game and shows it. `competitiveGameId` is the battle's id; empty outside battles.
    void LoadCasinoGame(CasinoGamesEnum game, std::int64_t minBet, std::int64_t betMultiplier, std::string_view competitiveGameId = {},
                        CasinoGameLoadSource source = CasinoGameLoadSource::None);
    // Shows the loading screen, and then switches to the module. The module must already know which game it is to load.
    void LoadGameModule(const std::string& moduleName, CasinoGameFamilyEnum family, const std::string& loadingScreenAssetId = {});
    // Opens the machine of the player's unfinished game, in the game mode in which he has played it.
    void ResumeCasinoGame();
    void ReloadCompetitiveCasinoGame();

    // Shows the loading screen of that id, or without an id the default one. Does nothing if one is already visible.
    void ShowLoadingScreen(const std::string& assetId = {});
    void UpdateLoaderProgress(float progress);
    void HideLoadingScreen(bool immediately);

    // Lets the player restart the game or contact support. Empty texts are replaced by general ones. Only one such popup is open at a time.
    static void ShowErrorPopup(std::string_view title, std::string_view content, std::string_view confirmText, bool offersSupport = true);
    static void ShowGlobalErrorPopup(bool offersSupport = true) { ShowErrorPopup({}, {}, {}, offersSupport); }

    bool IsInitializing() const override;
    bool IsInLobby() const override;
    bool IsInCasino() const;
    bool IsInBlackjack() const { return IsCurrentModule("BlackjackGameModule"); }
    bool IsInRaids() const { return IsCurrentModule("RaidsGameModule"); }
    bool IsLoading() const override { return framesCounter || CurrentTargetModule(); }
    std::string CurrentModuleName() const override { return BaseGameModulesManager::CurrentModuleName(); }
    CasinoGamesEnum CurrentCasinoGameEnum() const override;
    std::string CurrentCategoryTitle() const override;

    CasinoGamesEnum TragetLoadingCasinoGameEnum = CasinoGamesEnum::None;
    CasinoGameFamilyEnum TragetLoadingCasinoGameFamilyEnum = CasinoGameFamilyEnum::None;
    CasinoGameFamilyEnum CurrentCasinoGameFamilyEnum = CasinoGameFamilyEnum::None;

protected:
    void OnCreated() override;

private:
    Ref<CasinoGameModule> Casino() const;
    void LoadTargetCasinoModule();

    void OnGameInitGameModuleSuccess();
    void OnLoadHomeModuleSuccess();
    void OnLoadCasinoGameModuleSuccess();
    void OnCompetitiveGameReloadCallback(bool isSuccess);

    void OnGlobaModuleTransitionFailure(Ref<IGameModule> module);
    void OnCasinoModuleTransitionFailure(Ref<IGameModule> module);
    void OnBaseViewValidationErrorEvent() { ShowModuleTransitionLoadFailurePopup(); }
    void ShowModuleTransitionLoadFailurePopup();
    void OnGlobalErrorPopupAction(int result, const JsonValue&);

    std::optional<int> framesCounter; // counts the frames in which the loading screen appears, before a game starts to load
    std::string targetModuleName;
    Ref<IModalPopupView> errorPopup;
};

}
