#include "game/features/bingo/window/BingoView.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/LandscapeKeeper.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/bingo/BingoCachingManager.h"
#include "game/features/bingo/BingoManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(BingoView)

Ref<BingoManager> BingoView::Manager() { return GameEngine::GetService<BingoManager>(); }

List<int> BingoView::NewDroppedNumbers() {
    if (Manager()->IsRoundExpired()) return {};
    const List<int> seen = ParseBingoNumbers(BingoCachingManager::SeenDroppedNumbers());
    return ParseBingoNumbers(Manager()->DroppedNumbers()).Where([&](int number) { return !seen.Contains(number); });
}

void BingoView::Populate() {
    LandscapeKeeper::Join(*this);
    Manager()->CacheCardData();
    UpdateCurrentState();

    const Ptr<BingoCardTO> current = Manager()->CurrentBingoCardTo();
    const bool isLive = !current->CardConfigCells.IsEmpty() && !Manager()->IsRoundExpired();
    const BingoCardTO card = isLive ? *current : CachedCard();
    cardView->Populate(card, isLive ? NewDroppedNumbers() : List<int>(), isLive);
    callSheetView->Populate(card, NewDroppedNumbers());
    droppedBallsView->Populate(this);
    UpdateTimerText();
    UpdatePrizeContainer(card);

    skipButton->SetOnClick({this, &BingoView::OnSkipButtonClick});
    closeButton->SetOnClick({this, &BingoView::OnCloseButtonClick});
    helpButton->SetOnClick({this, &BingoView::OnHelpButtonClick});
    GameEngine::AddOnLateUpdateListener({this, &BingoView::UpdateTime});
    UpdateTime();
    GameEngine::AddEventListener(BingoEvents::OnCardWon, {this, &BingoView::OnBingoCardWon});
}

void BingoView::UpdateCurrentState() {
    if (Manager()->IsRoundExpired()) return;
    if (Manager()->CurrentBingoCardTo()->IsRoundRunning) Manager()->ResetTimedTask();
    else GameEngine::DispatchEvent(BingoEvents::OnRoundEnded);
}

// The card of the last round, which the device stores so that the window can still show it. If no number had been drawn by then, takes the
// drawn numbers and the hits from the backend's latest card.
BingoCardTO BingoView::CachedCard() {
    BingoCardTO card = BingoCachingManager::Card();
    const Ptr<BingoCardTO> current = Manager()->CurrentBingoCardTo();
    if (card.HitIndices == "") card.HitIndices = current->HitIndices;
    if (card.DroppedNumbers == "") card.DroppedNumbers = current->DroppedNumbers;
    return card;
}

void BingoView::UpdateTimerText() {
    timerStatusText->SetText(GetLocalizedString(Manager()->IsRoundExpired() ? "BingoNextRound" : "BingoRemaining"));
    UpdateNoBallsText();
}

// `noBallsText` tells the player to spin for more balls, or that his next card is on its way. It is hidden while balls are being shown, and
// while he can claim a prize in a running round.
void BingoView::UpdateNoBallsText() {
    const bool isOver = Manager()->IsRoundExpired();
    noBallsText->SetText(GetLocalizedString(isOver && !Manager()->IsCooldownEnded() ? "BingoBreak" : "BingoNoBalls"));
    noBallsText->OwnerSceneObject().SetActive(!droppedBallsView->IsCalling() && (isOver || !Manager()->IsPrizeDue()));
}

void BingoView::UpdatePrizeContainer(const BingoCardTO& card) {
    const Dictionary<std::string, Ref<Label>> prizes{
        {"Bronze", bronzePrizeText}, {"Silver", silverPrizeText}, {"Gold", goldPrizeText}, {"Platinum", platinumPrizeText}};
    if (prizes.Contains(card.CardType))
        for (const auto& [type, text] : prizes) text->OwnerSceneObject().SetActive(type == card.CardType);
    spendText->SetText(Format(GetLocalizedString("BingoSpend"), IntegerExtensions::FormatWithCommas(card.SpendThreshold, true)));
}

// Shows the time left of the round, or of the pause after it. The pause doesn't end before a prize that is due has been claimed.
void BingoView::UpdateTime() {
    const Ref<BingoManager> bingo = Manager();
    const std::optional<DateTime> ended = bingo->RoundEndedTime();
    const DateTime end = ended ? ended->AddMinutes(bingo->BingoConfigTo()->GapInMinutes) : bingo->CurrentBingoCardTo()->EndTime();
    const TimeSpan left = end - ServerTime::UtcNow();
    const bool isOver = ended ? left <= TimeSpan() : left < TimeSpan();

    if (!isOver) timeRemaining->UpdateTimer(end);
    else if (ended && !bingo->IsPrizeDue()) bingo->EndCooldown();
    if (ended || isOver) cardView->UpdateMessageText(), UpdateNoBallsText();
}

void BingoView::SetNumberOfBallsToAnimate(int count) {
    ballsRemaningText->OwnerSceneObject().SetActive(count != 0);
    UpdateNoBallsText();
    skipButton->OwnerSceneObject().SetActive(count != 0);
    ballsRemainingAnimator->SetTriggerIfActive("Pop");
    ballsRemaningText->SetText(Format(GetLocalizedString("BingoBallsRemaining"), count));
}

void BingoView::PlayVfx(const Ptr<Template>& effect, Vec2 worldPosition) {
    effect->Instantiate(&OwnerSceneObject())->SetWorldPosition(worldPosition);
}

void BingoView::OnBingoCardWon() {
    Manager()->RequestBingoCardReward();
    cardView->UpdateMessageText();
    cardView->SetWinningTiles(Manager()->CurrentBingoCardTo()->WinningPattern);
}

void BingoView::OnSkipButtonClick() {
    AudioUtils::PlayButtonSound();
    droppedBallsView->Skip();
}

void BingoView::OnHelpButtonClick() {
    AudioUtils::PlayButtonSound();
    Manager()->ShowFUE();
}

// Closes the window. If a prize is due, the player must claim it first, unless the backend has refused the claim.
void BingoView::OnCloseButtonClick() {
    droppedBallsView->EndCalling();
    if (Manager()->IsPrizeDue() && !Manager()->WasClaimRefused()) return AudioUtils::PlayButtonSound();
    Destroy();
    Manager()->OnBingoViewClose();
}

}
