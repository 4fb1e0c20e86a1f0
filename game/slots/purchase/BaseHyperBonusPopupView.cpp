#include "game/slots/purchase/BaseHyperBonusPopupView.h"

#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseHyperBonusButtonView)
COMPONENT(BaseHyperBonusPopupView)

namespace {

std::string OwnOrCommonSetting(const Ref<BaseSlotsMachineView>& machine, std::string_view name) {
    if (name.empty()) return "";
    const std::string own = machine ? machine->OwnSetting(name) : "";
    return own.empty() ? GameSettings().GetText(name) : own;
}

}

void BaseHyperBonusButtonView::Populate(Callback callback, int index, int spins, std::int64_t price, int betIndex, std::string param) {
    callbackAction = std::move(callback);
    hyperBonusIndex = index;
    numberOfSpins = spins;
    cost = price;
    additionalBetIndex = betIndex;
    additionalParam = std::move(param);
    priceText->SetText(IntegerExtensions::FormatWithCommas(cost, true));
    if (!spinsKey.empty()) spinsText->SetText(Format("{0} {1}", spins, GetLocalizedString(spinsKey)));
    ShowGift();
    mainButton->SetOnClick({this, &BaseHyperBonusButtonView::OnMainButtonClick});
    mainButton->SetInteractable(IsAffordable());
    ToggleSelection(false);
}

void BaseHyperBonusButtonView::ShowGift() {
    if (!giftKey.empty()) {
        const std::string listed =
            giftSetting.empty() ? "" : OwnerSceneObject().GetInParent<BaseSlotsMachineView>()->OwnSetting(giftSetting);
        giftText->SetText(
            Format(GetLocalizedString(giftKey), Text::Split(listed, '&', Text::Empties::Drop).At(hyperBonusIndex, additionalParam)));
    }
    for (const auto& line : {giftText, ruleText}) line->OwnerSceneObject().SetActive(!line->Text().empty());
}

void BaseHyperBonusButtonView::ShowBets(std::int64_t current, std::int64_t next, bool isChoice) {
    betText->OwnerSceneObject().Parent()->SetActive(isChoice);
    betText->SetText(Format(GetLocalizedString(next == current ? "HyperBonusBetStays" : "HyperBonusNextBet"), FormatCount(next)));
}

bool BaseHyperBonusButtonView::IsAffordable() const { return BaseSlotsMachineView::PlayerStats()->RegularCurrency() >= cost; }

void BaseHyperBonusButtonView::ToggleSelection(bool isSelected) {
    selectionVFX->SetActive(isSelected);
    if (additionalselectionVFX) additionalselectionVFX->SetActive(isSelected);
    // Waits a frame: the first choice is made while the popup is still hidden, when its animator ignores values.
    if (selectionAnimator) CallAfter(0, {this, [this, isSelected] { selectionAnimator->SetBoolIfActive("isActive", isSelected); }});
}

std::string BaseHyperBonusButtonView::PopupSelectSoundId() const {
    return OwnOrCommonSetting(OwnerSceneObject().GetInParent<BaseSlotsMachineView>(), selectSoundSetting);
}

void BaseHyperBonusButtonView::OnMainButtonClick() {
    AudioUtils::PlayAudioClip(PopupSelectSoundId());
    callbackAction(this);
}

bool BaseHyperBonusPopupView::IsValidComponent() { return Base::IsValidComponent() && buttons.Count() == NumberOfButtons(); }

BaseHyperBonusPopupView::Options BaseHyperBonusPopupView::HyperSpinInfoDic() const {
    const auto& settings = GameSettings();
    const std::string name = machineView->Title() + "HyperSpinInfoDic";
    return settings.Has(name) ? settings.Get<SettingKind::BonusPairs>(name) : Options();
}

std::string BaseHyperBonusPopupView::PopupConfirmSoundId() const { return OwnOrCommonSetting(machineView, confirmSoundSetting); }
std::string BaseHyperBonusPopupView::PopupEnterSoundId() const { return OwnOrCommonSetting(machineView, enterSoundSetting); }
std::string BaseHyperBonusPopupView::HyperBonusPopupMusicSoundId() const { return machineView->OwnSetting("MusicHyperBonusPopupSoundId"); }

