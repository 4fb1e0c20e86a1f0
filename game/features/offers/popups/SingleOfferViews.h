#pragma once
#include "game/features/offers/popups/LobbyOfferView.h"

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

class RaffleView;

// Offers one product. That of a dynamic offer is chosen here.
class NewSingleOfferView : public LobbyOfferView {
public:
    static constexpr const char* DYNAMIC_PRODUCT_ACCESS_COUNTER_KEY = "SingleOfferView_DynamicProdcutAccessCounter";

    void Populate(const Ptr<StoreOfferTO>& offer, Action action) override;

private:
    Ptr<StoreProductVO> ChooseDynamicProduct(const StoreOfferVO& row) const;

    Ref<Label> amountText, originalAmountText, descText;
    Ref<RaffleView> raffleView;
    Ref<BaseCountdownTimer> timer;
    Ref<OfferRewardsView> rewards;

    OPTIONAL(originalAmountText, descText, raffleView, timer, rewards)
    FIELDS(NewSingleOfferView, LobbyOfferView, amountText, originalAmountText, descText, raffleView, timer, rewards)
};

// Names its VIP points in a line of their own. Its rewards leave them out, and have a label for a holiday's points.
class OldSingleOfferView : public NewSingleOfferView {
public:
    void Populate(const Ptr<StoreOfferTO>& offer, Action action) override;

private:
    Ref<Label> vipText;

    FIELDS(OldSingleOfferView, NewSingleOfferView, vipText)
};

// Offers energy for a raid, and is dismissed when the raid ends.
class LowRaidsEnergyPopupView : public NewSingleOfferView {
public:
    void Populate(const Ptr<StoreOfferTO>& offer, Action action) override;

private:
    void OnRaidsEventEnded() { Answer(false); }

    Ref<Label> energyTextField;

    FIELDS(LowRaidsEnergyPopupView, NewSingleOfferView, energyTextField)
};

// Offers the break of the piggy bank at a lower price. It reports each tap, and its product with either answer.
class PiggyBankOfferView : public LobbyOfferView {
public:
    void Populate(const Ptr<StoreOfferTO>& offer, Action action) override;

private:
    void InvokeCallback(bool isBought) override { onOfferAction(ProductVO, OfferTO, isBought); }

    Ref<Label> savedText;
    Ref<OfferRewardsView> rewards;

    FIELDS(PiggyBankOfferView, LobbyOfferView, savedText, rewards)
};

}
