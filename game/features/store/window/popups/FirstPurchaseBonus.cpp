#include "game/features/store/window/popups/FirstPurchaseBonus.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/features/store/StoreManager.h"
#include "game/features/store/StoreSettings.h"
#include "game/features/store/window/popups/MultiplierWheel.h"
#include "game/hud/doobers/DooberManager.h"
#include "game/hud/stats/PlayerStatsView.h"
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

// The lobby's reminder, once.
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

// Keeps on the device what the wheel has won, until it has been seen.
class UnseenWheel : public Object, public IGameService {
public:
    static constexpr const char* Key = "UnseenFirstPurchaseWheel";

    UnseenWheel() { Listen(true); }
    void Destroy() override { Listen(false); }

    bool ShowIn(PlayerHomeView& lobby) {
        const List<std::string> kept = Text::Split(GameEngine::LocalPlayerDataManager()->GetString(Key), '~');
        if (bonus || isWithSeller || kept.Count() != 2) return false;
        const auto reply = Create<PurchaseStoreProductServiceResponse>();
        reply->FPBWheelId = kept[0], reply->AmountRewarded = Parse::Long(kept[1]).value_or(0);
        if (!FirstPurchaseBonus::WedgeOf(*reply)) return false;
        const std::int64_t prize = FirstPurchaseBonus::WheelPart(*reply);
        if (const auto counters = PlayerStatsView::Current()) // he may have played some of it away on another device
            counters->AnimateRegularCurrencyUpdate(0, -std::clamp<std::int64_t>(counters->CoinsToShow(), 0, prize));
        coinFreeze = PlayerStatsView::Freeze();
        const Delegate<void()> pay(&lobby, [this, &lobby, prize] {
            coinFreeze = nullptr;
            GameEngine::GetService<DooberManager>()->FlyReward(prize);
            lobby.ContinueQueueOrShowContent();
        });
        bonus = Create<FirstPurchaseBonus>(reply, lobby.OwnerSceneObject().Find("featureFUEContainer")); // above the top bar
        bonus->Run(pay, pay);
        return true;
    }

private:
    void Listen(bool isOn) {
        for (const char* end : {StoreEvents::OnPurchaseSuccess, StoreEvents::OnPurchaseCanceled})
            ToggleListener(isOn, end, {this, &UnseenWheel::Keep});
    }
    void Keep(const Ptr<StoreManagerEvent>& purchase) {
        const auto reply = purchase->StoreProductServiceResponse;
        if (!reply || !FirstPurchaseBonus::WedgeOf(*reply)) return;
        isWithSeller = true;
        GameEngine::LocalPlayerDataManager()->SetString(Key, Format("{0}~{1}", reply->FPBWheelId, reply->AmountRewarded));
    }

    Ptr<FirstPurchaseBonus> bonus;
    Latch::Hold coinFreeze;    // the balance has the prize already
    bool isWithSeller = false; // who shows it himself
};

const StartUpStep unseenWheelStartUp(StartUp::OtherServices, RegisterNew<UnseenWheel>);

}

bool FirstPurchaseBonus::ShowUnseen(PlayerHomeView& lobby) {
    auto* wheel = GameEngine::FindService<UnseenWheel>();
    return wheel && wheel->ShowIn(lobby);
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
    Show<FirstPurchasePopupView>(CongratsAssetId)->Populate({this, &FirstPurchaseBonus::ShowWheel}, AsSeen(onClosed));
}

void FirstPurchaseBonus::ShowWheel() {
    Show<FPBFreeSpinPopupViewWithWheel>("FirstPurchaseFreeSpinWheel")->Populate(*reply, AsSeen(onCollected), AsSeen(onClosed));
}

Delegate<void()> FirstPurchaseBonus::AsSeen(const Delegate<void()>& end) {
    return {this, [end] { GameEngine::LocalPlayerDataManager()->DeleteEntry(UnseenWheel::Key), end(); }};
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
    // Should the wheel never report its stop.
    CallAfter(GameSettings<StoreSettings>().FirstPurchaseBonusWheelSpinDuration() / 1000.0,
              {multiplierWheel.Get(), &MultiplierWheel::AnimationComplete});
}

}
