#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// One offer in the popup that sells a machine's feature: what it gives, its price and the bet after the purchase.
class BaseHyperBonusButtonView : public BaseViewComponent {
public:
    using Callback = Delegate<void(Ref<BaseHyperBonusButtonView>)>;

    virtual void Populate(Callback callback, int hyperBonusIndex, int numberOfSpins, std::int64_t cost, int additionalBetIndex,
                          std::string additionalParam);
    virtual void ToggleSelection(bool isSelected);
    // Shows which bet the player will have after the purchase. If the offers don't differ in their bets, `isChoice` is false, and the text
    // is hidden.
    void ShowBets(std::int64_t current, std::int64_t next, bool isChoice);
    void DisableButton() { mainButton->SetInteractable(false); }
    bool IsAffordable() const;

    int HyperBonusIndex() const { return hyperBonusIndex; }
    int NumberOfSpins() const { return numberOfSpins; }
    std::int64_t Cost() const { return cost; }
    // What the offer gives beside the spins, in words; empty if there is nothing else.
    const std::string& Gift() const { return giftText->Text(); }
    int AdditionalBetIndex() const { return additionalBetIndex; }
    const std::string& AdditionalParam() const { return additionalParam; }

protected:
    virtual std::string PopupSelectSoundId() const;
    virtual void OnMainButtonClick();

private:
    void ShowGift();

    Callback callbackAction;
    int hyperBonusIndex = 0, numberOfSpins = 0, additionalBetIndex = 0;
    std::int64_t cost = 0;
    std::string additionalParam;

    Ref<Label> priceText, spinsText, betText;
    // `giftText` says what the offer gives beside the spins, and `ruleText` what else to know, such as that jackpots aren't multiplied. An
    // empty line is hidden.
    Ref<Label> giftText, ruleText;
    // The keys of the texts for `spinsText` and `giftText`. If a key is empty, the template's text stays. In the gift's text, {0} stands
    // for this offer's entry in the machine's setting `giftSetting` or, if it has none, for `additionalParam`.
    std::string spinsKey = "SequenceFreeSpins", giftKey, giftSetting;
    std::string selectSoundSetting = "HyperBonusPopupSelectSoundId";
    Ref<Button> mainButton;
    Ref<SceneObject> selectionVFX, additionalselectionVFX;
    // The bool "isActive" of this animator is true while the offer is chosen.
    Ref<Animator> selectionAnimator;

    OPTIONAL(additionalselectionVFX, selectionAnimator)
    FIELDS(BaseHyperBonusButtonView, BaseViewComponent, priceText, spinsText, betText, giftText, ruleText, spinsKey, giftKey, giftSetting,
           selectSoundSetting, mainButton, selectionVFX, additionalselectionVFX, selectionAnimator)
};

// What the request for a purchase says about the chosen offer: nothing, its index, its number of spins and price as "[10, 250]", or its
// text in a setting that lists one for each offer.
ENUM(HyperBonusParameter, None, Index, Pair, Setting)

// The popup in which the player buys a machine's feature. Replies and settings call that a hyper bonus or hyper spins. The offers and
// sounds come from settings, so most machines need no subclass.
class BaseHyperBonusPopupView : public BaseWindowView {
public:
    // For each offer the number of spins, and its price at bet multiplier 1.
    using Options = List<std::pair<int, std::int64_t>>;

    bool IsValidComponent() override;
    virtual void Populate(Ref<BaseSlotsMachineView> machineView);
    void Close() override;
    virtual Options HyperSpinInfoDic() const;
    // The player's total bet after he has bought that option.
    std::int64_t BetAfter(int option) const;
    virtual int NumberOfButtons() const { return buttons.Count(); }
    const Ref<BaseHyperBonusButtonView>& SelectedButton() const { return selectedButton; }
    bool PassAdditionalBetIndex() const { return passAdditionalBetIndex; }

    virtual std::string PopupConfirmSoundId() const;
    virtual std::string PopupEnterSoundId() const;
    virtual std::string HyperBonusPopupMusicSoundId() const;
    // Override it to change what analytics record about a purchase: the game's id, or the number of free spins. The machine's `Data` is
    // already the reply to the purchase, and so says what the player gets.
    virtual void DescribePurchase(std::string& /*gameId*/, int& /*spins*/) const {}

protected:
    virtual void PopulateButtons();
    virtual std::string GetAdditionalParam(int hyperBonusIndex) const;
    virtual void OnTileClick(Ref<BaseHyperBonusButtonView> pressedButton);
    virtual void SendPurchaseRequestToMachine();
    void OnConfirmButtonClick();
    void GetCoins();

    Ref<BaseSlotsMachineView> machineView;
    Ref<BaseHyperBonusButtonView> selectedButton;

    List<Ref<BaseHyperBonusButtonView>> buttons;
    Ref<Label> finalCostText, betText;
    // `coinsButton` covers `confirmButton` while the player can't pay for any offer.
    Ref<Button> confirmButton, coinsButton;
    bool passAdditionalBetIndex = false;
    HyperBonusParameter parameter = HyperBonusParameter::None;
    // The names of the machine's settings, without its title. The one in `parameterSetting` lists a text for each offer, for
    // `HyperBonusParameter::Setting`. The others hold the ids of sounds.
    std::string parameterSetting = "HBSpinMultipliersArray";
    std::string confirmSoundSetting = "HyperBonusPopupConfirmSoundId", enterSoundSetting = "HyperBonusPopupEnterSoundId";

    FIELDS(BaseHyperBonusPopupView, BaseWindowView, buttons, finalCostText, betText, confirmButton, coinsButton, passAdditionalBetIndex,
           parameter, parameterSetting, confirmSoundSetting, enterSoundSetting)
};

}
