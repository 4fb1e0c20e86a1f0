#pragma once
#include "framework/ui/screens/IUIManager.h"
#include "game/casino/controllers/BaseCasinoGameController.h"
#include "game/features/raids/machine/RaidsBaseGameLogicController.h"

namespace Com::Velquor::Corvane {

// Loads the raid machine for one visit, and sends its spins to the raid server.
class RaidsGameController : public BaseCasinoGameController {
public:
    RaidsGameController() : BaseCasinoGameController(CasinoGamesEnum::None) {}

    const Ptr<RaidsBaseGameLogicController>& RaidsLogicController() const { return logic; }
    void StartGame() override;
    void Unload() override;
    // Call this when the server has sent the player's latest state, without which the machine can't start.
    void OnStateKnown();

protected:
    void ExecuteLoadLogic() override;

private:
    void LoadRaidAssets();
    void OnHomeAssetLoaded(Ref<IUIScreen> screen);
    void OnAssetLoadFailed(const std::string& path);
    void OnSymbolFailed(Ptr<BaseSlotSymbol> symbol);
    void UpdateLoaderProgress(float increment);
    bool IsGameReady() const;
    void CheckIfGameIsReady();

    void InvokeSpinService();
    Routine Spinning();

    Ptr<RaidsBaseGameLogicController> logic;
    float loadProgress = 0;
    bool allReelsLoaded = false, isStateKnown = false;
};

}
