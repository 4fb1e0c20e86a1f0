#include "game/features/offers/popups/MultiOfferViews.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/offers/OfferSchedule.h"

namespace Com::Velquor::Corvane {

COMPONENT(MultiSpecialOfferPopupView)
COMPONENT(NestedMultiSpecialOfferPopupView)

void BaseMultiSpecialOfferPopupView::Populate(const Ptr<StoreOfferTO>& offer, Action action) {
    Base::Populate(offer, std::move(action));
    const Ptr<StoreOfferVO> row = OfferSchedule::RowOf(*offer);
    const auto offerOnCard = [&](int place, const Ptr<StoreProductVO>& product, const std::string& assetId) {
        if (const auto card = product ? CardFor(place, assetId) : nullptr)
            card->Populate(product, row, product->Amount, {this, [this](Ptr<StoreProductVO> chosen, bool) { Finish(chosen, true); }});
    };
    offerOnCard(0, ProductOf(offer->Product1Id), offer->Product1AssetId);
    offerOnCard(1, ProductOf(offer->Product2Id), offer->Product2AssetId);

    if (timeText) {
        timeText->ToggleVisibility(offer->StartTime < offer->EndTime);
        timeText->Populate(DateTime::UnixEpoch().AddSeconds(offer->EndTime));
    }
    RecordDisplay();
}

void BaseMultiSpecialOfferPopupView::Finish(const Ptr<StoreProductVO>& product, bool isBought) {
    Hide();
    onOfferAction(product, OfferTO, isBought);
}

Ref<SpecialOfferPopupView> MultiSpecialOfferPopupView::CardFor(int place, const std::string& assetId) {
    if (place == 0) contentContainer->RemoveAllChildren();
    const auto card = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<SpecialOfferPopupView>(assetId);
    if (!card) {
        GameEngine::LogWarning("Could not find asset for MultiSpecialOfferPopupView [{0}]", assetId);
        return nullptr;
    }
    card->OwnerSceneObject().SetName(Format("card{0}", place));
    card->OwnerSceneObject().SetParentAndResetTransform(contentContainer);
    if (tileColors.HasIndex(place)) card->SetColor(tileColors[place]);
    return card;
}

Ref<SpecialOfferPopupView> NestedMultiSpecialOfferPopupView::CardFor(int place, const std::string& assetId) {
    if (!views.At(place)) GameEngine::LogWarning("Could not find view entry for MultiSpecialOfferPopupView [{0}]", assetId);
    return views.At(place);
}

}
