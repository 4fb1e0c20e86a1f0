#include "game/slots/bottombar/BottomBarView.h"

#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/slots/betting/BaseSlotsBettingView.h"
#include "game/slots/bottombar/AutoSpinSelectorView.h"
#include "game/slots/bottombar/TurboButtonView.h"
#include "game/slots/machine/SpinTimeoutView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BottomBarView)

bool BottomBarView::IsValidComponent() {
    return Base::IsValidComponent() && (isDisableCompetitiveUi || (poorConnectionIndicator && spinTimeout));
}

void BottomBarView::OnComponentReady() {
    GameEngine::AddEventListener(SlotsViewEvent::OnSpinStarted, {this, &BottomBarView::OnSpinStarted});
    GameEngine::AddEventListener(SlotsViewEvent::OnReelsStopped, {this, &BottomBarView::OnReelsStopped});
    if (isDisableCompetitiveUi) return;
    poorConnectionIndicator->SetActive(false);
    spinTimeout->Hide();
}

void BottomBarView::ShowSpinning(bool isSpinning) {
    if (spinButtonAnimator) spinButtonAnimator->SetBool("IsSpinning", isSpinning);
}

void BottomBarView::ShowStop(bool stops) {
    if (spinButtonAnimator) spinButtonAnimator->SetBool("Stops", stops);
}

void BottomBarView::ShowEndless(bool isEndless) {
    if (spinButtonAnimator) spinButtonAnimator->SetBool("IsEndless", isEndless);
}

void BottomBarView::AskForTap(bool isAsked) {
    if (spinButtonAnimator) spinButtonAnimator->SetBool("AsksForTap", isAsked);
}

void BottomBarView::TellThatHoldingPlaysAll(bool isSo) {
    if (spinButtonAnimator) spinButtonAnimator->SetBool("PlaysAllWhenHeld", isSo);
}

void BottomBarView::OfferHaste(bool isOffered) {
    if (spinButtonAnimator) spinButtonAnimator->SetBool("OffersHaste", isOffered);
}

void BottomBarView::PopPiggyBank() { piggyBankAnimator->SetTriggerIfActive("Pop"); }

void BottomBarView::ShowWinsTimes(std::int64_t times, const std::string& key) {
    winCaption->SetText(times > 1 ? Format(GameEngine::GetLocalizedString(key), times) : GameEngine::GetLocalizedString("WinMeterLabel"));
}

void BottomBarView::ToggleFreeGames(bool isOn) {
    freeGamesContainer->SetActive(isOn);
    betMeter->OwnerSceneObject().Get<Animator>()->SetBool("IsFixed", isOn);
}

void BottomBarView::FoldFreeGames() {
    freeGamesContainer->Get<Animator>()->SetTriggerIfActive("Fold");
    betMeter->OwnerSceneObject().Get<Animator>()->SetBool("IsFixed", false);
}

}
