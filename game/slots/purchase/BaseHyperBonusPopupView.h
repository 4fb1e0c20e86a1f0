#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseSlotsMachineView;

// One offer in the popup that sells a machine's feature: what it gives, its price and the bet that follows.
class BaseHyperBonusButtonView : public BaseViewComponent {
public:
    using Callback = Delegate<void(Ref<BaseHyperBonusButtonView>)>;

    virtual void Populate(Callback callback, int hyperBonusIndex, int numberOfSpins, std::int64_t cost, int additionalBetIndex,
                          std::string additionalParam);
    virtual void ToggleSelection(bool isSelected);
    // The total bet now, and after the purchase. When no offer changes it, the popup's lowest row says so for all.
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
    // What the offer gives beside the spins, and more about it. A line without words leaves its place to the others.
    Ref<Label> giftText, ruleText;
    // Text ids: what the spins are called, and what comes with them. Its {0} is the option's entry in `giftSetting`, or else its parameter.
    // Without these keys the template has the words.
    std::string spinsKey = "SequenceFreeSpins", giftKey, giftSetting;
    std::string selectSoundSetting = "HyperBonusPopupSelectSoundId";
    Ref<Button> mainButton;
    Ref<SceneObject> selectionVFX, additionalselectionVFX;
    // Has "isActive" while the offer is chosen.
    Ref<Animator> selectionAnimator;

    OPTIONAL(additionalselectionVFX, selectionAnimator)
    FIELDS(BaseHyperBonusButtonView, BaseViewComponent, priceText, spinsText, betText, giftText, ruleText, spinsKey, giftKey, giftSetting,
           selectSoundSetting, mainButton, selectionVFX, additionalselectionVFX, selectionAnimator)
};

// What a purchase tells the backend about its option, as text: "1", "[10, 250]", or the option's entry in a setting.
ENUM(HyperBonusParameter, None, Index, Pair, Setting)

// The popup in which the player buys a machine's feature, which replies and settings call a hyper bonus or hyper spins. Options and sounds
// are the machine's own settings, the sounds else the common ones, so most machines need no class of their own for it.
class BaseHyperBonusPopupView : public BaseWindowView {
public:
    // The spins, and the price for each unit of the bet multiplier.
    using Options = List<std::pair<int, std::int64_t>>;

    bool IsValidComponent() override;
    virtual void Populate(Ref<BaseSlotsMachineView> machineView);
    void Close() override;
    virtual Options HyperSpinInfoDic() const;
    // The total bet that an option leaves.
    std::int64_t BetAfter(int option) const;
    virtual int NumberOfButtons() const { return buttons.Count(); }
    // The offer that was last chosen.
    const Ref<BaseHyperBonusButtonView>& SelectedButton() const { return selectedButton; }
    bool PassAdditionalBetIndex() const { return passAdditionalBetIndex; }

    virtual std::string PopupConfirmSoundId() const;
    virtual std::string PopupEnterSoundId() const;
    virtual std::string HyperBonusPopupMusicSoundId() const;
    // May change what analytics hears of a purchase, whose record is the machine's by then.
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
    // The names of the machine's settings, without its title.
    std::string parameterSetting = "HBSpinMultipliersArray";
    std::string confirmSoundSetting = "HyperBonusPopupConfirmSoundId", enterSoundSetting = "HyperBonusPopupEnterSoundId";

    FIELDS(BaseHyperBonusPopupView, BaseWindowView, buttons, finalCostText, betText, confirmButton, coinsButton, passAdditionalBetIndex,
           parameter, parameterSetting, confirmSoundSetting, enterSoundSetting)
};

}
