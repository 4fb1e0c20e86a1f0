#pragma once
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/machines/wheels/EmberHawk/EmberHawkRecords.h"
#include "game/machines/wheels/WheelMachineView.h"
#include "game/machines/wheels/dials/DialMachineView.h"

namespace Com::Velquor::Corvane::EmberHawk {

// Adds the wheel's wins to the meter one by one, while the win step stays open.
class EmberHawkResultsRenderer : public DialResultsRenderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override;

    void PreStartWheelSpin() { Withhold(Logic()->AccumulatedWinnings()); }
    void OnWheelNonJPWin(std::int64_t amount) { TellWheelWin(amount, false, {}); }
    // `done` comes when its coin shower has closed.
    void OnWheelJackpot(std::int64_t amount, Delegate<void()> done) { TellWheelWin(amount, true, std::move(done)); }
    // Rolls the balance, and goes on behind that step.
    void OnWheelSequenceStopped(ResultStepEnum step);

protected:
    void ExecuteMatchesWins() override;
    // Of the reels' wins only a mystery jackpot is celebrated, and of the wheel's its jackpot.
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

// The wheel in the metal of its tier, with the count of its spins and the plate that says each win.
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

// The whole show of a won or bought wheel: how many spins, each with its win, and their sum.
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
