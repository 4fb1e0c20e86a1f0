// Shows the store's offers in the lobby, each in a popup.
#include "framework/core/config/ConfigTable.h"
#include "framework/services/assets/manifest/ManifestVO.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/features/offers/DynamicProductSelector.h"
#include "game/features/offers/OfferSchedule.h"
#include "game/features/offers/OffersSettings.h"
#include "game/features/social/SocialContract.h"
#include "game/features/store/PurchaseFlow.h"
#include "game/features/store/StoreManager.h"
#include "game/features/store/window/popups/OfferPopups.h"
#include "game/hud/PlayerHUDEvent.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/lobby/windows/LobbyWindows.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(OfferSchedules, OfferScheduleVO)

namespace {

bool OpenOffer(PlayerHomeView& lobby, const StoreOfferTO& offer) {
    return lobby.OpenWindow("Offer", JsonValue::Object({{"offerTO", JsonValueOf(offer)}}));
}

Ptr<StoreOfferTO> OfferIn(const JsonValue& parameters) { return FromJsonValue<StoreOfferTO>(parameters["offerTO"]); }

bool CheckForSpecialOffers(PlayerHomeView& lobby) {
    const Ptr<StoreOfferTO> offer = OfferSchedule::ShouldDisplaySpecialOffersV2();
    return offer && OpenOffer(lobby, *offer);
}

void FillOffer(Ref<BaseViewComponent> view, Ref<PlayerHomeView> lobby, const JsonValue& parameters) {
    const Ptr<StoreOfferTO> offer = OfferIn(parameters);
    const Ref<IOfferView> popup = view->OwnerSceneObject().Get<IOfferView>();
    if (!popup) {
        lobby->PopupQueue().SkipCurrent();
        lobby->CloseWindow("Offer");
        return GameEngine::LogWarning("Could not find offer asset for [{0}], [{1}]", offer->AssetId, offer->StoreOfferType());
    }
    popup->Populate(offer, {lobby.Get(), [lobby, offer](Ptr<StoreProductVO> product, Ptr<StoreOfferTO>, bool isBought) {
                                OfferSchedule::OnSpecialOfferDisplayed(*offer);
                                lobby->CloseWindow("Offer", JsonValue::Object({{"offerTO", JsonValueOf(*offer)},
                                                                               {"ProductId", isBought && product ? product->Id : ""}}));
                            }});
}

// Shows the offer again when the store closes, unless the player has ordered something there. By itself, the lobby might not show it again,
// as he has just seen it.
void OfferAgainUnlessPaid(PlayerHomeView& lobby, const Ptr<StoreOfferTO>& offer, const std::string& productId) {
    if (lobby.HasToggleMainContentAction()) return;           // the lobby then opens the window from which the player came to the offer
    if (offer->StoreOfferType() == StoreOfferType::Dynamic) { // keeps the chosen product, as a new choice might have another price
        offer->OfferType = NameOf(StoreOfferType::Default);
        offer->Product1Id = productId;
    }
    lobby.SetToggleMainContentAction({&lobby, [offer, before = Store().Flow().Orders()](Ref<PlayerHomeView> shown) {
                                          if (Store().Flow().Orders() == before && !OfferSchedule::HasEnded(*offer))
                                              OpenOffer(*shown, *offer);
                                      }});
}

// The player's offers, for other features such as the inbox.
class StoreOffers : public Object, public virtual IStoreOffers {
public:
    List<Offer> Offers() const override {
        return OfferSchedule::LiveOffers().Select([](const Ptr<StoreOfferTO>& offer) {
            const Ptr<StoreProductVO> product = DynamicProductSelector::ProductsOf(offer->Product1Id).At(0);
            return Offer{offer->OfferId, offer->InboxTemplateId, product ? Store().PriceText(*product) : "", product ? product->Amount : 0};
        });
    }
    void DisplayOfferPopup(const std::string& offerId) override {
        const Ptr<StoreOfferTO> offer = OfferSchedule::LiveOffers().Find([&](const auto& one) { return one->OfferId == offerId; });
        if (const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView(); lobby && offer) OpenOffer(*lobby, *offer);
    }
    void Destroy() override {}

private:
    // If the player opens the store while an offer is shown, shows the offer again afterwards. This listener must be added before the
    // lobby's own, which closes the offer.
    void OnCreated() override { GameEngine::AddEventListener(PlayerHUDEvent::OnStoreDisplayed, {this, &StoreOffers::OnStoreDisplayed}); }
    void OnStoreDisplayed() {
        const Ref<PlayerHomeView> lobby = PlayerHomeController::CurrentHomeView();
        if (!lobby || !lobby->Windows().ViewOf("Offer")) return;
        const Ptr<StoreOfferTO> offer = OfferIn(lobby->Windows().ParametersOf("Offer"));
        if (offer->StoreOfferType() != StoreOfferType::Dynamic) OfferAgainUnlessPaid(*lobby, offer, offer->Product1Id);
    }
};

bool OnOfferClosed(PlayerHomeView& lobby, const JsonValue& result) {
    if (result.IsNull()) return false;
    const std::string& productId = result["ProductId"].AsText();
    if (productId.empty()) {
        if (auto* incentive = GameEngine::FindService<ISocialIncentive>()) incentive->OnCoinOfferClosed();
        return false;
    }
    if (OfferIn(result)->Product1Id == GameSettings<OffersSettings>().PiggyBankPromoProductId()) {
        lobby.SetToggleMainContentAction({&lobby, [](Ref<PlayerHomeView> shown) { shown->OpenPiggyBankView(false); }});
        lobby.ContinueQueueOrShowContent();
    } else {
        OfferAgainUnlessPaid(lobby, OfferIn(result), productId);
        Store().RequestOpenStoreWindow(GameEngine::GetVO<StoreProductVO>(productId));
    }
    return true;
}

const StartUpStep startUp(StartUp::OtherServices, RegisterNew<StoreOffers, IStoreOffers>);
const LobbyPopupCheck specialOffers(LobbyCheck::SpecialOffers, CheckForSpecialOffers);
const LobbyWindow window("Offer", {.traits = LobbyWindow::MadeAnew | LobbyWindow::HoldsHolidayText,
                                   .fill = FillOffer,
                                   .assetIds = [](const JsonValue& parameters) { return List<std::string>{OfferIn(parameters)->AssetId}; },
                                   .closed = OnOfferClosed});

}

}
