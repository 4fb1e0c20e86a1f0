#pragma once
#include "engine/core/Routine.h"
#include "framework/core/events/GameEvents.h"
#include "framework/services/assets/IGameAsset.h"
#include "framework/ui/screens/IUIScreen.h"
#include "game/casino/controllers/BaseCasinoGameController.h"
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/casino/registry/MachineDescription.h"

namespace Com::Velquor::Corvane {

class BaseServiceCall;

// The controller of a slot machine, which connects its logic, its screen and the backend. It loads the machine's data and its assets at the
// same time. During play, it sends each spin to the backend and gives the reply to the logic that has requested it.
class BaseCasinoSlotController : public BaseCasinoGameController {
public:
    explicit BaseCasinoSlotController(const MachineDescription& machine) : BaseCasinoGameController(machine.game), machine(machine) {}

    bool IsVertical() const override;
    void StartGame() override;
    void Unload() override;

    // The class of the machine's SlotData in replies.
    const Type& SlotDataType() const { return *machine.slotData; }
    // The ids of the `SlotsConfigVO` of the base game, the free game and the bonus game. Empty if the machine has no such mode.
    std::string SlotsConfigVOId() const;
    std::string FreeGameSlotsConfigVOId() const;
    std::string BonusGameSlotsConfigVOId() const;
    Ref<IBaseGameLogicController> BaseGameLogicController() const { return baseGame; }
    Ref<BaseBonusGameLogicController> BonusGameSlotLogicController() const { return bonusGame; }

protected:
    void ExecuteLoadLogic() override;

    virtual Ptr<IBaseGameLogicController> CreateBaseGameLogicController(std::string_view configId);
    virtual Ptr<BaseFreeGameLogicController> CreateFreeGameLogicController(std::string_view configId);
    virtual Ptr<BaseBonusGameLogicController> CreateBonusGameLogicController(std::string_view configId);
    virtual void ShowScreen(const std::string& assetId, UIReadyDelegate onShown, UIFailureDelegate onFail);
    // The templates that must be loaded before the game starts: those of the base game's reels.
    virtual List<std::string> ReelAssetIds() const;

private:
    // The state of one visit to the machine. It owns the callbacks of the visit, so none of them is called after the player has left.
    struct Visit : Object {
        bool startedSlotAssetLoad = false, hasRequestedAllAssets = false;
        bool isNewSlotDataReady = false, isScreenReady = false, allReelsLoaded = false, rateUsPopupReady = false;
        List<std::string> awaitedCommonBundles;
        Ptr<RequestResumeGameServiceResponse> resumeGameServiceResponse;
    };
    template <class... A> auto DuringVisit(void (BaseCasinoSlotController::*handler)(A...));

    Routine RequestNewGame();
    Routine ResumeGame();
    Routine ResumeCompetitiveGame();
    void OnResumed(const Ptr<RequestResumeGameServiceResponse>& reply);
    void OnSlotDataReady(const Ptr<BaseSlotDataSTO>& slotData);

    void LoadCommonSlotsBundles();
    void OnCommonBundleLoaded(Ptr<IAssetBundle> bundle);
    void CheckIfCommonBundlesAreLoaded();
    void LoadSlotAssets();
    void LoadGameReels();
    void LoadSymbols(const Ptr<BaseSlotsLogicController>& logic);
    void LoadRateUsPopup();
    void CreateFeatureLogic();
    void OnHomeAssetLoaded(Ref<IUIScreen> screen);
    void OnScreenReady();
    void OnReelAssetLoaded(Ptr<IGameAssetsBatch> batch);
    void OnSymbolReady(Ptr<BaseSlotSymbol> symbol);
    void OnRateUsPopupReady(Ptr<IGameAsset> popup);

    void UpdateLoaderProgress(float increment);
    bool IsGameReady() const;
    void CheckIfGameIsReady();
    void ExecuteOnGameReadyLogic();

    void OnStartSpinRequestSuccessEvent(const Ptr<IGameEvent>& event);
    Routine InvokeSpinService(Ref<BaseSlotsLogicController> logic);
    void OnSpinServiceSuccess(BaseSlotsLogicController& logic, const BaseSpinSlotsServiceResponse& reply);

    void OnSymbolFailed(Ptr<BaseSlotSymbol> symbol);
    void OnAssetLoadFailed(const std::string& path);
    void OnCommonBundleFailed(Ptr<IAssetBundle> bundle);
    void OnRateUsPopupFailed(Ptr<IGameAsset> asset);
    void GenericOnLoadAssetFailed(Ptr<IGameAssetsBatch> batch);
    void FailForLackOf(std::string_view kind, std::string_view id);
    template <class Step> void TakeReply(const Ref<Visit>& asker, const BaseServiceCall& call, Step step);
    void OnGameBackendServiceFailed(const BaseServiceCall& call);

    MachineDescription machine;
    float loadProgress = 0; // kept when the player leaves, so at his next visit the progress bar goes on from here
    Ptr<Visit> visit;
    Ptr<IBaseGameLogicController> baseGame;
    Ptr<BaseFreeGameLogicController> freeGame;
    Ptr<BaseBonusGameLogicController> bonusGame;
};

}
