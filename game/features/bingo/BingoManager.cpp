/*
 * Turns changes of the player's card into bingo events and keeps the state that the bingo window
 * and the prize depend on. `BingoState` stores a new card and then calls `DispatchDeltaEvents`,
 * which sends the events and restarts the timer for the round's end. The class also listens to the
 * round events itself: its handlers update `roundEndedTime` and the numbers stored as seen, and a
 * new round resets the prize flags. `Claim` is the other path: it asks the backend for the prize,
 * opens the celebration and then announces the round's end.
 */
#include "game/features/bingo/BingoManager.h"

#include "engine/core/text/Text.h"
#include "framework/core/time/CallAt.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/UIEvents.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/gateway/BackendService.h"
#include "game/features/bingo/BingoCachingManager.h"
#include "game/features/bingo/BingoState.h"
#include "game/features/bingo/window/BingoPopups.h"
#include "game/features/bingo/window/BingoView.h"
#include "game/features/inbox/InboxContract.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

const StartUpStep startUp(StartUp::Bingo, BingoManager::Register);

// Both fields are the player's id.
constexpr BackendService<BingoClaimServiceResponse, std::string, std::string> BingoClaimService{"bingoService", "claimReward",
                                                                                                ServiceFields::Only};

std::string BingoIdOf(const BingoCardTO& card) { return Format("{0}_{1}", CorvaneEngine::PlayerId(), card.BingoRoundId); }
// The end of the round for the client. A round that ends at 12:30:00 on its card ends here at
// 12:29:54.
DateTime EndOf(const BingoCardTO& card) { return card.EndTime() - TimeSpan::FromMilliseconds(BingoManager::ROUND_END_TIME_OFFSET); }
// "5,17" counts as 2. The empty text is handled apart, so that it counts as 0 however `Split`
// treats it.
int CountPieces(const std::string& numbers) { return numbers.empty() ? 0 : Text::Split(numbers, ',').Count(); }

template <class View> Ref<View> MakeWindow(const char* assetId) {
    return GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<View>(assetId);
}

}

void BingoManager::Register() {
    // Without the service, `BingoState` still stores cards but sends no events.
    if (!GameSettings().AllowBingo()) return;
    RegisterNew<BingoManager, IBingo>();
    GameEngine::GetService<BingoManager>()->Listen(true);
}

// Starts or stops listening to the beginning and the end of bingo rounds. This must start before the bingo button of a machine listens, as
// the button asks this class whether the round is over.
void BingoManager::Listen(bool isOn) {
    ToggleListener(isOn, BingoEvents::OnRoundStarted, {this, &BingoManager::OnBingoRoundStarted});
    ToggleListener(isOn, BingoEvents::OnRoundEnded, {this, &BingoManager::OnBingoRoundEnded});
}

Ptr<BingoCardTO> BingoManager::CurrentBingoCardTo() const {
    const Ptr<BingoCardTO> card = GameEngine::GetStateController<BingoState>()->BingoCardTO();
    // This empty card is a new object on each call, so changes to it are not kept. Its
    // `IsRoundRunning` is false, so `AnalyticsId` and `CacheCardData` treat it as no round.
    return card ? card : Create<BingoCardTO>();
}

Ptr<BingoConfigTO> BingoManager::BingoConfigTo() const {
    const Ptr<BingoConfigTO> config = GameEngine::GetStateController<BingoState>()->Records().BingoConfigTO;
    return config ? config : Create<BingoConfigTO>();
}

std::optional<std::string> BingoManager::AnalyticsId() const {
    const Ptr<BingoCardTO> card = CurrentBingoCardTo();
    return card->IsRoundRunning ? std::optional(BingoIdOf(*card)) : std::nullopt;
}

int BingoManager::SeenNumbersCount() const { return CountPieces(BingoCachingManager::SeenDroppedNumbers()); }
// Compares only the counts: with "5,17,23" dropped and "5,17" seen, 1 number is new. This relies
// on new numbers being added to those of the same round, and on the seen ones being reset between
// rounds.
int BingoManager::NewNumbersCount() const { return CountPieces(DroppedNumbers().value_or("")) - SeenNumbersCount(); }

void BingoManager::CacheCardData() const {
    if (const Ptr<BingoCardTO> card = CurrentBingoCardTo(); card->IsRoundRunning) BingoCachingManager::SetCard(*card);
}

void BingoManager::DispatchDeltaEvents(const Ptr<BingoCardTO>& previous, const BingoCardTO& card) {
    if (previous && previous->Equals(card)) return;
    if (card.IsFirstSpinInRound) GameEngine::DispatchEvent(BingoEvents::OnRoundStarted);
    if (!previous || previous->BingoRoundId != card.BingoRoundId)
        GameEngine::DispatchEvent(card.IsRoundRunning ? BingoEvents::OnRoundStarted : BingoEvents::OnRoundEnded);
    ResetTimedTask();
    // Comes after the round events, because the start of a round may clear the seen numbers, and a
    // listener that asks for `NewNumbersCount` needs the count for the new round.
    if (!previous || previous->DroppedNumbers != card.DroppedNumbers) GameEngine::DispatchEvent(BingoEvents::OnNewNumberDropped);
}

