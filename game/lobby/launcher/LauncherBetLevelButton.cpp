#include "game/lobby/launcher/LauncherBetLevelButton.h"

#include "engine/core/text/Format.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/buttons/BaseButtonComponent.h"
#include "game/CorvaneEngine.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/lobby/jackpots/BaseProgressiveView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseBetButton)
COMPONENT(LauncherBetLevelButton)

std::string BaseBetButton::BetLevelTopTipError(std::int64_t unlockLevel) {
    return Format(GetLocalizedString("BetLevelLockMessage"), unlockLevel);
}

void BaseBetButton::Populate(Offer newOffer) {
    offer = std::move(newOffer);
    betText->SetText(offer.betText);
    treasure->SetActive(!CorvaneEngine::IsInvitational());
    chips->SetActive(CorvaneEngine::IsInvitational());
    button->OnClick().Add({this, &BaseBetButton::OnClick});
}

void BaseBetButton::SetLock(bool isOpen, std::string_view errorTooltipText) {
    isUnlocked = isOpen;
    tooltip->Populate({});
    tooltipText->SetText(errorTooltipText);
    unlockTextContainer->SetActive(false);
    for (const Ref<Animator>& lock : lockAnimators) lock->OwnerSceneObject().SetActive(!isOpen);
}

void BaseBetButton::LockBelowLevel(bool isOpen, std::int64_t unlockLevel) {
    SetLock(isOpen, BetLevelTopTipError(unlockLevel));
    unlockText->SetText(Format(GetLocalizedString("BetLevelUnlockLevel"), unlockLevel));
    unlockTextContainer->SetActive(!isOpen);
}

void BaseBetButton::OnClick() {
    if (isUnlocked) {
        AudioUtils::PlayHappyButtonSound();
        return offer.onChosen();
    }
    AudioUtils::PlaySadButtonSound();
    tooltip->ToggleTooltip(true);
    for (const Ref<Animator>& lock : lockAnimators) lock->SetTrigger("Wiggle");
    offer.onRefused();
}

void LauncherBetLevelButton::ShowJackpot(std::int64_t multiplier, const Ptr<SlotsConfigVO>& game) {
    const auto table = SlotsProgressivesDataConfigController::Get();
    if (!table->GetSpinProgressiveVOsFromGameId(game->Id, multiplier).IsEmpty()) jackpot->Populate(multiplier, game);
}

void LauncherBetLevelButton::SetJackpotText(std::string_view text) {
    jackpotText->SetText(text);
    jackpotTextContainer->SetActive(!text.empty());
}

bool LauncherBetLevelButton::IsSelected() const { return Pointer::Selected().Get() == &button->OwnerSceneObject(); }

void LauncherBetLevelButton::SetIsSelected(bool isSelected) { Pointer::SetSelected(isSelected ? &button->OwnerSceneObject() : nullptr); }

void LauncherBetLevelButton::Toggle(bool on) {
    if (toggleButton) toggleButton->Toggle(on);
}

}
