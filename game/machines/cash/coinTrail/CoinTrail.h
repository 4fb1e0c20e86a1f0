#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/cash/coinTrail/CoinTrailRecords.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/machine/Anticipation.h"

// For machines whose strips have places for coins. What lands there, and whether it pays, is in the reply.
namespace Com::Velquor::Corvane {

// The strips hold the place of a coin, and the reply says which coin it is. A jackpot's coin pays once enough reels have one.
template <class Mode> class CoinTrailLogic : public Mode, public OwnJackpotRule {
public:
    using Mode::Mode;

    std::string NearJackpotSymbol(int reel) const override {
        const auto data = this->template Data<CoinTrailSlotDataSTO>();
        return data && this->OwnSetting("CoinReels") == ToText(reel + 1) ? data->JackpotSymbolBefore(reel) : "";
    }

protected:
    virtual bool IsPlaceholder(const std::string& id) const = 0;

    void Replace(Shown& shown) const override {
        if (!IsPlaceholder(shown.Id())) return;
        const auto data = this->template Data<CoinTrailSlotDataSTO>();
        for (const auto& coin : data->CoinSymbolsInfo) {
            if (!coin) continue;
            const Cell cell = coin->Cell();
            if (shown.IsDrawn() ? shown.IsOnStrip(cell.col, coin->ResultIndex) : shown.IsAt(cell)) return shown.As(data->SymbolIdOf(*coin));
        }
    }
};

// Its coins land with what they are worth.
class CoinTrailReelView : public BaseReelView {
public:
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override;

    FIELDS(CoinTrailReelView, BaseReelView)
};

// Lights the coins that pay, besides the other wins, and calls out a jackpot among them.
class CoinTrailResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override;

protected:
    void ExecuteHighlightAllWinningSymbols() override;
    Ptr<BaseCoinShowerController> CreateCoinShowerController() override;

    FIELDS(CoinTrailResultsRenderer, BaseSlotSymbolsResultRenderer)
};

}
