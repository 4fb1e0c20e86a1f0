#pragma once
#include "game/machines/kit/collect/TransferRecords.h"
#include "game/machines/kit/meter/Meter.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/RisingScale.h"

namespace Com::Velquor::Corvane {

// A machine on which, in the free game, the symbols of one kind fly to a counter, one after the other, before the wins are shown.
class CollectingMachineView : public BaseSlotsMachineView {
public:
    void ShowMode(MachineMode) override { ShowCounter(); }
    void PreOnAllReelsStopped() override;

protected:
    virtual int CollectedCount() const;
    virtual bool ShouldCollect() const;
    // Called when all symbols have flown to the counter. The wins aren't shown until `done` is called.
    virtual void OnCollectionCompleted(Delegate<void()> done) { done(); }
    void ShowCounter() { goldenSymbolCounter->Show(float(CollectedCount())); }
    int ShownCount() const { return int(goldenSymbolCounter->Value()); }

private:
    void Collect(SymbolViews left, Delegate<void()> done);

    RisingScale scale;

    Ref<Meter> goldenSymbolCounter;
    Ref<SceneObject> collectionTarget;
    Ref<Animator> collectionFxAnimator;
    std::string collectedSymbolSetting, collectSoundSetting, arrivalSoundSetting;
    // How long the parts of a collection take. An effect plays on the symbol (`liftSeconds`), flies to the counter, and waits there until
    // it counts (`staySeconds`). `restSeconds` is the pause before the next symbol, and `endSeconds` the one after the last.
    float liftSeconds = 1, flightSeconds = 0.5f, staySeconds = 0, restSeconds = 0, endSeconds = 0.5f;

    FIELDS(CollectingMachineView, BaseSlotsMachineView, goldenSymbolCounter, collectionTarget, collectionFxAnimator, collectedSymbolSetting,
           collectSoundSetting, arrivalSoundSetting, liftSeconds, flightSeconds, staySeconds, restSeconds, endSeconds)
};

}
