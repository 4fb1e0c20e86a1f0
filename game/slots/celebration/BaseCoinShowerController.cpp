#include "game/slots/celebration/BaseCoinShowerController.h"

#include "engine/platform/Input.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Camera.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/slots/celebration/BaseCoinShowerViewComponent.h"
#include "game/slots/celebration/JackpotName.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/machine/BehindWindow.h"
#include "game/slots/results/BaseSlotSymbolsResultRenderer.h"

namespace Com::Velquor::Corvane {

void BaseCoinShowerController::DisplayCoinShower(const std::string& assetId) {
    Clear();
    const Ptr<IAssetManifestVO> entry = GameEngine::GetVO<IAssetManifestVO>(assetId);
    if (!entry) return GameEngine::LogError("There is no coin shower [{0}]", assetId);
    isCoinShowerDisplayed = true;
    coins = resultRenderer->CurrentTotalWinnings();
    seenCoins = coins - std::min(coins, resultRenderer->UnseenCoins());
    WhenInSight(homeView->SlotMachineView(), {this, [this, entry, wanted = request] {
                                                  if (wanted == request) Load(*entry);
                                              }});
}

void BaseCoinShowerController::Load(const IAssetManifestVO& entry) {
    const Ref<IAssetsManager> assets = GameEngine::AssetsManager();
    if (entry.StorageType() == AssetStorageTypeEnum::Local)
        return OnCoinShowerReady(assets->InstantiateSceneObjectFromAvailableSources(entry.AssetId()));
    assets->LoadAsset(entry.AssetId(),
                      {this,
                       [this, wanted = request](const Ptr<IGameAsset>& asset) {
                           if (wanted == request) OnCoinShowerReady(asset->GetSceneObjectInstance());
                       }},
                      {this, [this, wanted = request] {
                           if (wanted == request && homeView) homeView->OnFatalErrorEvent();
                       }});
}

void BaseCoinShowerController::OnCoinShowerReady(const Ref<SceneObject>& effect) {
    coinShowerView = effect ? effect->Get<BaseCoinShowerViewComponent>() : nullptr;
    if (!coinShowerView || !coinShowerView->IsValidComponent()) {
        GameEngine::LogError("The asset of a coin shower is none");
        if (effect) effect->Destroy();
        coinShowerView = nullptr;
        isCoinShowerDisplayed = false;
        return;
    }

    const BaseSlotsLogicController& logic = *homeView->SlotMachineView()->ActiveController();
    resultRenderer->NoteCelebrated(coins);
    const WonJackpots jackpots = JackpotsOfThisSpin();
    const auto material = DooberManager::GetDooberTypeFromCurrencyId(logic.CurrencyId());
    coinShowerView->Populate(&homeView->OwnerSceneObject(), {.totalWins = coins,
                                                             .seenWins = seenCoins,
                                                             .jackpotWins = jackpots.coins,
                                                             .jackpotName = jackpots.name,
                                                             .isJackpotTitle = jackpots.isTitle,
                                                             .rackingDuration = resultRenderer->CurrentRackingDuration(),
                                                             .isCollectedLater = !homeView->SlotMachineView()->IsSpinPaidAtOnce(),
                                                             .dooberMaterialId = DooberManager::GetMaterialAssetIdForType(material),
                                                             .onDone = {this, &BaseCoinShowerController::Clear},
                                                             .onSkip = {this, &BaseCoinShowerController::OnCoinShowerSkipped}});
    Start(HearStop());
    GameEngine::Dispatch<SlotsViewEvent>(SlotsViewEvent::OnCoinShowerDisplayed, homeView->SlotMachineView()->ActiveController());
}

// Ends the auto spins if the player presses where the STOP button is. The shower covers the button, perhaps just as he presses it.
Routine BaseCoinShowerController::HearStop() {
    BaseSlotsMachineView& machine = *homeView->SlotMachineView();
    const SceneObject& button = machine.SpinButton()->OwnerSceneObject();
    for (; coinShowerView && machine.Meaning() == SpinPress::EndSpins; co_await NextFrame{})
        if (Input::WasPointerPressed() && button.LocalRect().Contains(Camera::ScreenToLocalPoint(button, Input::PointerPosition())))
            machine.EndAutoSpins(), AudioUtils::PlayButtonSound();
}

BaseCoinShowerController::WonJackpots BaseCoinShowerController::JackpotsOfThisSpin() const {
    const BaseSlotsMachineView& machine = *homeView->SlotMachineView();
    const BaseSlotsLogicController& logic = *machine.ActiveController();
    return {Saturate::Add(logic.CurrentSpinJackpotWinnings(), logic.CurrentSpinMysteryJackpotWinnings()), NameOfWonJackpot(machine, coins)};
}

void BaseCoinShowerController::OnCoinShowerSkipped() { resultRenderer->OnCoinShowerSkipped(); }

void BaseCoinShowerController::Clear() {
    isCoinShowerDisplayed = false;
    ++request;
    if (!coinShowerView) return;
    std::exchange(coinShowerView, nullptr)->Cancel();
    resultRenderer->OnCoinShowerGone();
}

}
