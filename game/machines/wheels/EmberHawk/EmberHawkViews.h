#pragma once
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/machines/wheels/EmberHawk/EmberHawkRecords.h"
#include "game/machines/wheels/WheelMachineView.h"
#include "game/machines/wheels/dials/DialMachineView.h"

namespace Com::Velquor::Corvane::EmberHawk {

// Adds the wheel's wins to the win meter one by one. The other results come after that.
class EmberHawkResultsRenderer : public DialResultsRenderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override;

    void PreStartWheelSpin() { Withhold(Logic()->AccumulatedWinnings()); }
    void OnWheelNonJPWin(std::int64_t amount) { TellWheelWin(amount, false, {}); }
    // `done` is called when the jackpot's coin shower has closed.
    void OnWheelJackpot(std::int64_t amount, Delegate<void()> done) { TellWheelWin(amount, true, std::move(done)); }
    // Updates the balance in the top bar, and goes on with the results that come after `step`.
    void OnWheelSequenceStopped(ResultStepEnum step);

protected:
    void ExecuteMatchesWins() override;
    // Only a mystery jackpot of the reels or a jackpot of the wheel has a message.
    bool HasMessage() const override { return isJackpotWedge || Machine().HasMysteryJackpotWins(); }

private:
    void TellWheelWin(std::int64_t amount, bool isJackpot, Delegate<void()> done);

    bool isJackpotWedge = false;

    FIELDS(EmberHawkResultsRenderer, DialResultsRenderer)
};

// The ribbon that praises a large win on the reels, until the next spin.
class EmberHawkPraise : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override { GameEngine::RemoveEventListener(SlotsViewEvent::OnSpinStarted, {this, &EmberHawkPraise::Leave}); }

private:
    void Leave() { ribbon->SetActive(false); }

    Ref<SceneObject> ribbon;
    Ref<Label> words;

    FIELDS(EmberHawkPraise, Component, ribbon, words)
};

// The wheel in silver, gold or platinum. Also shows which of its spins this is, and what the spin has won.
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

// The whole show of a won or bought wheel: how many spins it has, each spin with its win, and the sum of these wins.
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
