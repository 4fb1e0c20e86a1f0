#pragma once
#include "game/slots/blocks/Counter.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/respins/BaseRespinMachineView.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

// Announces respins that the player has won. They start when this message ends.
class BaseRespinAwardedSequenceView : public BaseSlotGameUISequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t respins) override;

protected:
    void OnComponentReady() override;

    // The music of the message: that of the setting `musicSetting`, or if this is empty, the music of the respins.
    std::string IntroLoopSoundId() const;
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override { RespinMachineView->StartRespinGame(); }

    Ref<BaseRespinMachineView> RespinMachineView;

    Ref<Animator> homeViewAnimator, messageAnimator;
    // Shows how many respins have been won. A template may leave it out.
    Ref<Label> spinsText;
    // The triggers that `homeViewAnimator` gets as the steps Message and Finish begin; empty for none.
    std::string messageTrigger, finishTrigger = "Next";
    std::string musicSetting;

    OPTIONAL(spinsText)
    FIELDS(BaseRespinAwardedSequenceView, BaseSlotGameUISequenceView, homeViewAnimator, messageAnimator, spinsText, messageTrigger,
           finishTrigger, musicSetting)
};

// Shows what the respins have won: adds up the values of the held symbols one after another, then shows the total in a message. After a
// jackpot (`IsPlatinumWon`) nothing is added up. The message is left out if a coin shower has just shown the same sum, or if the free game
// ends now, as that has a message of its own.
class BaseRespinCompletedSequenceView : public BaseSlotGameUISequenceView {
public:
    static constexpr const char* OnPrizeCounted = "RespinEvent.OnPrizeCounted";

    enum class Step { Start, Collect, Message, Finish };

    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t total) override;

protected:
    void OnComponentReady() override;

    // The ids of the sounds, empty for none. They are the values of the settings whose names are in `musicSetting` and
    // `collectSoundSetting`.
    std::string OutroLoopSoundId() const { return SoundOf(musicSetting); }
    virtual std::string CollectSoundId() const { return SoundOf(collectSoundSetting); }
    virtual std::string RespinCollectionSoundId() const { return {}; }

    Rows CreateTimetable() override;
    virtual void ExecuteMessageStepLogic();
    virtual void ExecuteFinishStepLogic() { AnimatedToggle(messageAnimator, false); }
    void ExecuteOnSequenceCompleteLogic() override;

    // These functions collect the values of the held symbols, one by one. They stand in the order in which they are called.
    virtual void StartCollectionSequence();
    virtual void PlayNextCollection();
    // Called when a symbol's value has reached the total: counts the total up. If the total's object has an animator, it gets the trigger
    // "Collect".
    virtual void OnCollectionAnimationComplete();
    virtual void OnSymbolCollected();
    virtual void OnAllSymbolsCollected() { NextStep(); }

    // The total before the values of the held symbols are added to it. By default, this is what the respins have won without the last one,
    // as the win of the last respin is the sum of these values.
    virtual std::int64_t WonBeforeCollection() const;
    virtual RespinCells CurrentIndependentReelsList() const { return RespinMachineView->IndependentReelsList(); }
    bool AreAllSymbolsCollected() const { return currentSymbolIndex >= CurrentIndependentReelsList().Count(); }
    virtual std::int64_t GetCurrentSymbolValue(const BaseRespinIndependentReelView& cell) const;
    // The first held cell from currentSymbolIndex on; null if there is none.
    Ref<BaseRespinIndependentReelView> NextHeldCell() const;
    void BeginTotalAt(std::int64_t won);
    // Brings a prize to the total, then calls `arrived`. If the prize is a great jackpot, large words call it by its name, `jackpot`.
    void BringPrize(const SceneObject& from, const std::string& jackpot, std::int64_t coins, const Delegate<void()>& arrived);
    // The name of the jackpot on a cell; empty if it has none.
    std::string JackpotOn(const BaseRespinIndependentReelView& cell) const;
    // `FlyToTotal` lets a symbol's value fly to the total, and `CountToTarget` counts the total up. Both then call `done`, at once if the
    // machine has no animation or label for that.
    void FlyToTotal(const SceneObject& from, const Delegate<void()>& done);
    void CountToTarget(const Delegate<void()>& done);
    void ToggleCollectionFx(bool isOn);
    void CelebratePrize();
    void SettleTotal();
    // Shows the total in the win meter as the message closes. In a free game, the total flies there, unless the prizes have done so.
    void SendTotal();
    void ShowTotalInMeter() const;
    // Lets the player close the message, or goes on at once if there is none.
    void AwaitPlayer();
    std::string SoundOf(const std::string& setting) const;

    Ref<BaseRespinMachineView> RespinMachineView;
    int currentSymbolIndex = 0;
    std::int64_t currentCollectedValue = 0, targetCollectedValue = 0;
    Ref<BaseRespinReelSymbolView> currentRespinSymbol;
    Counter collectedTotal;
    RisingScale scale;
    Ref<SceneObject> grownTotal;
    // The original size of the total's label. While the label is enlarged, its text must still fit into this width.
    Vec2 totalRoom;
    Tween collectionTweener;

    Ref<Animator> homeAnimator, messageAnimator;
    Ref<Label> headingText, winningsText;
    // Whether the message counts up to the total. By default it shows the total at once, as the player has already seen it being added up.
    bool recounts = false;
    // In seconds: how long an effect stays on a held symbol, how long it then flies to the total, and how long the total counts up by the
    // symbol's value.
    float flightDelay = 0.25f, flightSeconds = 0.5f, countSeconds = 0.5f;
    // How many times larger the label of the total is after the last prize than at first.
    float totalGrowth = 1.35f;
    // The names of settings with sounds: the music, the start of a symbol's collection, and the arrival of its value at the total.
    std::string musicSetting, collectSoundSetting, arrivalSoundSetting;

    FIELDS(BaseRespinCompletedSequenceView, BaseSlotGameUISequenceView, homeAnimator, messageAnimator, headingText, winningsText, recounts,
           flightDelay, totalGrowth, musicSetting, collectSoundSetting, arrivalSoundSetting)
};

}
