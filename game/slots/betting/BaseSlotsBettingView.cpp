#include "game/slots/betting/BaseSlotsBettingView.h"

#include "engine/animation/Animator.h"
#include "engine/core/values/Saturate.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/PointerRelay.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/loading/BaseLoadingScreenEvent.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/logic/SlotEvents.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/hud/ScreenGuests.h"
#include "game/notifications/MessageBox.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/betting/BetDropsView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseSlotsBettingView)

namespace {

constexpr float BetCountSeconds = 0.4f;

// Sends the analytics of the spins so far. Called before the bet changes, as one report covers only spins with the same bet.
void EndRunOfSpins() {
    if (CorvaneEngine::CorvaneAnalyticsManager()) CorvaneEngine::CorvaneAnalyticsManager()->FireSpinResultEvent();
}

}

void BaseSlotsBettingView::OnComponentReady() {
    betUpButton->SetOnClick({this, [this] { OnBetButtonClick(1); }});
    betDownButton->SetOnClick({this, [this] { OnBetButtonClick(-1); }});
    TellWhyOff(betUpButton, {this, &BaseSlotsBettingView::TellOfLockedBet});
}

void BaseSlotsBettingView::Populate(Ref<BaseSlotsMachineView> machine, Ptr<Corvane::SlotsConfigVO> config, std::int64_t betMultiplier,
                                    MinBettGetter minBet, std::int64_t highestBet, std::int64_t step, bool checksPlayerLevel) {
    machineView = std::move(machine);
    slotConfigVO = std::move(config);
    currentBetMultiplier = betMultiplier;
    minBettGetter = std::move(minBet);
    maxBet = highestBet;
    ante = step;
    enablePlayerLevelCheck = checksPlayerLevel;
    // Remembers the minimum bet without extra bets. If the machine opens with an extra bet, as in a resumed feature, TellOfHigherBet finds
    // that the minimum is now higher, and tells the player.
    if (!knownMinBet) knownMinBet = PlainMinBet();
    OfferBets(CorvaneEngine::IsHighRoller() ? slotConfigVO->HighRollerMultipliersList() : slotConfigVO->MultipliersList());
    GuestOf<BaseSlotsBettingView>::JoinAll(*this);
    onBettingChangeDelegates.Clear();

    SetCurrentBet(Saturate::Multiply(MinBet(), betMultiplier));
    CheckButtonBounds();
    GameEngine::AddEventListener(BaseSlotGameEvent::OnAdditionalBetIndexChanged,
                                 {this, &BaseSlotsBettingView::OnAdditionalBetIndexChanged});
    GameEngine::AddEventListener(BaseLoadingScreenEvent::OnHidden, {this, &BaseSlotsBettingView::TellOfHigherBet});
}

void BaseSlotsBettingView::OfferBets(List<std::int64_t> multipliers, BetLock isOpen) {
    multipliersList = std::move(multipliers);
    isBetOpen = std::move(isOpen);
}

void BaseSlotsBettingView::SetCurrentBet(std::int64_t value) {
    countingBet.Kill();
    if (higherBetAnimator) higherBetAnimator->OwnerSceneObject().SetActive(false);
    currentBet = value;
    betNumberText->SetText(FormatCount(value));
}

void BaseSlotsBettingView::ToggleActive(bool isActive) {
    isBettingControlsActive = isActive;
    betUpButton->SetInteractable(isActive);
    betDownButton->SetInteractable(isActive);
    CheckButtonBounds();
    TellOfHigherBet();
}

void BaseSlotsBettingView::OnAdditionalBetIndexChanged() {
    const std::int64_t before = currentBet;
    if (multipliersList.Contains(currentBetMultiplier)) {
        ChangeBetByMultiplier(0);
    } else {
        // Keeps the bet multiplier, although the player couldn't choose it now: a tournament offers only some multipliers, or none once it
        // has ended.
        SetCurrentBet(Saturate::Multiply(MinBet(), currentBetMultiplier));
        InvokeBettingCallbacks();
    }
    if (currentBet > before)
        countingBet = Tween::Count(before, currentBet, BetCountSeconds,
                                   {this, [this](std::int64_t bet) { betNumberText->SetText(FormatCount(bet)); }});
    TellOfHigherBet();
}

void BaseSlotsBettingView::TellOfHigherBet() {
    if (!isBettingControlsActive || !slotConfigVO || GameEngine::GetService<ILoadingScreenManager>()->IsLoadingScreenVisible()) return;
    const std::int64_t before = *std::exchange(knownMinBet, MinBet());
    if (*knownMinBet > before && higherBetText) TellOfBet("ExtraBetIsOn");
}

void BaseSlotsBettingView::TellOfBet(const char* key) {
    higherBetText->SetText(Format(GetLocalizedString(key), FormatCount(currentBet)));
    for (const auto& animator : {betAnimator, higherBetAnimator}) animator->Trigger("Jump");
}