void BaseHyperBonusPopupView::Populate(Ref<BaseSlotsMachineView> machine) {
    machineView = std::move(machine);
    selectedButton = nullptr;
    confirmButton->SetOnClick({this, &BaseHyperBonusPopupView::OnConfirmButtonClick});
    confirmButton->SetInteractable(false);
    coinsButton->SetOnClick({this, &BaseHyperBonusPopupView::GetCoins});
    closeButton->SetInteractable(true);
    const int offers = std::min(HyperSpinInfoDic().Count(), buttons.Count());
    if (offers == 0) return GameEngine::LogError("[HyperSpinInfoDic] must be overridden by children classes.");
    PopulateButtons();

    auto choice = buttons[offers - 1];
    std::int64_t lowest = choice->Cost();
    for (int i = 0; i < offers; ++i) {
        if (buttons[i]->IsAffordable()) choice = buttons[i];
        lowest = std::min(lowest, buttons[i]->Cost());
    }
    const bool canBuy = choice->IsAffordable();
    confirmButton->SetInteractable(canBuy);
    coinsButton->OwnerSceneObject().SetActive(!canBuy);
    OnTileClick(choice);
    if (canBuy) return;
    // Tells the player that he can't pay for any offer, and how many coins he needs at least. The number is left out if `choice` is the
    // cheapest offer, as its price already stands beside this text.
    const bool isRange = lowest < choice->Cost();
    betText->SetText(Format(GetLocalizedString(isRange ? "HyperBonusNeed" : "SlotNotEnoughRegularCurrencyTitle"), FormatCount(lowest)));
}

void BaseHyperBonusPopupView::PopulateButtons() {
    const Options options = HyperSpinInfoDic();
    const std::int64_t multiplier = machineView->BaseGameLogicController()->PendingPlayerBetMultiplier();
    for (int i = 0; i < buttons.Count(); ++i) {
        buttons[i]->ToggleVisibility(options.HasIndex(i));
        if (!options.HasIndex(i)) continue;
        buttons[i]->Populate({this, &BaseHyperBonusPopupView::OnTileClick}, i, options[i].first,
                             Saturate::Multiply(options[i].second, multiplier), passAdditionalBetIndex ? i : 0, GetAdditionalParam(i));
        buttons[i]->ShowBets(machineView->BaseGameLogicController()->PendingPlayerBet(), BetAfter(i), passAdditionalBetIndex);
    }
}

std::int64_t BaseHyperBonusPopupView::BetAfter(int option) const {
    const auto& logic = *machineView->BaseGameLogicController();
    return passAdditionalBetIndex ? Saturate::Multiply(logic.MinBetAt(option), logic.PendingPlayerBetMultiplier())
                                  : logic.PendingPlayerBet();
}

std::string BaseHyperBonusPopupView::GetAdditionalParam(int hyperBonusIndex) const {
    const auto [spins, price] = HyperSpinInfoDic()[hyperBonusIndex];
    switch (parameter) {
    case HyperBonusParameter::Index: return ToText(hyperBonusIndex);
    case HyperBonusParameter::Pair: return Format("[{0}, {1}]", spins, price);
    case HyperBonusParameter::Setting:
        return GameSettings().Get<SettingKind::Texts>(machineView->Title() + parameterSetting).At(hyperBonusIndex);
    default: return {};
    }
}

void BaseHyperBonusPopupView::OnTileClick(Ref<BaseHyperBonusButtonView> pressedButton) {
    if (pressedButton == selectedButton) return;
    selectedButton = pressedButton;
    for (const auto& button : buttons) button->ToggleSelection(button == pressedButton && button->IsAffordable());
    finalCostText->SetText(IntegerExtensions::FormatWithCommas(pressedButton->Cost()));
    const std::int64_t current = machineView->BaseGameLogicController()->PendingPlayerBet(),
                       next = BetAfter(pressedButton->HyperBonusIndex());
    betText->SetText(Format(GetLocalizedString(next == current ? "HyperBonusYourBetStays" : "HyperBonusYourBet"), FormatCount(current),
                            FormatCount(next)));
}

void BaseHyperBonusPopupView::OnConfirmButtonClick() {
    for (const auto& button : buttons) button->DisableButton();
    AudioUtils::PlayAudioClip(PopupConfirmSoundId());
    confirmButton->SetInteractable(false);
    closeButton->SetInteractable(false);
    SendPurchaseRequestToMachine();
}

void BaseHyperBonusPopupView::SendPurchaseRequestToMachine() {
    const BaseHyperBonusButtonView& offer = *selectedButton;
    machineView->RequestPurchaseHyperBonus(offer.HyperBonusIndex(), offer.NumberOfSpins(), offer.Cost(), offer.AdditionalBetIndex(),
                                           offer.AdditionalParam());
}

void BaseHyperBonusPopupView::GetCoins() {
    Close();
    machineView->ShowLowCoinsPopup({machineView.Get(), &BaseSlotsMachineView::OnOutOfCoinsPopupResult});
}

void BaseHyperBonusPopupView::Close() {
    machineView->OnHyperBonusCancel();
    Hide();
}

}
