#pragma once
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/machines/cash/coinTrail/CoinTrailRecords.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/machine/Anticipation.h"

// For machines whose strips have placeholders for coins. The reply says which coins land there, and whether they pay.
namespace Com::Velquor::Corvane {

// Replaces the strips' placeholders by the coins that the reply names. Coins pay if each of the first reels has one. The setting
// "CoinReels" says how many reels that takes. The last of these reels turns longer if a coin there would win a jackpot that has already
// landed.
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

// A reel whose coins show their values.
class CoinTrailReelView : public BaseReelView {
public:
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override;

    FIELDS(CoinTrailReelView, BaseReelView)
};

// Highlights all wins of a spin at once, including the coins that it pays. If one of these coins has won a jackpot, announces that.
class CoinTrailResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override;

protected:
    void ExecuteHighlightAllWinningSymbols() override;
    Ptr<BaseCoinShowerController> CreateCoinShowerController() override;

    FIELDS(CoinTrailResultsRenderer, BaseSlotSymbolsResultRenderer)
};

}
