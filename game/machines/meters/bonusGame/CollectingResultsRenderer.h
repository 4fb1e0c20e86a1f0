#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// A base class for results renderers that highlight the symbols which a spin has collected for the bonus game, before they show the wins.
class CollectingResultsRenderer : public BaseSlotSymbolsResultRenderer {
protected:
    // Highlights the symbols that have won on these pay lines. With `useCollectionHighlight`, they get the frame for collected symbols
    // instead of the usual one.
    void LightLines(const SlotPayResults& results, bool useCollectionHighlight);

    FIELDS(CollectingResultsRenderer, BaseSlotSymbolsResultRenderer)
};

}
