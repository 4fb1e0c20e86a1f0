#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveSelector.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveLogic.h"
#include "game/machines/wilds/MooseMaxTrove/MooseMaxTroveSettings.h"

namespace Com::Velquor::Corvane::MooseMaxTrove {

void MooseMaxTroveEnhancedSpinSelectionView::Populate(Ref<BaseSlotsMachineView> ownerMachineView) {
    baseGame = ownerMachineView->BaseGameLogicController();
    for (int i = 0; i < optionSelectorsButtons.Count(); ++i)
        optionSelectorsButtons[i]->BetButton()->SetOnClick({this, [this, i] { OnOptionSelect(i + 1); }});
    infoToolTip->Populate({});
    Base::Populate(std::move(ownerMachineView));
}

void MooseMaxTroveEnhancedSpinSelectionView::OnOptionSelect(int option) {
    const bool isTakenBack = option == CurrentBetIndex();
    if (isTakenBack) AudioUtils::PlayButtonSound();
    else AudioUtils::PlayAudioClip(GameSettings().MooseMaxTroveEHSSelectionSoundId());
    SideBet::Announce(isTakenBack ? PlainSpin : option);
}

void MooseMaxTroveEnhancedSpinSelectionView::ShowLevel(bool isInteractable) {
    const int option = baseGame->AdditionalBetIndex();
    for (int i = 0; i < optionSelectorsButtons.Count(); ++i) {
        const bool isChosen = i + 1 == option;
        optionSelectorsButtons[i]->ShowState(isChosen, isChosen, isInteractable);
        optionSelectorsButtons[i]->ShowLevel(i + 1, BetAt(i + 1));
    }
    infoToolTipButton->SetInteractable(isInteractable);
    tintObject->SetActive(!isInteractable);
    const std::int64_t extra =
        Saturate::Multiply(baseGame->MinBet() - baseGame->SlotsConfigVO()->MinBet, baseGame->PendingPlayerBetMultiplier());
    optionCostText->SetText(option == PlainSpin ? GetLocalizedString("MooseMaxTroveAdditionalBetText") : FormatCount(extra));
}

// The popup that sells free games. They are played at the level of the side bet ("enhanced spin") that the player has chosen.
class MooseMaxTroveHyperBonusPopupView : public BaseHyperBonusPopupView {
protected:
    void SendPurchaseRequestToMachine() override {
        const BaseHyperBonusButtonView& offer = *selectedButton;
        machineView->RequestPurchaseHyperBonus(offer.HyperBonusIndex(), offer.NumberOfSpins(), offer.Cost(),
                                               machineView->BaseGameLogicController()->AdditionalBetIndex(), offer.AdditionalParam());
    }

    FIELDS(MooseMaxTroveHyperBonusPopupView, BaseHyperBonusPopupView)
};

COMPONENT(MooseMaxTroveEnhancedSpinSelectionView)
COMPONENT(MooseMaxTroveHyperBonusPopupView)

}
