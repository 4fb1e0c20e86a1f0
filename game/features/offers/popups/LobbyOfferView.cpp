#include "game/features/offers/popups/LobbyOfferView.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/config/RowNamed.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/features/store/StoreManager.h"

namespace Com::Velquor::Corvane {

void LobbyOfferView::Populate(const Ptr<StoreOfferTO>& offer, Action action) {
    OfferTO = offer;
    ProductVO = nullptr;
    onOfferAction = std::move(action);
    closeButton->SetOnClick({this, [this] { AudioUtils::PlayClosePopupSound(), Answer(false); }});
    if (buyButton) buyButton->SetOnClick({this, [this] { AudioUtils::PlayHappyButtonSound(), Answer(true); }});
    AudioUtils::PlayAudioClip("offerSound");
}

Ptr<StoreProductVO> LobbyOfferView::ProductOf(const std::string& id) { return RowNamed<StoreProductVO>(id); }

void LobbyOfferView::RecordDisplay() const {
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) analytics->RecordSpecialOfferDisplayed(OfferTO->OfferId);
}

void LobbyOfferView::ShowPrice(const StoreProductVO& product) {
    if (priceText) priceText->SetText(Store().PriceText(product));
}

void LobbyOfferView::Answer(bool isBought) {
    if (!onOfferAction) return;
    if (const auto analytics = CorvaneEngine::CorvaneAnalyticsManager()) {
        if (!isBought) analytics->RecordSpecialOfferDismissClick(OfferTO->OfferId);
        else if (ProductVO) analytics->RecordSpecialOfferBuyClick(OfferTO->OfferId, ProductVO->Id);
    }
    InvokeCallback(isBought);
}

void LobbyOfferView::InvokeCallback(bool isBought) { std::exchange(onOfferAction, {})(isBought ? ProductVO : nullptr, OfferTO, isBought); }

}
