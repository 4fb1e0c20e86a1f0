#pragma once
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/machines/picks/CauldronCoins/CauldronCoinsSlotDataSTO.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::CauldronCoins {

inline std::int64_t WildMultiplierOf(const ISlotsLogicController& logic) {
    return GameSettings().CauldronCoinsWildMultipliersList().At(logic.AdditionalBetIndex(), 1);
}

inline std::string TargetWildSymbolId(const ISlotsLogicController& logic) {
    return CauldronCoinsSlotDataSTO::WildSymbolPrefix + ToText(WildMultiplierOf(logic));
}

// How many cashpot symbols have landed, when they are enough for a cashpot; else 0.
inline int CashpotCountOf(const ISlotsLogicController& logic) {
    const int count = logic.NumberOSymbolInAllReels(CauldronCoinsSlotDataSTO::CashpotSymbolId);
    return count >= CauldronCoinsSlotDataSTO::FewestCashpotSymbols ? count : 0;
}

// The strips have one wild, which shows the multiplier of the side bet's level.
template <class Mode> class CauldronCoinsLogic : public Mode {
public:
    using Mode::Mode;

    std::string ExtraAnalyticsParam() const override {
        return Format(GameSettings().CauldronCoinsAnalyticsExtraParam(), WildMultiplierOf(*this), CashpotCountOf(*this));
    }

protected:
    void Replace(Shown& shown) const override {
        if (shown.Id().ends_with('X')) shown.As(TargetWildSymbolId(*this));
    }
};

using CauldronCoinsBaseGameLogicController = CauldronCoinsLogic<SideBetLogic<>>;
using CauldronCoinsFreeGameLogicController = CauldronCoinsLogic<SideBetFreeLogic<>>;

}
