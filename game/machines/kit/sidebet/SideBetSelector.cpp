/*
 * Keeps the side bet's controls in step with the level that the game logic holds. After `Populate`
 * has set the machine, each update runs `Refresh`, which polls the logic and calls the subclass's
 * `ShowLevel` if the level, the lock or the bet multiplier has changed. A press goes the other
 * way: the ladder or the stepper works out a level, `Choose` limits and announces it, and the
 * display follows once the logic reports that level.
 */
#include "game/machines/kit/sidebet/SideBetSelector.h"

#include "engine/core/text/Text.h"
#include "engine/platform/Input.h"
#include "engine/ui/controls/Taps.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/betting/BaseSlotsBettingView.h"

namespace Com::Velquor::Corvane {

COMPONENT(SideBetButton)
COMPONENT(SideBetLadder)
COMPONENT(SideBetStepper)

namespace {

// Returns what the player gets at a level of the side bet, such as "WILDS ×5". `key` is the key of the text, and the machine's `setting`
// lists what to fill in for each level.
std::string GiftOfLevel(const SceneObject& part, const std::string& key, const std::string& setting, int level) {
    // The setting is split at "&" and counted from level 0: "5&10&15" gives "10" for level 1. A
    // ladder whose first button is level 1 still needs an entry for level 0.
    const std::string listed = part.GetInParent<BaseSlotsMachineView>()->OwnSetting(setting);
    return Format(GameEngine::GetLocalizedString(key), Text::Split(listed, '&').At(level));
}

}

void SideBetSelector::Populate(Ref<BaseSlotsMachineView> ownerMachineView) {
    machine = std::move(ownerMachineView);
    if (helpButton) {
        helpPopupContainer->SetActive(false);
        helpButton->SetOnClick({this, &SideBetSelector::OpenHelpPopup});
    }
    Refresh();
}

void SideBetSelector::OnUpdate() {
    Refresh();
    // The first release belongs to the tap that has opened the help. The second one closes it.
    if (helpPopupContainer && helpPopupContainer->IsActive() && Input::WasPointerReleased() && ++numOfTouchRelease > 1) HideHelpPopup();
}

void SideBetSelector::ToggleAllButtonsInteraction(bool isInteractable) {
    isAllowed = isInteractable;
    Refresh();
}

bool SideBetSelector::CanChange() const {
    return isAllowed && machine->CurrentMachineState() == BaseSlotsMachineView::MachineState::Idle && machine->CanBet();
}

void SideBetSelector::Refresh() {
    if (!machine || !machine->ActiveController()) return;
    const int level = machine->ActiveController()->AdditionalBetIndex();
    const bool canChange = CanChange();
    const std::int64_t multiplier = machine->BaseGameLogicController()->PendingPlayerBetMultiplier();
    if (level == currentBetIndex && canChange == isUnlocked && multiplier == shownMultiplier) return;
    // Both must be stored before `ShowLevel`, which reads them through `CurrentBetIndex` and
    // `BetAt`. Otherwise the buttons would show the previous level and prices.
    currentBetIndex = level;
    shownMultiplier = multiplier;
    ShowLevel(isUnlocked = canChange);
    if (helpButton) helpButton->SetInteractable(canChange);
}

void SideBetSelector::Choose(int level) {
    if (!CanChange()) return;
    AudioUtils::PlayButtonSound();
    // Callers may ask for a level below the lowest: a press on level 0 while it is chosen arrives
    // as -1 and becomes 0.
    SideBet::Announce(std::clamp(level, 0, HighestLevel()));
    Refresh();
}

std::int64_t SideBetSelector::BetAt(int level) const {
    return Saturate::Multiply(machine->BaseGameLogicController()->MinBetAt(level), shownMultiplier);
}

void SideBetSelector::OpenHelpPopup() {
    // When a release has closed the popup, the count stands at 2. Left there, the next opening
    // would end with the release of its own tap.
    numOfTouchRelease = 0;
    if (helpPopupContainer->IsActive()) return HideHelpPopup();
    AudioUtils::PlayButtonSound();
    helpPopupContainer->SetActive(true);
}

void SideBetSelector::HideHelpPopup() {
    AudioUtils::PlayButtonSound();
    helpPopupContainer->SetActive(false);
}

void SideBetButton::ShowState(bool isNowOn, bool isChosen, bool isInteractable) {
    isOn = isNowOn;
    animator->SetBool("IsChosen", isChosen);
    // A chosen button isn't shown as locked even when it can't be pressed, so the animator never
    // gets both flags as true.
    animator->SetBool("IsLocked", !isInteractable && !isChosen);
    betButton->SetInteractable(isInteractable);
}

void SideBetButton::ShowLevel(int level, std::int64_t bet, std::int64_t) {
    Say(GiftOf(level), Format(GetLocalizedString("SideBetTotal"), FormatCount(bet)));
}

void SideBetButton::Say(const std::string& gift, const std::string& price) {
    if (!gift.empty()) giftText->SetText(gift);
    betText->SetText(price);
}

std::string SideBetButton::GiftOf(int level) const {
    return giftKey.empty() ? "" : GiftOfLevel(OwnerSceneObject(), giftKey, giftSetting, level);
}

void SideBetLadder::Populate(Ref<BaseSlotsMachineView> ownerMachineView) {
    for (int i = 0; i < betSelectorsButtons.Count(); ++i)
        betSelectorsButtons[i]->BetButton()->SetOnClick({this, [this, i] { OnBetToggle(firstLevel + i); }});
    Base::Populate(std::move(ownerMachineView));
}

void SideBetLadder::OnBetToggle(int level) {
    Taps::Renew(betSelectorsButtons[level - firstLevel]->BetButton()->OwnerSceneObject());
    Machine().ResultsRenderer()->ClearAllSymbolsHighlights();
    Machine().ToggleAllSymbolsAnimations(false);
    Choose(LevelBehind(level));
}

// With level 3 chosen, a press on 2 gives 1 under `SwitchesOff`, which drops 2 and 3, but 2 under
// `GoesThere`. A press on 3 gives 2 in both, and a press on 4 gives 4.
int SideBetLadder::LevelBehind(int level) const {
    const bool switchesOff = litPress == LitPress::SwitchesOff ? level <= CurrentBetIndex() : level == CurrentBetIndex();
    return switchesOff ? level - 1 : level;
}

void SideBetLadder::ShowLevel(bool isInteractable) {
    for (int i = 0; i < betSelectorsButtons.Count(); ++i) {
        const int level = firstLevel + i;
        const bool isOn = level <= CurrentBetIndex();
        const bool hasTick = litPress == LitPress::SwitchesOff ? isOn : level == CurrentBetIndex();
        betSelectorsButtons[i]->ShowState(isOn, hasTick, isInteractable);
        // Level 0 has nothing below it, so its added bet is 0. Total bets of 100 and 150 for
        // levels 0 and 1 give 50 for level 1.
        betSelectorsButtons[i]->ShowLevel(level, BetAt(level), level > 0 ? BetAt(level) - BetAt(level - 1) : 0);
    }
}

void SideBetStepper::Populate(Ref<BaseSlotsMachineView> ownerMachineView) {
    // Both buttons read the level at the time of the press, not now, when it may still be -1.
    upButton->SetOnClick({this, [this] { Choose(CurrentBetIndex() + 1); }});
    downButton->SetOnClick({this, [this] { Choose(CurrentBetIndex() - 1); }});
    Base::Populate(std::move(ownerMachineView));
}

void SideBetStepper::ShowLevel(bool isInteractable) {
    // The number of pictures also sets `HighestLevel`, so level 0 needs one too: four pictures
    // mean levels 0 to 3.
    for (int level = 0; level < levelImages.Count(); ++level) levelImages[level]->SetActive(level == CurrentBetIndex());
    if (giftText) giftText->SetText(GiftOfLevel(OwnerSceneObject(), giftKey, giftSetting, CurrentBetIndex()));
    upBetText->SetText(CurrentBetIndex() < HighestLevel() ? FormatCount(BetAt(CurrentBetIndex() + 1)) : "");
    downBetText->SetText(CurrentBetIndex() > 0 ? FormatCount(BetAt(CurrentBetIndex() - 1)) : "");
    upButton->SetInteractable(isInteractable && CurrentBetIndex() < HighestLevel());
    downButton->SetInteractable(isInteractable && CurrentBetIndex() > 0);
}

}
