/*
 * Calls the numbers that were new when the window opened, ball by ball, and then stores what the
 * player has seen. `Populate` must come first, as it fills the list and the containers. Animation
 * events drive the rest: `BallsAppearedEvent` starts the first shift, and each
 * `ShiftCompleteEvent` removes a ball, refills the row and starts the next shift. One index walks
 * through the list for the balls to create, another for those to disappear. Both the normal end
 * and a skip lead to `ExecuteAnimationEndedLogic`.
 */
#include "game/features/bingo/window/BingoDroppedBallsView.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/extensions/StringExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/bingo/BingoCachingManager.h"
#include "game/features/bingo/BingoManager.h"
#include "game/features/bingo/window/BingoView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BingoBallView)
COMPONENT(BingoDroppedBallsView)

int BingoBallView::GetColumn(int number, const BingoConfigTO& config) {
    // With 75 numbers in 5 columns, each column has 15: number 15 gives column 0, and 16 gives
    // column 1. A size of 0 is caught here before the division.
    const int perColumn = config.Size > 0 ? config.MaxNumber / config.Size : 0;
    if (perColumn > 0) return (std::max(number, 0) - 1) / perColumn;
    GameEngine::LogError("Bingo has no columns: [{0}] numbers in [{1}]", config.MaxNumber, config.Size);
    return -1;
}

void BingoBallView::Populate(int number, int column) {
    constexpr struct {
        const char *letter, *color;
    } Columns[] = {{"B", "FF0000FF"}, {"I", "00FF01FF"}, {"N", "007DFFFF"}, {"G", "FF8000FF"}, {"O", "D800FFFF"}};
    // A column outside the table, such as the -1 from `GetColumn`, gives a transparent ball
    // without a letter, but still with its number.
    const bool isKnown = column >= 0 && column < std::ssize(Columns);
    ballColor->SetColor(isKnown ? StringExtensions::HexToColor(Columns[column].color) : Color::Clear());
    letterText->SetText(isKnown ? Columns[column].letter : "");
    numberText->SetText(std::to_string(number));
}

void BingoDroppedBallsView::Populate(Ref<BingoView> owner) {
    ownerView = std::move(owner);
    cachedDroppedNumbersList = BingoView::NewDroppedNumbers();
    isFirstShift = !cachedDroppedNumbersList.IsEmpty();
    ownerView->SetNumberOfBallsToAnimate(cachedDroppedNumbersList.Count());
    // With 3 containers and 5 new numbers, this creates 3 balls. The other 2 follow as the row
    // moves up.
    for (const Ref<SceneObject>& container : ballsContainers) InstantiateBallView(container);
}

// Adds a ball for the next number that has no ball yet, if there is one.
void BingoDroppedBallsView::InstantiateBallView(const Ref<SceneObject>& container) {
    if (!cachedDroppedNumbersList.HasIndex(upcomingDroppedNumberIndex)) return;
    const int number = cachedDroppedNumbersList[upcomingDroppedNumberIndex++];
    const auto ball = ballViewList.Add(ballTemplate->Instantiate<BingoBallView>(container));
    ball->Populate(number, BingoBallView::GetColumn(number, *BingoView::Manager()->BingoConfigTo()));
}

void BingoDroppedBallsView::BallsAppearedEvent() {
    if (!ownerView) return;
    if (BingoView::HasNewDroppedNumbers()) DoShift();
    else SkipCompleteEvent(); // without new numbers, this only sends `OnCardWon` if a prize is due
}

