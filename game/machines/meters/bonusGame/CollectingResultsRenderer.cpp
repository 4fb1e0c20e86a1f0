#include "game/machines/meters/bonusGame/CollectingResultsRenderer.h"

namespace Com::Velquor::Corvane {

void CollectingResultsRenderer::LightLines(const SlotPayResults& results, bool useCollectionHighlight) {
    const auto reels = CurrentReels();
    for (const auto& result : results)
        for (int i = 0; result->LineVO && i < std::min(reels.Count(), result->MatchCount); ++i)
            if (const int row = result->LineVO->Reels.At(reels[i]->ReelNumber(), -1);
                row >= 0 && row < reels[i]->NumberOfDisplayedSymbols())
                HighlightSymbol(*reels[i], row, useCollectionHighlight);
}

}
