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

// A game with a module of its own, as a static object in its own file. LoadGameModule leads into it.
//     const GameModuleFeature table([]() -> Ptr<IGameModule> { return Create<BlackjackGameModule>(); });
struct GameModuleFeature : Enlisted<GameModuleFeature> {
    explicit GameModuleFeature(Ptr<IGameModule> (*create)()) : create(create) {}

    Ptr<IGameModule> (*create)();
};

// Takes the player from start-up to the lobby, into a machine and back, behind the loading screen. It is registered as
// IGameModulesManager, as IWhereabouts and as itself.
class CorvaneGameModulesManger : public BaseGameModulesManager, public IWhereabouts {
public:
    void OnGameEngineInitializing();
    void LoadStartModule();
    void LoadPlayerHome();
    // The battle id is empty outside battles.
    void LoadCasinoGame(CasinoGamesEnum game, std::int64_t minBet, std::int64_t betMultiplier, std::string_view competitiveGameId = {},
                        CasinoGameLoadSource source = CasinoGameLoadSource::None);
    // The caller has told the module what to load.
    void LoadGameModule(const std::string& moduleName, CasinoGameFamilyEnum family, const std::string& loadingScreenAssetId = {});
    // Opens the machine of the player's unfinished game, in the room it was played in.
    void ResumeCasinoGame();
    void ReloadCompetitiveCasinoGame();

    // Shows the default screen if there is no id. A screen that is showing stays.
    void ShowLoadingScreen(const std::string& assetId = {});
    void UpdateLoaderProgress(float progress);
    void HideLoadingScreen(bool immediately);

    // Restart or contact support; an empty text is the general one. There is one such popup at a time.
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

    std::optional<int> framesCounter; // while a game's load waits for the loading screen to appear
    std::string targetModuleName;
    Ref<IModalPopupView> errorPopup;
};

}
