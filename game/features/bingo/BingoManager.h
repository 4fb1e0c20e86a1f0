#pragma once
#include "engine/core/Routine.h"
#include "game/features/bingo/BingoContract.h"
#include "game/features/bingo/BingoRecords.h"

namespace Com::Velquor::Corvane {

class BingoCelebrationView;
class BingoView;

// Bingo's service: it turns the cards that the machines' replies bring into the round's events, times the round's end, claims the prize
// and opens the windows. For the client a round ends six seconds early.
class BingoManager : public Object, public virtual IBingo {
public:
    static constexpr int ROUND_END_TIME_OFFSET = 6000; // milliseconds

    // Makes the service if bingo is allowed.
    static void Register();

    // Both are blank until the backend has sent a card.
    Ptr<BingoCardTO> CurrentBingoCardTo() const;
    Ptr<BingoConfigTO> BingoConfigTo() const;
    std::optional<std::string> DroppedNumbers() const override { return CurrentBingoCardTo()->DroppedNumbers; }
    std::optional<std::string> AnalyticsId() const override;
    int SeenNumbersCount() const;
    int NewNumbersCount() const;
    // Keeps a running round's card on the device.
    void CacheCardData() const;

    // The round

    void DispatchDeltaEvents(const Ptr<BingoCardTO>& previous, const BingoCardTO& card);
    void ResetTimedTask();
    bool IsRoundExpired() const { return isRoundExpired; }
    // The last card came within a minute of the end.
    bool IsRoundExpiredSoon() const { return isRoundExpiredSoon; }
    // When the round ended for the client; the pause counts from then.
    std::optional<DateTime> RoundEndedTime() const { return roundEndedTime; }
    bool IsCooldownEnded() const { return isCooldownEnded; }
    void EndCooldown() { isCooldownEnded = true, isPrizeAwarded = false; }

    // The prize

    bool IsPrizeAwarded() const { return isPrizeAwarded; }
    bool IsPrizeDue() const { return CurrentBingoCardTo()->IsWon && !isPrizeAwarded && !isCooldownEnded; }
    bool WasClaimRefused() const { return wasClaimRefused; }
    // One claim at a time: the window asks again with every tap on its close button.
    void RequestBingoCardReward() {
        if (!claim) claim = Start(Claim());
    }
    static void RecordAnalyticsData(const BingoCardTO& card);

    // The windows, whose bundle must be loaded

    // The open one, if there is one.
    Ref<BingoView> LoadBingoView();
    void OnBingoViewClose();
    void OnCelebrationViewClosed();
    void ShowFUE(bool isThroughHelpButton = false);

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
    bool isRoundExpired = false, isRoundExpiredSoon = false, isPrizeAwarded = false, isCooldownEnded = false, wasClaimRefused = false;
};

}
