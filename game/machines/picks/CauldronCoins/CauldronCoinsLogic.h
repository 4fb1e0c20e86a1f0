#pragma once
#include "game/machines/kit/sidebet/LevelWilds.h"
#include "game/machines/picks/CauldronCoins/CauldronCoinsSettings.h"
#include "game/machines/picks/CauldronCoins/CauldronCoinsSlotDataSTO.h"

namespace Com::Velquor::Corvane::CauldronCoins {

// How many cashpot symbols have landed. 0 if they are too few to win a cashpot.
inline int CashpotCountOf(const BaseSlotsLogicController& logic) {
    const int count = logic.NumberOSymbolInAllReels(CauldronCoinsSlotDataSTO::CashpotSymbolId);
    return count >= CauldronCoinsSlotDataSTO::FewestCashpotSymbols ? count : 0;
}

inline constexpr char CauldronWild[] = "CAC_WR{0}";

// The logic of both game modes, in which the side bet decides by how much wilds multiply.
template <class Mode> class CauldronCoinsLogic : public WithLevelWilds<Mode, CauldronWild> {
public:
    using WithLevelWilds<Mode, CauldronWild>::WithLevelWilds;

    std::string ExtraAnalyticsParam() const override {
        return Format(GameSettings().CauldronCoinsAnalyticsExtraParam(), WildMultiplierOf(*this), CashpotCountOf(*this));
    }
};

using CauldronCoinsBaseGameLogicController = CauldronCoinsLogic<SideBetLogic<>>;
using CauldronCoinsFreeGameLogicController = CauldronCoinsLogic<SideBetFreeLogic<>>;

}
