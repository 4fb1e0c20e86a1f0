#pragma once
#include "game/machines/wheels/EmberHawk/EmberHawkRecords.h"
#include "game/machines/wheels/WheelMachineView.h"
#include "game/machines/wheels/dials/DialMachineView.h"

namespace Com::Velquor::Corvane::EmberHawk {

// Adds the wheel's wins to the win meter one by one. Only then shows the other results of the spin.
class EmberHawkResultsRenderer : public DialResultsRenderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override;
    // Each win of the wheel is told by itself.
    std::int64_t CurrentTotalWinnings() const override { return wedgeWin > 0 ? wedgeWin : DialResultsRenderer::CurrentTotalWinnings(); }

    void PreStartWheelSpin() { Withhold(Logic()->AccumulatedWinnings()); }
    void OnWheelNonJPWin(std::int64_t amount) { TellWheelWin(amount, false, {}); }
    // Shows the jackpot that the wheel has won. Calls `done` when the jackpot's coin shower has closed.
    void OnWheelJackpot(std::int64_t amount, Delegate<void()> done) { TellWheelWin(amount, true, std::move(done)); }
    // Updates the balance in the top bar, and goes on with the results that come after `step`.
    void OnWheelSequenceStopped(ResultStepEnum step);

protected:
    void ExecuteMatchesWins() override;
    Ptr<BaseCoinShowerController> CreateCoinShowerController() override;
    // Of the wheel's wins, only jackpots are celebrated one by one.
    bool HasMessage() const override { return isJackpotWedge || !IsWheelDue(); }

private:
    void TellWheelWin(std::int64_t amount, bool isJackpot, Delegate<void()> done);

    bool isJackpotWedge = false;
    std::int64_t wedgeWin = 0;

    FIELDS(EmberHawkResultsRenderer, DialResultsRenderer)
};

// The wheel in silver, gold or platinum. If the player has won several spins of it, shows which one this is.
class EmberHawkWheelView : public CreditWheelView {
public:
    void StartFeature(WheelLevel tier, Delegate<void()> whenAppeared);
    void ShowRemainingSpins(int spinNumber, int spins);
    void DoDismissReward() { rewardAnimator->SetTrigger("Dismiss"); }

private:
    Ref<Label> remainingSpinsText;
    Ref<SceneObject> remainingSpinsContainer;

    FIELDS(EmberHawkWheelView, CreditWheelView, remainingSpinsText, remainingSpinsContainer)
};

// Shows a won or bought wheel from start to end: a message with the number of its spins, each spin with its win, and a message with the
// sum.
class EmberHawkWheelSequenceView : public BaseSlotGameUISequenceView {
public:
    enum class Step { Start, Intro, WheelStart, WheelSpin, Reward, DismissReward, Outro, Finish };

    void Run(Ref<BaseSlotsMachineView> owner, Delegate<void()> done);

protected:
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override { std::exchange(onComplete, nullptr)(); }

private:
    void SpinWheel();
    void ShowReward();
    void OnRewardCounted();
    void RackReward();
    void EndSpin();
    EmberHawkResultsRenderer& Renderer() const { return *Cast<EmberHawkResultsRenderer>(OwnerMachineView()->ResultsRenderer()); }

    Ptr<const EmberHawkSlotDataSTO> data;
    int currentSpin = 0;
    Delegate<void()> onComplete;

    Ref<EmberHawkWheelView> wheel;
    Ref<WheelMessageView> intro, outro;
    Ref<Label> wonWheelSpinsText;

    FIELDS(EmberHawkWheelSequenceView, BaseSlotGameUISequenceView, wheel, intro, outro, wonWheelSpinsText)
};

}
