#pragma once
#include "game/machines/kit/sidebet/SideBet.h"
#include "game/machines/wilds/ValorShrine/ValorShrineSlotDataSTO.h"

namespace Com::Velquor::Corvane::ValorShrine {

inline int ReelsInPlay(const BaseSlotsLogicController& logic) {
    return ValorShrineSlotDataSTO::ReelsInPlay(logic.NumberOfReels(), logic.AdditionalBetIndex());
}

// The logic of both game modes. Wilds also count as scatters. At the lowest bet the last reel is covered, and its scatters don't count.
template <class Mode> class ValorShrineLogic : public Mode {
public:
    using Mode::Mode;

    int NumberOfScattersInAllReels() const override { return this->NumberOfScattersInPreceedingReels(ReelsInPlay(*this), false); }

    std::string ExtraAnalyticsParam() const override {
        const auto data = this->template Data<ValorShrineSlotDataSTO>();
        return Format("HYPERBET_LEVEL={0},HYPERBET_MULTIPLIER={1}", data->AdditionalBetIndex, data->HyperBetMultiplier);
    }

protected:
    void Replace(Shown& shown) const override {
        if (shown.IsForScatters() && this->IsWildSymbol(GameEngine::GetVO<SlotSymbolVO>(shown.Id()), shown.Col(), shown.Row()))
            shown.As("VS_BN");
    }
};

}
