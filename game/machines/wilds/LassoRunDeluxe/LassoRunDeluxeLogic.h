#pragma once
#include "framework/core/config/PlainRow.h"
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/wilds/LassoRunDeluxe/LassoRunDeluxeSettings.h"
#include "game/machines/wilds/LassoRunDeluxe/LassoRunDeluxeSlotDataSTO.h"

namespace Com::Velquor::Corvane::LassoRunDeluxe {

// The logic of both game modes. Wherever the placeholder (the "reveal symbol") lands, the symbol that the reply names takes its place, on
// the reels and in the wins.
template <class Mode> class LassoRunDeluxeLogic : public Mode {
public:
    using Mode::Mode;

    void Replace(Shown& shown) const override {
        const std::string& revealed = this->template Data<LassoRunDeluxeSlotDataSTO>()->RevealSymbolId;
        shown.Symbol(GameSettings().LassoRunDeluxeRevealSymbolId(), revealed.empty() ? "LRD_M1" : revealed);
    }
};

using LassoRunDeluxeBaseGameLogicController = LassoRunDeluxeLogic<BaseGameLogicController>;
using LassoRunDeluxeFreeGameLogicController = LassoRunDeluxeLogic<BaseFreeGameLogicController>;

// The following rows are in tables that only the backend uses.

struct LassoRunHeldWildsWeightsVO : BaseValueObject {
    int Index = 0;

    FIELDS(LassoRunHeldWildsWeightsVO, BaseValueObject, Index)
};

struct LassoRunDeluxeRevealWeightsVO : BaseValueObject {
    int Index = 0;
    std::string Symbol;

    FIELDS(LassoRunDeluxeRevealWeightsVO, BaseValueObject, Index, Symbol)
};

struct LassoRunHeldWildTrasnformWeightsVO : BaseValueObject {
    int WildsAppearing = 0;

    FIELDS(LassoRunHeldWildTrasnformWeightsVO, BaseValueObject, WildsAppearing)
};

PLAIN_ROW(LassoRunDeluxeHBHeldWildsWeightsVO, LassoRunHeldWildsWeightsVO)

}