bool BingoManager::IsRoundExpiredSoon() const {
    // Measured to the card's own end and not to the earlier end from `EndOf`. The last minute
    // therefore starts 54 seconds before the client ends the round.
    return !IsRoundExpired() && CurrentBingoCardTo()->EndTime() - ServerTime::UtcNow() <= TimeSpan::FromMinutes(1);
}

void BingoManager::ResetTimedTask() {
    // Stops the timer that was set for the previous card, so that it can't end the new round too
    // early.
    roundEnd.Stop();
    roundEnd = CallAt(EndOf(*CurrentBingoCardTo()), {this, &BingoManager::OnBingoTimedRoundEnded});
}

void BingoManager::OnBingoTimedRoundEnded() {
    // `OnBingoRoundEnded` handles this event and sets `roundEndedTime` to the present time, so the
    // planned end must be stored after it.
    GameEngine::DispatchEvent(BingoEvents::OnRoundEnded);
    // the planned end and not the present time, as the event may come late if the device was asleep
    roundEndedTime = EndOf(*CurrentBingoCardTo());
}

// Forgets which numbers the player has seen, unless the device already knows the round's card, for example from before a restart of the
// game.
void BingoManager::OnBingoRoundStarted() {
    // Compares the cells, since the stored card has no round id.
    const bool isWatched = CurrentBingoCardTo()->CardConfigCells == BingoCachingManager::Card().CardConfigCells;
    if (!isWatched) BingoCachingManager::SetSeenDroppedNumbers("");
    isPrizeAwarded = isCooldownEnded = wasClaimRefused = false;
    roundEndedTime.reset();
    ShowRoundChanged();
}

// Stores the card on the device, so that the window can still show it in the pause after the round.
void BingoManager::OnBingoRoundEnded() {
    // Stores nothing if the current card's round isn't running, so a card that was stored earlier
    // stays.
    CacheCardData();
    roundEndedTime = ServerTime::UtcNow();
    BingoCachingManager::SetSeenDroppedNumbers("");
    ShowRoundChanged();
}

// Updates the message and the timer of an open window. It keeps showing the card that it was opened with, whose round is over.
void BingoManager::ShowRoundChanged() {
    if (!bingoView) return;
    bingoView->CardView()->SetMessageAnimator(true);
    bingoView->UpdateTimerText();
}

Routine BingoManager::Claim() {
    auto reply = BingoClaimService(CorvaneEngine::PlayerId(), CorvaneEngine::PlayerId(), {.hasSpinner = false});
    co_await reply;
    // Set before the early return, so that a failure is remembered and a later success clears it.
    // After a failure `isPrizeAwarded` stays false, and the prize can still be due.
    wasClaimRefused = !reply;
    if (!reply) co_return GameEngine::LogWarning("Failed to claim Bingo reward.");

    if (auto* inbox = GameEngine::FindService<IInbox>()) inbox->SetInboxTO(reply->InboxTO);
    // Must be set before the event below, so that its listeners no longer find the prize due.
    isPrizeAwarded = true;
    LoadCelebrationScreen();
    GameEngine::DispatchEvent(BingoEvents::OnRoundEnded);
    GameEngine::LogEntry("Successfully claimed Bingo reward.");
}

void BingoManager::RecordAnalyticsData(const BingoCardTO& card) {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (!analytics) return;
    // `WinningPattern` holds indices into the cells, and each must be within the card. If the
    // pattern is 0, 6, 12, the numbers are those in cells 0, 6 and 12, while the pattern itself is
    // recorded without separators as "0612".
    const List<int> numbers = card.WinningPattern.Select([&](int cell) { return card.CardConfigCells[cell]; });
    analytics->RecordBingoRewardClaim(BingoIdOf(card), Text::Join(card.WinningPattern, ""), Text::Join(numbers, ","), card.TierName,
                                      card.CardType);
}

Ref<BingoView> BingoManager::LoadBingoView() {
    if (bingoView) return bingoView;
    bingoView = MakeWindow<BingoView>("BingoView");
    // Without an instance the result is null, and the next call tries again.
    if (bingoView) bingoView->Populate();
    return bingoView;
}

void BingoManager::OnBingoViewClose() {
    AudioUtils::PlayClosePopupSound();
    bingoView = nullptr;
    GameEngine::Dispatch<BaseUIElementEvent>(BaseUIElementEvent::OnClosed);
}

void BingoManager::LoadCelebrationScreen() {
    if (celebrationView) return;
    celebrationView = MakeWindow<BingoCelebrationView>("BingoCelebrationView");
    if (celebrationView) celebrationView->Populate(CurrentBingoCardTo());
}

void BingoManager::OnCelebrationViewClosed() {
    celebrationView = nullptr;
    // Marks the numbers that are still waiting. `OnCardWon` isn't sent again for a prize that is
    // already awarded.
    if (bingoView) bingoView->BallsView()->SkipCompleteEvent();
}

void BingoManager::ShowFUE() {
    if (const auto popup = MakeWindow<BingoFUEPopupView>("BingoFUEPopupView")) popup->Populate();
}

}
