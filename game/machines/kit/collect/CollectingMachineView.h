#pragma once
#include "game/machines/kit/collect/TransferRecords.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane {

// A machine on which, in the free game, the symbols of one kind fly to a counter, one after the other, before the wins are shown. If it has
// a `featureInfoSequence`, this message explains the collection before the first free spin.
class CollectingMachineView : public BaseSlotsMachineView {
public:
    void ShowMode(MachineMode) override { ShowCounter(); }
    void OnFreeGamesSequenceComplete() override;
    void PreOnAllReelsStopped() override;
    void OnFreeGameEnded() override;

protected:
    // How many symbols the free game has collected, including those of this spin.
    virtual int CollectedCount() const;
    virtual bool ShouldCollect() const { return IsInFreeGame() && ShownCount() < CollectedCount(); }
    // Called when all symbols have flown to the counter. The wins aren't shown until `done` is called.
    virtual void OnCollectionCompleted(Delegate<void()> done);
    void ShowCounter() { goldenSymbolCounter->Show(float(CollectedCount())); }
    int ShownCount() const { return int(goldenSymbolCounter->Value()); }

private:
    void Collect(SymbolViews left, Delegate<void()> done);

    RisingScale scale;

    Ref<Meter> goldenSymbolCounter;
    Ref<SceneObject> collectionTarget;
    // Holds the counter. Hidden as soon as the free game has ended, and not only with the change to the base game.
    Ref<SceneObject> collectionContainer;
    Ref<Animator> collectionFxAnimator;
    Ref<BaseSlotGameUISequenceView> featureInfoSequence;
    std::string collectedSymbolSetting, collectSoundSetting, arrivalSoundSetting;
    // How long the parts of a collection take. An effect plays on the symbol (`liftSeconds`), flies to the counter, and waits there until
    // it counts (`staySeconds`). `restSeconds` is the pause before the next symbol, and `endSeconds` the one after the last.
    float liftSeconds = 1, flightSeconds = 0.5f, staySeconds = 0, restSeconds = 0, endSeconds = 0.5f;

    OPTIONAL(collectionContainer, featureInfoSequence)
    FIELDS(CollectingMachineView, BaseSlotsMachineView, goldenSymbolCounter, collectionTarget, collectionContainer, collectionFxAnimator,
           featureInfoSequence, collectedSymbolSetting, collectSoundSetting, arrivalSoundSetting, liftSeconds, flightSeconds, staySeconds,
           restSeconds, endSeconds)
};

}
