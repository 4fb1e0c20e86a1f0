#include "game/features/loyalty/window/LoyaltyPopups.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/features/loyalty/LoyaltyRewardsManager.h"
#include "game/features/loyalty/LoyaltyState.h"

namespace Com::Velquor::Corvane {

COMPONENT(LoyaltyIntroView)
COMPONENT(LoyaltyCancelPopup)
COMPONENT(LoyaltyBuffetConfirmPopup)

namespace {

template <class Popup> Ref<Popup> PopupOver(Ref<SceneObject> parent, const std::string& assetId) {
    const Ref<Popup> popup = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<Popup>(assetId);
    popup->OwnerSceneObject().SetParentAndResetTransform(parent);
    return popup;
}

}

void LoyaltyIntroView::Populate(const std::string& fueId, CloseCallback onClose) {
    Base::Populate(fueId, std::move(onClose));
    const LoyaltySlice& slice = GameEngine::GetStateController<LoyaltyState>()->Records();
    for (const auto& [sign, text, gems] :
         {std::tuple(buffet, buffetText, slice.LeastGemsForBuffet), {night, nightText, slice.LeastGemsForNight}}) {
        sign->SetActive(gems > 0);
        text->SetText(FormatCount(gems));
    }
}

Ref<LoyaltyCancelPopup> LoyaltyCancelPopup::CreateView(Ref<SceneObject> parent) {
    return PopupOver<LoyaltyCancelPopup>(parent, "LoyaltyCancelPopup");
}

void LoyaltyCancelPopup::Populate(std::int64_t gemsLost, Delegate<void()> onConfirm) {
    messageText->SetText(gemsLost < 1 ? GetLocalizedString("LoyaltyRewardsCancelMessageNoFee")
                                      : Format(GetLocalizedString("LoyaltyRewardsCancelMessage"), FormatCount(gemsLost)));
    confirmButton->OnClick().Add({this, [this, onConfirm] { Close(), onConfirm(); }});
    cancelButton->OnClick().Add({this, [this] { Close(); }});
}

Ref<LoyaltyBuffetConfirmPopup> LoyaltyBuffetConfirmPopup::Instantiate(Ref<SceneObject> parent) {
    return PopupOver<LoyaltyBuffetConfirmPopup>(parent, "LoyaltyBuffetConfirmPopup");
}

void LoyaltyBuffetConfirmPopup::Populate(Delegate<void()> onConfirm, Delegate<void()> onSuccess, Delegate<void()> onCancel) {
    redeemConfirm->OnClick().Add(onConfirm);
    redeemCancel->OnClick().Add(onCancel);
    successConfirm->OnClick().Add(onSuccess);
    failConfirm->OnClick().Add(onCancel);
    failContactUs->OnClick().Add({this, [onCancel] { onCancel(), LoyaltyRewardsManager::ContactSupport(); }});
    GameEngine::AddEventListener(LoyaltyRewardsManagerEvent::OnBuffetRedeemSuccess, {this, [this] { SetState(State::Success); }});
    GameEngine::AddEventListener(LoyaltyRewardsManagerEvent::OnBuffetRedeemFailed, {this, [this] { SetState(State::Fail); }});
    SetState(State::Redeem);
}

void LoyaltyBuffetConfirmPopup::SetState(State state) {
    currentState = state;
    redeemTransform->SetActive(state == State::Redeem);
    successTransform->SetActive(state == State::Success);
    failTransform->SetActive(state == State::Fail);
    SetLoading(false);
}

}
