#pragma once
#include "game/slots/blocks/Counter.h"
#include "game/slots/respins/BaseRespinMachineView.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

// Announces the respins.
class BaseRespinAwardedSequenceView : public BaseSlotGameUISequenceView {
public:
    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t respins) override;

protected:
    void OnComponentReady() override;

    virtual bool HasSpinsText() const { return true; }
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override { RespinMachineView->OnRespinAwardedSequenceComplete(); }

    Ref<BaseRespinMachineView> RespinMachineView;

    Ref<Animator> homeViewAnimator, messageAnimator;
    Ref<Label> spinsText;
    // What the home view's animator is told as each step begins; empty for nothing.
    std::string messageTrigger, finishTrigger = "Next";

    OPTIONAL(spinsText)
    FIELDS(BaseRespinAwardedSequenceView, BaseSlotGameUISequenceView, homeViewAnimator, messageAnimator, spinsText, messageTrigger,
           finishTrigger)
};

// Collects the held symbols one after another, then tells the total. The running total is the client's sum, the message's is the server's.
class BaseRespinCompletedSequenceView : public BaseSlotGameUISequenceView {
public:
    enum class Step { Start, Collect, Message, Finish };

    using BaseSlotGameUISequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t total) override;

protected:
    void OnComponentReady() override;

    // Empty for none.
    virtual std::string OutroLoopSoundId() const { return {}; }
    virtual std::string CollectSoundId() const { return {}; }
    virtual std::string RespinCollectionSoundId() const { return {}; }

    Rows CreateTimetable() override;
    virtual void ExecuteMessageStepLogic();
    virtual void ExecuteFinishStepLogic() { AnimatedToggle(messageAnimator, false); }
    void ExecuteOnSequenceCompleteLogic() override;

    // The collection, in this order.
    virtual void StartCollectionSequence();
    virtual void PlayNextCollection();
    virtual void OnCollectionAnimationComplete() { CountToTarget({this, &BaseRespinCompletedSequenceView::OnSymbolCollected}); }
    virtual void OnSymbolCollected();
    virtual void OnAllSymbolsCollected() { NextStep(); }

    virtual RespinCells CurrentIndependentReelsList() const { return RespinMachineView->IndependentReelsList(); }
    virtual bool AreAllSymbolsCollected() const { return currentSymbolIndex >= CurrentIndependentReelsList().Count(); }
    virtual std::int64_t GetCurrentSymbolValue(const BaseRespinIndependentReelView& cell) const;
    // The first held cell from currentSymbolIndex on, or none.
    Ref<BaseRespinIndependentReelView> NextHeldCell() const;
    // These two call `done` at once on a machine without the effect, its target, or the label.
    void FlyToTotal(const SceneObject& from, const Delegate<void()>& done);
    void CountToTarget(const Delegate<void()>& done);
    void ToggleCollectionFx(bool isOn);

    Ref<BaseRespinMachineView> RespinMachineView;
    int currentSymbolIndex = 0;
    std::int64_t currentCollectedValue = 0, targetCollectedValue = 0;
    Ref<BaseRespinReelSymbolView> currentRespinSymbol;
    Counter collectedTotal;
    Tween collectionTweener;

    Ref<Animator> homeAnimator, messageAnimator;
    Ref<Label> winningsText;

    FIELDS(BaseRespinCompletedSequenceView, BaseSlotGameUISequenceView, homeAnimator, messageAnimator, winningsText)
};

}
