#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/wilds/SkyTalon/SkyTalonSettings.h"
#include "game/machines/wilds/SkyTalon/SkyTalonSlotDataSTO.h"

namespace Com::Velquor::Corvane::SkyTalon {

// The strip of wilds. In a respin, the reel that lightning has struck has this strip.
inline List<Ptr<BaseSlotSymbol>> WildStripOf(const BaseSlotsLogicController& logic) {
    const bool isFreeGame = logic.SlotsConfigVO()->Id == GameSettings().SkyTalonFreeGameConfigId();
    return logic.GetPositionReelsSymbols(isFreeGame ? GameSettings().SkyTalonFGWildSetId() : GameSettings().SkyTalonWildSetId()).First();
}

// In a respin, one reel has a strip of wilds. The other reels keep the symbols that are held.
template <class Mode> class SkyTalonLogic : public Mode {
public:
    using Mode::Mode;

    ReelStrips GetPositionReelsSymbols(std::string_view setId) const override {
        ReelStrips strips = Mode::GetPositionReelsSymbols(setId);
        const auto data = this->template Data<SkyTalonSlotDataSTO>();
        if (data && data->IsRespin && setId == GameSettings().SkyTalonRespinSetId() && strips.HasIndex(data->RespinReelIndex))
            strips[data->RespinReelIndex] = WildStripOf(*this);
        return strips;
    }

    void Replace(Shown& shown) const final {
        const auto data = this->template Data<SkyTalonSlotDataSTO>();
        if (!data->IsRespin) return;
        shown.Entries(data->StuckSymbolsInfo);
        RevealWilds(shown, *data);
    }

private:
    virtual void RevealWilds(Shown& shown, const SkyTalonSlotDataSTO& respin) const = 0;
};

// The logic of the base game. In its respin, the reel that lightning has turned wild shows the same wild in every row.
class SkyTalonBaseGameLogicController : public SkyTalonLogic<BaseGameLogicController> {
public:
    using SkyTalonLogic::SkyTalonLogic;

private:
    void RevealWilds(Shown& shown, const SkyTalonSlotDataSTO& respin) const override {
        shown.Reel(respin.RespinReelIndex, respin.BGWildSymbolId);
    }
};

// The logic of the free game. In its respin, the reel that lightning has turned wild can show up to three different wilds.
class SkyTalonFreeGameLogicController : public SkyTalonLogic<BaseFreeGameLogicController> {
public:
    using SkyTalonLogic::SkyTalonLogic;

private:
    void RevealWilds(Shown& shown, const SkyTalonSlotDataSTO& respin) const override {
        shown.Symbol(GameSettings().SkyTalonReveal1SymbolId(), respin.FGWildSymbols.At(0));
        shown.Symbol(GameSettings().SkyTalonReveal2SymbolId(), respin.FGWildSymbols.At(1));
        shown.Symbol(GameSettings().SkyTalonReveal3SymbolId(), respin.FGWildSymbols.At(2));
    }
};

}