void BingoDroppedBallsView::DoShift() {
    if (isAnimationSkipped || !cachedDroppedNumbersList.HasIndex(disappearingDroppedNumberIndex)) return;
    const int number = cachedDroppedNumbersList[disappearingDroppedNumberIndex];
    // Counts the balls after this one: 4 at the first of 5 numbers.
    ownerView->SetNumberOfBallsToAnimate(cachedDroppedNumbersList.Count() - disappearingDroppedNumberIndex - 1);

    const Ref<BingoCardView> card = ownerView->CardView();
    const Vec2 place = ballsContainers[isFirstShift ? 0 : 1]->WorldPosition();
    if (const int cell = card->NumberIndex(number); cell < 0) {
        ownerView->PlayVfx(ownerView->SmokeTemplate(), place);
        AudioUtils::PlayAudioClip("BingoPopPoof");
    } else {
        ownerView->PlayVfx(ownerView->MatchTemplate(), place);
        card->SetNumberHit(cell);
        ownerView->PlayVfx(ownerView->MatchTemplate(), card->WorldPositionOf(cell));
        AudioUtils::PlayAudioClip("BingoPopMagic");
    }
    // Tiles count from 0, so number 17 is tile 16.
    ownerView->CallSheetView()->SetNumberTileCalled(std::max(number, 0) - 1);
    animator->SetTrigger("Shift");
    // Must be cleared before the call of `Skip` below, which does nothing while it is set.
    isFirstShift = false;

    // If the card has won and the round is about to end, skips the balls that haven't been shown yet, so that the player has time to claim
    // his prize.
    if (const Ref<BingoManager> bingo = BingoView::Manager(); bingo->IsRoundExpiredSoon() && bingo->CurrentBingoCardTo()->IsWon) Skip();
}

void BingoDroppedBallsView::ShiftCompleteEvent() {
    // A skip may already have removed the balls.
    if (!ballViewList.IsEmpty()) {
        UpdateBallContainers();
        DoShift();
    }
    ExecuteAnimationEndedLogic();
}

void BingoDroppedBallsView::UpdateBallContainers() {
    ballViewList.TakeAt(0)->Destroy();
    ++disappearingDroppedNumberIndex;
    if (ballViewList.IsEmpty()) isAnimationEnded = true;
    // The remaining balls each move up one container, which frees the last one for the next
    // number.
    for (int i = 0; i < ballViewList.Count(); ++i) ballViewList[i]->OwnerSceneObject().SetParentAndResetTransform(ballsContainers[i]);
    InstantiateBallView(ballsContainers.Last());
}

void BingoDroppedBallsView::Skip() {
    // The order of the two conditions matters: a skip during the first shift must not set the
    // flag, or `DoShift` would stop without a "Skip" animation. The exchange sends the trigger
    // only once.
    if (!isFirstShift && !std::exchange(isAnimationSkipped, true)) animator->SetTrigger("Skip");
}

void BingoDroppedBallsView::SkipCompleteEvent() {
    if (!ownerView) GameEngine::LogWarning("Executing SkipCompleteEvent before Populate.");
    for (const Ref<BingoBallView>& ball : std::exchange(ballViewList, {})) ball->Destroy();
    // Starts at the ball that is up now, so a number that `DoShift` has just marked can be marked
    // again. Before `Populate` the list is empty, and the loop doesn't run.
    while (cachedDroppedNumbersList.HasIndex(disappearingDroppedNumberIndex)) {
        const int number = cachedDroppedNumbersList[disappearingDroppedNumberIndex++];
        if (const int cell = ownerView->CardView()->NumberIndex(number); cell >= 0) ownerView->CardView()->SetNumberHit(cell);
        ownerView->CallSheetView()->SetNumberTileCalled(std::max(number, 0) - 1);
    }
    EndCalling();
}

void BingoDroppedBallsView::EndCalling() {
    isAnimationEnded = true;
    ExecuteAnimationEndedLogic();
}

void BingoDroppedBallsView::ExecuteAnimationEndedLogic() {
    if (!isAnimationEnded || !ownerView) return;
    // Takes the card's current numbers and not the list from the opening, so those that dropped
    // meanwhile count as seen, too.
    BingoCachingManager::SetSeenDroppedNumbers(BingoView::Manager()->DroppedNumbers().value_or(""));
    ownerView->SetNumberOfBallsToAnimate(0);
    if (BingoView::Manager()->IsPrizeDue()) GameEngine::DispatchEvent(BingoEvents::OnCardWon);
}

void BingoDroppedBallsView::PlayCue(const char* soundId) const {
    if (ownerView && BingoView::HasNewDroppedNumbers()) AudioUtils::PlayAudioClip(soundId);
}

void BingoDroppedBallsView::PlayCueIfBallFollows(const char* soundId) const {
    // With 3 numbers, the cue plays at index 0 and 1 but not at 2, the last ball.
    if (disappearingDroppedNumberIndex < cachedDroppedNumbersList.Count() - 1) PlayCue(soundId);
}

}