void BaseSlotsBettingView::TellOfLockedBet() {
    if (!isBettingControlsActive || isBetOpen || !higherBetText) return;
    const int next = multipliersList.IndexOf(currentBetMultiplier) + 1;
    std::string text = GetLocalizedString("HighestBet");
    if (multipliersList.HasIndex(next)) {
        std::int64_t level = 0;
        GameSettings().IsBetLevelUnlocked(CorvaneEngine::PlayerStats()->PlayerLevel(), next, level);
        if (level == 0) return;
        text = Format(GetLocalizedString("HigherBetLocked"), level, FormatCount(Saturate::Multiply(MinBet(), multipliersList[next])));
    }
    AudioUtils::PlaySadButtonSound();
    higherBetText->SetText(std::move(text));
    higherBetAnimator->Trigger("Jump");
}

void BaseSlotsBettingView::CheckButtonBounds() {
    if (!isBettingControlsActive || !slotConfigVO) return;
    const int index = multipliersList.IndexOf(currentBetMultiplier);
    betDownButton->SetInteractable(index != 0);
    betUpButton->SetInteractable(index + 1 != multipliersList.Count() && (!enablePlayerLevelCheck || IsUnlocked(index + 1)));
}

bool BaseSlotsBettingView::IsUnlocked(int betLevelIndex) const {
    if (isBetOpen) return isBetOpen(betLevelIndex);
    std::int64_t unlocksAtLevel = 0;
    return GameSettings().IsBetLevelUnlocked(CorvaneEngine::PlayerStats()->PlayerLevel(), betLevelIndex, unlocksAtLevel);
}

void BaseSlotsBettingView::OnBetButtonClick(int direction) {
    if (!slotConfigVO) return;
    if (const auto audio = slotConfigVO->AudioConfigVO())
        AudioUtils::PlayAudioClip(direction > 0 ? audio->BetUpSound : audio->BetDownSound);
    ChangeBet(direction);
}

void BaseSlotsBettingView::ChangeBet(int direction) {
    const std::int64_t minBet = MinBet();
    if (multipliersList.IsEmpty()) ChangeBetByAnte(direction);
    else ChangeBetByMultiplier(direction);

    // The message that the extra bet is off has the same place as the balloon of BetDropsView, which shows the items that spins may drop.
    // So only one of them is shown.
    if (MinBet() < minBet && higherBetText) return TellOfBet("ExtraBetIsOff");
    if (const auto drops = OwnerSceneObject().Get<BetDropsView>())
        drops->ShowFor(slotConfigVO->GetSpinMultiplierBetLevel(currentBetMultiplier));
}

std::int64_t BaseSlotsBettingView::PlainMinBet() const {
    return machineView ? machineView->BaseGameLogicController()->MinBetAt(0) : MinBet();
}

BetStep BaseSlotsBettingView::LowerBet() const {
    const int now = multipliersList.IndexOf(currentBetMultiplier), extra = MinBet() > PlainMinBet();
    const BetStep step = StepToLowerBet(PlainMinBet(), multipliersList, now + extra);
    return step.bet > 0 ? BetStep{step.steps + extra, step.bet} : step;
}

void BaseSlotsBettingView::TakeLowerBet() {
    const int steps = LowerBet().steps;
    const bool hasExtraBet = MinBet() > PlainMinBet();
    if (hasExtraBet) GameEngine::Dispatch<BaseSlotGameEvent>(BaseSlotGameEvent::OnAdditionalBetIndexChanged, 0);
    ChangeBet(steps);
    if (hasExtraBet && higherBetText) TellOfBet("ExtraBetIsOff");
}

void BaseSlotsBettingView::ChangeBetByMultiplier(int direction) {
    const int index = multipliersList.IndexOf(currentBetMultiplier) + direction;
    if (!multipliersList.HasIndex(index)) return;
    EndRunOfSpins();
    currentBetMultiplier = multipliersList[index];
    SetCurrentBet(Saturate::Multiply(MinBet(), currentBetMultiplier));
    CheckButtonBounds();
    InvokeBettingCallbacks();
}

void BaseSlotsBettingView::ChangeBetByAnte(int direction) {
    const std::int64_t minBet = MinBet(), newBet = Saturate::Add(currentBet, ante * direction);
    if (direction < 0 && newBet < minBet) return;
    if (direction > 0 && machineView->ActiveCurrency() < newBet) return ShowNoResourcesPopup();
    EndRunOfSpins();
    SetCurrentBet(newBet);
    currentBetMultiplier = minBet ? newBet / minBet : 0;
    InvokeBettingCallbacks();
}

void BaseSlotsBettingView::ShowNoResourcesPopup() {
    ShowMessageBox({.title = "SlotNotEnoughRegularCurrencyTitle", .content = "SlotNotEnoughRegularCurrencyContent", .confirmText = "Okay"});
}

}
