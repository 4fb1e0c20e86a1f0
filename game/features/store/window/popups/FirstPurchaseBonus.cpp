#include "game/features/store/window/popups/FirstPurchaseBonus.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/store/StoreManager.h"
#include "game/features/store/StoreSettings.h"
#include "game/features/store/window/popups/MultiplierWheel.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(FirstPurchasePopupView)
COMPONENT(FPBFreeSpinPopupViewWithWheel)

namespace {

constexpr const char* CongratsAssetId = "FirstPurchaseCongratsPopup";

int WheelMultiplierOf(const PurchaseStoreProductServiceResponse& reply) {
    const Ptr<FPBWheelVO> wedge = FirstPurchaseBonus::WedgeOf(reply);
    return wedge ? std::max(wedge->Multiplier, 0) : 0;
}

// Opens the lobby's popup that promises a bonus for the first purchase. It is shown only once.
bool CheckFPBPopupStatus(PlayerHomeView& lobby) {
    const auto device = GameEngine::LocalPlayerDataManager();
    if (!StoreManager::IsFirstPurchaseBonusAvailable() || device->GetBool(IStore::MoreRewardsPopupKey)) return false;
    device->SetBool(IStore::MoreRewardsPopupKey, true);
    const auto popup = PlayerHomeView::GetViewFromAvailableResources<FirstPurchasePopupView>("FirstPurchaseMoreRewardsPopup");
    const Delegate<void()> goOn(&lobby, &PlayerHomeView::ContinueQueueOrShowContent);
    if (popup) popup->Populate(goOn, goOn);
    return bool(popup);
}

const LobbyPopupCheck reminder(LobbyCheck::FPBPopupStatus, CheckFPBPopupStatus);

}

Ptr<FPBWheelVO> FirstPurchaseBonus::WedgeOf(const PurchaseStoreProductServiceResponse& reply) {
    return RowNamed<FPBWheelVO>(reply.FPBWheelId);
}

std::int64_t FirstPurchaseBonus::BasePart(const PurchaseStoreProductServiceResponse& reply) {
    return reply.AmountRewarded / (std::int64_t(WheelMultiplierOf(reply)) + 1);
}

std::int64_t FirstPurchaseBonus::WheelPart(const PurchaseStoreProductServiceResponse& reply) {
    return BasePart(reply) * WheelMultiplierOf(reply);
}

template <class View> Ref<View> FirstPurchaseBonus::Show(const std::string& assetId) {
    const auto view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<View>(assetId);
    view->OwnerSceneObject().SetParentAndResetTransform(parent);
    return view;
}

void FirstPurchaseBonus::Run(Delegate<void()> whenCollected, Delegate<void()> whenClosed) {
    onCollected = std::move(whenCollected);
    onClosed = std::move(whenClosed);
    if (!WedgeOf(*reply)) return onClosed();
    GameEngine::AssetsManager()->LoadAsset(CongratsAssetId, {this, &FirstPurchaseBonus::Congratulate}, {this, [this] { onClosed(); }});
}

void FirstPurchaseBonus::Congratulate() {
    Show<FirstPurchasePopupView>(CongratsAssetId)->Populate({this, &FirstPurchaseBonus::ShowWheel}, onClosed);
}

void FirstPurchaseBonus::ShowWheel() {
    Show<FPBFreeSpinPopupViewWithWheel>("FirstPurchaseFreeSpinWheel")->Populate(*reply, onCollected, onClosed);
}

void FirstPurchasePopupView::Populate(Delegate<void()> onProceed, Delegate<void()> whenClosed) {
    SetOnClose(std::move(whenClosed));
    proceedButton->SetOnClick({this, [this, onProceed] { AudioUtils::PlayHappyButtonSound(), Hide(true), onProceed(); }});
}

void FPBFreeSpinPopupViewWithWheel::Populate(const PurchaseStoreProductServiceResponse& reply, Delegate<void()> onCollect,
                                             Delegate<void()> whenClosed) {
    const std::int64_t baseAmount = FirstPurchaseBonus::BasePart(reply);
    SetOnClose(std::move(whenClosed));
    amountText->SetText(IntegerExtensions::FormatWithCommas(baseAmount, true));
    multiplierWheel->Populate(MultiplierWheel::Kind::FirstPurchase, baseAmount, {this, [this, onCollect] { Hide(true), onCollect(); }});
    multiplierWheel->SpinTo(FirstPurchaseBonus::WedgeOf(reply));
    // Ends the spin after this time at the latest, in case the wheel doesn't report that it has stopped.
    CallAfter(GameSettings<StoreSettings>().FirstPurchaseBonusWheelSpinDuration() / 1000.0,
              {multiplierWheel.Get(), &MultiplierWheel::AnimationComplete});
}

}
