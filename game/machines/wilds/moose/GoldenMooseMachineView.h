#pragma once
#include "game/machines/kit/meter/Meter.h"
#include "game/machines/wilds/moose/MooseRecords.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// In its free game the golden moose fly to a counter, one after the other, before the wins are shown.
class GoldenMooseMachineView : public BaseSlotsMachineView {
public:
    void Populate(Ref<BaseSlotsHomeView> homeView, Ref<IBaseGameLogicController> baseGame, Ref<IFreeGameLogicController> freeGame,
                  Ref<IBonusGameLogicController> bonusGame) override;
    void PreOnAllReelsStopped() override;
    void OnFreeGamesSequenceComplete() override;
    void SwitchToStandardGame() override;

protected:
    // Half a second after the last flight. The wins wait for `done`.
    virtual void OnGoldenSymbolCollectionCompleted(Delegate<void()> done) { done(); }

    Ref<Animator> baseMachineAnimator;

private:
    bool ShouldTriggerGoldenSymbolCollection() const;
    void CollectGoldenSymbol(SymbolViews left, Delegate<void()> done);
    void ShowCounter();

    Ref<Meter> goldenSymbolCounter;
    Ref<SceneObject> counterContainer, collectionTarget;
    Ref<Animator> collectionFxAnimator;
    // How long the effect plays on its moose before it flies.
    float liftSeconds = 1;

    FIELDS(GoldenMooseMachineView, BaseSlotsMachineView, baseMachineAnimator, goldenSymbolCounter, counterContainer, collectionTarget,
           collectionFxAnimator, liftSeconds)
};

}
