#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// A base class for results renderers that highlight the symbols which a spin has collected for the bonus game, before they show the wins.
class CollectingResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    // Highlights the matching symbols on the lines of these wins.
    void LightLines(const SlotPayResults& results, bool useCollectionHighlight);

    FIELDS(CollectingResultsRenderer, BaseSlotSymbolsResultRenderer)
};

}
