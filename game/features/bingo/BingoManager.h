#pragma once
#include "engine/core/Routine.h"
#include "game/features/bingo/BingoContract.h"
#include "game/features/bingo/BingoRecords.h"

namespace Com::Velquor::Corvane {

class BingoCelebrationView;
class BingoView;

// Runs bingo on the client: announces new numbers and the end of a round, claims the prize, and opens the windows.
class BingoManager : public Object, public virtual IBingo {
public:
    // The client ends a round this many milliseconds before the backend does. If you change this, change the backend's `PauseMs`, too.
    static constexpr int ROUND_END_TIME_OFFSET = 6000;

    // Registers the service if the settings allow bingo.
    static void Register();

    // The player's card, and the rules of the game. Never null: both are empty before the backend has sent them.
    Ptr<BingoCardTO> CurrentBingoCardTo() const;
    Ptr<BingoConfigTO> BingoConfigTo() const;
    std::optional<std::string> DroppedNumbers() const override { return CurrentBingoCardTo()->DroppedNumbers; }
    std::optional<std::string> AnalyticsId() const override;
    int SeenNumbersCount() const;
    int NewNumbersCount() const;
    // Stores the card of the running round on the device, as the window still shows it after the round. Does nothing if no round is
    // running.
    void CacheCardData() const;

    void DispatchDeltaEvents(const Ptr<BingoCardTO>& previous, const BingoCardTO& card);
    void ResetTimedTask();
    bool IsRoundExpired() const { return roundEndedTime.has_value(); }
    // Whether the round is in its last minute.
    bool IsRoundExpiredSoon() const;
    // When the last round ended and the pause before the next one began. Empty while a round is running.
    std::optional<DateTime> RoundEndedTime() const { return roundEndedTime; }
    bool IsCooldownEnded() const { return isCooldownEnded; }
    void EndCooldown() { isCooldownEnded = true, isPrizeAwarded = false; }

    bool IsPrizeAwarded() const { return isPrizeAwarded; }
    bool IsPrizeDue() const { return CurrentBingoCardTo()->IsWon && !isPrizeAwarded && !isCooldownEnded; }
    bool WasClaimRefused() const { return wasClaimRefused; }
    // Asks the backend for the card's reward. Does nothing while an earlier request is unanswered, as each tap on the window's close button
    // calls this.
    void RequestBingoCardReward() {
        if (!claim) claim = Start(Claim());
    }
    static void RecordAnalyticsData(const BingoCardTO& card);

    // Windows. Their assets must be loaded before.

    // Opens the bingo window, or returns the one that is open.
    Ref<BingoView> LoadBingoView();
    void OnBingoViewClose();
    void OnCelebrationViewClosed();
    void ShowFUE();

    void Destroy() override { Listen(false); }

private:
    void Listen(bool isOn);
    void OnBingoRoundStarted();
    void OnBingoRoundEnded();
    void OnBingoTimedRoundEnded();
    void ShowRoundChanged();
    Routine Claim();
    void LoadCelebrationScreen();

    Running claim, roundEnd;
    Ref<BingoView> bingoView;
    Ref<BingoCelebrationView> celebrationView;
    std::optional<DateTime> roundEndedTime;
    bool isPrizeAwarded = false, isCooldownEnded = false, wasClaimRefused = false;
};

}
