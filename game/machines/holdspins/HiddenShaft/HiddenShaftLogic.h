#pragma once
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/RowNamed.h"
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/holdspins/HiddenShaft/HiddenShaftSlotDataSTO.h"

namespace Com::Velquor::Corvane::HiddenShaft {

// This table is part of the configuration's format, but the game doesn't use it, and the content has no rows for it.
struct HiddenShaftRevealWeightVO : BaseValueObject {
    int Index = 0;
    std::string SymbolId;

    FIELDS(HiddenShaftRevealWeightVO, BaseValueObject, Index, SymbolId)
};

// What the reel's dynamite reveals; empty for a reel without any.
inline std::string RevealedOn(int reel, const HiddenShaftSlotDataSTO& data) {
    const std::string id = data.DynamiteVoIds.At(reel);
    const auto row = RowNamed<HiddenShaftDynamiteWeightVO>(id);
    return row ? row->SymbolOn(reel) : "";
}

// The reels land with dynamite, which bursts only afterwards. But wins are already counted with the symbols that it reveals.
template <class Mode> class HiddenShaftLogic : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        const auto data = this->template Data<HiddenShaftSlotDataSTO>();
        if (!shown.IsDrawn() && data->IsWildStack(shown.Col())) return shown.As(WILD_SYMBOL_ID);
        if (!shown.IsDrawn() && shown.Id() == DYNAMITE_SYMBOL_ID) return shown.As(RevealedOn(shown.Col(), *data));
        shown.Symbol(REPLACE_SYMBOL_ID, data->RevealSymbolId);
    }
};

using HiddenShaftBaseGameLogicController = HiddenShaftLogic<BaseGameLogicController>;
using HiddenShaftFreeGameLogicController = HiddenShaftLogic<BaseFreeGameLogicController>;

}
