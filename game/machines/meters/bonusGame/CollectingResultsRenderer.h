#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// Before a spin's wins are shown, lights the symbols that it has collected for the bonus game, waits, and takes them to the meter.
class CollectingResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    void OnComponentDestroyed() override;

    // The matching symbols on the lines of these wins.
    void LightLines(const SlotPayResults& results, bool useCollectionHighlight);
    void CollectAfter(int milliseconds, const TimedTaskListener& collect) { pause.Start(milliseconds, collect); }
    void StopCollecting();

    // The collection under way. It ends with Advance.
    Sequence collection;

private:
    TimedCall pause;

    FIELDS(CollectingResultsRenderer, BaseSlotSymbolsResultRenderer)
};

}
