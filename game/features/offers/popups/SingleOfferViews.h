#pragma once
#include "game/features/offers/popups/LobbyOfferView.h"

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

class RaffleView;

// Offers one product. Most offers name it. For a dynamic offer, this popup chooses it by what the player has bought before.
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

// Offers one product, and shows its VIP points in a label of their own. Only the happy hour's offer looks like this.
class OldSingleOfferView : public NewSingleOfferView {
public:
    void Populate(const Ptr<StoreOfferTO>& offer, Action action) override;

private:
    Ref<Label> vipText;

    FIELDS(OldSingleOfferView, NewSingleOfferView, vipText)
};

// Offers energy for a raid. It closes when the raid ends.
class LowRaidsEnergyPopupView : public NewSingleOfferView {
public:
    void Populate(const Ptr<StoreOfferTO>& offer, Action action) override;

private:
    void OnRaidsEventEnded() { Answer(false); }

    Ref<Label> energyTextField;

    FIELDS(LowRaidsEnergyPopupView, NewSingleOfferView, energyTextField)
};

// Offers to break the piggy bank at a lower price.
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
