#include "game/features/raids/machine/RaidsGameController.h"

#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/bundles/BaseAssetBundle.h"
#include "framework/services/assets/manifest/ManifestVO.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/services/audio/IAudioManager.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "game/casino/controllers/IMachineScreen.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/features/raids/RaidServices.h"
#include "game/features/raids/RaidsManager.h"

namespace Com::Velquor::Corvane {

void RaidsGameController::ExecuteLoadLogic() {
    UpdateLoaderProgress(0.1f);
    logic = Create<RaidsBaseGameLogicController>();
    logic->Init();
    serverResponseTime = GameEngine::PlayTimeMilliSeconds();
    LoadRaidAssets();
}

void RaidsGameController::LoadRaidAssets() {
    const SlotsConfigVO& config = *logic->SlotsConfigVO();
    Guarded([&] {
        if (const auto row = GameEngine::GetVO<AssetManifestVO>(config.AssetId); row && !row->BundleId().empty())
            isAssetsCached = BaseAssetBundle::IsBundleCached(row->BundleId());
    });
    assetsLoadTime = GameEngine::PlayTimeMilliSeconds();
    GameEngine::UIManager()->ShowUIScreen(config.AssetId, {this, &RaidsGameController::OnHomeAssetLoaded},
                                          {this, &RaidsGameController::OnAssetLoadFailed});

    const auto onReels = [this] {
        allReelsLoaded = true;
        UpdateLoaderProgress(0.3f);
    };
    const auto onNoReels = [this](const Ptr<IGameAssetsBatch>& batch) { OnAssetLoadFailed(Format("Batch ID {0}", batch->BatchId())); };
    GameEngine::AssetsManager()->LoadAssetsBatch(config.ReelsVOs().Select([](const Ptr<SlotReelVO>& reel) { return reel->ReelTemplateId; }),
                                                 {this, onReels}, {this, onNoReels});
    for (const Ptr<BaseSlotSymbol>& symbol : logic->Symbols())
        symbol->LoadSymbolAssets({this, [this] { UpdateLoaderProgress(0.1f); }}, {this, &RaidsGameController::OnSymbolFailed});
}

void RaidsGameController::OnHomeAssetLoaded(Ref<IUIScreen> screen) {
    if (!(homeView = Cast<IMachineScreen>(screen))) return OnAssetLoadFailed(screen->AssetID());
    assetsLoadTime = GameEngine::PlayTimeMilliSeconds() - assetsLoadTime;
    CheckIfGameIsReady();
}

void RaidsGameController::OnAssetLoadFailed(const std::string& path) {
    GameEngine::LogError("Unable to load asset at path " + path);
    InvokeCallbacks(false);
}

void RaidsGameController::OnSymbolFailed(Ptr<BaseSlotSymbol> symbol) {
    GameEngine::LogError("Failed to initialize Casino Slot Controller [RaidsGameController] due to missing symbol [{0}]", symbol->Id());
    InvokeCallbacks(false);
}

// Adds to the loading bar. This may have been the last thing to load, so also checks whether the machine is ready.
void RaidsGameController::UpdateLoaderProgress(float increment) {
    loadProgress = std::min(loadProgress + increment, 0.95f);
    GameEngine::Dispatch<BaseLoadingScreenEvent>(BaseLoadingScreenEvent::LoadProgress, loadProgress);
    CheckIfGameIsReady();
}

bool RaidsGameController::IsGameReady() const {
    return isStateKnown && logic && homeView && allReelsLoaded &&
           logic->Symbols().All([](const auto& symbol) { return symbol->AreAssetsLoaded(); });
}

void RaidsGameController::OnStateKnown() {
    isStateKnown = true;
    CheckIfGameIsReady();
}

void RaidsGameController::CheckIfGameIsReady() {
    if (!IsLoadPending() || !IsGameReady()) return;
    GameEngine::AddEventListener(SlotsControllerEvent::OnStartSpinRequestSuccess, {this, &RaidsGameController::InvokeSpinService});
    InvokeCallbacks(Guarded([this] { homeView->Populate(logic, nullptr, nullptr); }));
}

void RaidsGameController::StartGame() {
    GameEngine::Dispatch<SlotsControllerEvent>(SlotsControllerEvent::OnGameLoadedAndReadyToStart, nullptr);
}

void RaidsGameController::InvokeSpinService() {
    GameEngine::GetService<CasinoGamesManager>()->LogGameSpin(GameType());
    if (Raids().IsEventActive()) Start(Spinning());
}

Routine RaidsGameController::Spinning() {
    auto spin = RaidServices::Spin(logic->PlayerBet());
    co_await spin;
    if (spin) {
        Raids().OnSpinReplied(*spin.Reply());
        logic->OnRaidSpinResultReceived(spin.Reply());
    } else if (spin.HasCome()) {
        BackendGatewayErrorHandler::ShowServiceErrorPopup(spin.UntypedReply(), "RaidsGameController", "Raids Spin API Failure",
                                                          NameOf(CasinoGamesEnum::RaidSlots));
    }
}

void RaidsGameController::Unload() {
    GameEngine::RemoveEventListener(SlotsControllerEvent::OnStartSpinRequestSuccess, {this, &RaidsGameController::InvokeSpinService});
    if (homeView) homeView->OnLeaving({logic});
    if (logic) logic->Destroy();
    if (homeView) GameEngine::UIManager()->HideUIScreen(Cast<IUIScreen>(std::exchange(homeView, {})), true);
    using enum AudioChannelTypeEnum;
    for (const auto channel : {Music, Ambience, SFX, UI, GamePlay, Narration}) GameEngine::AudioManager()->StopAllChannelAudio(channel);
    AudioUtils::PlayButtonSound();
    GameEngine::AssetsManager()->UnloadAllAssetsBundles();
}

}
