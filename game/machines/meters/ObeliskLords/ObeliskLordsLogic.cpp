#include "game/machines/meters/ObeliskLords/ObeliskLordsLogic.h"

#include "engine/core/text/Text.h"
#include "game/machines/meters/ObeliskLords/ObeliskLordsSettings.h"

namespace Com::Velquor::Corvane::ObeliskLords {

using Logic = ObeliskLordsBaseGameLogicController;

std::string Logic::GetSymbolTransformMap() const {
    const auto data = Record();
    const List<std::string> maps{data->TransformedDesertMap, data->TransformedFieldMap, data->WildMap, data->TransformedMarketMap};
    return data->IsMiniFeatureTriggered ? maps.At(data->TriggeredFeatureIndex) : "";
}

std::string Logic::GetCorrespondingSwappedSymbolId(int lord) {
    const auto& settings = GameSettings();
    switch (lord) {
    case Lord::Desert: return settings.ObeliskLordsPyramidDesertSymbolId();
    case Lord::Field: return settings.ObeliskLordsPyramidFieldSymbolId();
    case Lord::Nile: return settings.ObeliskLordsPyramidNileSymbolId();
    default: return settings.ObeliskLordsPyramidMarketSymbolId();
    }
}

// Loads the first reel set if the reply names none. The base function may choose the second one, which is only for the bonus spins.
void Logic::InitiateReelSymbols() {
    BaseGameLogicController::InitiateReelSymbols();
    if (!CurrentSpinData() || CurrentSpinData()->ReelsSetId.empty()) LoadReelSet(SlotsConfigVO()->ReelSetsVOs().First());
}

// A lord is a figure that changes symbols on the reels when he wakes. The changed symbols count for wins at once. The player sees them only
// when the lord has appeared, as `PlayMiniFeature` then exchanges the pictures.
void Logic::Replace(Shown& shown) const {
    if (shown.IsDrawn()) return;
    const auto data = Record();
    const std::string wild = GameSettings().ObeliskLordsWildSymbolId();
    const int lord = data->TriggeredFeatureIndex;
    if (data->IsMiniFeatureTriggered) {
        shown.Cells(GetSymbolTransformMap(), lord == Lord::Nile ? wild : GetCorrespondingSwappedSymbolId(lord));
        if (lord == Lord::Desert) shown.Cells(data->RevealedDesertMap, GetCorrespondingSwappedSymbolId(lord));
    } else if (data->IsBonusSpin && Text::Contains(shown.Id(), GameSettings().ObeliskLordsGodSymbolIdPrefix())) {
        shown.As(wild);
    }
}

// Multiplies the sum of all wins by `CurrentWinMultiplier`, and rounds only the total. For that, the base function gets all wins as a
// single result.
void Logic::PayMatchesWins(const SlotPayResults& payResults) {
    const double multiplier = Record()->CurrentWinMultiplier;
    if (payResults.IsEmpty() || !(multiplier > 1)) return BaseGameLogicController::PayMatchesWins(payResults);
    std::int64_t sum = 0;
    for (const Ptr<SlotPayResult>& result : payResults) sum = Saturate::Add(sum, result->FinalPay);
    const auto total = Create<SlotPayResult>(*payResults.First());
    total->FinalPay = Saturate::RoundToLong(multiplier * double(sum));
    BaseGameLogicController::PayMatchesWins({total});
}

}
