#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// Lets a subclass highlight the symbols that a spin has collected for the bonus game, before the spin's wins are shown.
class CollectingResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    // Highlights the matching symbols on the lines of these wins.
    void LightLines(const SlotPayResults& results, bool useCollectionHighlight);

    FIELDS(CollectingResultsRenderer, BaseSlotSymbolsResultRenderer)
};

}
