#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/respins/NeonStripMax/NeonStripMaxSettings.h"
#include "game/machines/respins/NeonStripMax/NeonStripMaxViews.h"

namespace Com::Velquor::Corvane::NeonStripMax {

// Shutters cover the locked rows. Symbols behind them count as shutters, which can't win. The respins don't need that, as their chips land
// only in open rows.
template <class Mode> class WithLockedRows : public Mode {
public:
    using Mode::Mode;

protected:
    void Replace(Shown& shown) const override {
        const auto data = this->template Data<NeonStripMaxSlotDataSTO>();
        if (!data->IsRespin && shown.Row() >= 0 && data->LockedRows.Contains(shown.Row())) shown.As("NSM_Shutter");
    }
};

class NeonStripMaxBaseGameLogicController : public WithLockedRows<BaseRespinBaseGameLogicController> {
public:
    using WithLockedRows::WithLockedRows;
    int FixedNumberOfRows() const override { return 8; }
};

using NeonStripMaxFreeGameLogicController = WithLockedRows<BaseFreeGameLogicController>;

MACHINE(NeonStripMax, NeonStripMaxBaseGameLogicController, NeonStripMaxFreeGameLogicController)

// Plays an extra sound if the symbol of the host or the hostess is part of a win.
class NeonStripMaxResultsRenderer : public BaseRespinResultRenderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override {
        Base::HighlightAllWinningSymbols(playSounds);
        if (RespinMachine()->IsRespin()) return;
        const auto& settings = GameSettings();
        for (const auto& [symbol, sound] : {std::pair{settings.NeonStripMaxVIPHostSymbolId(), settings.NeonStripMaxCheersSoundId()},
                                            {settings.NeonStripMaxVIPHostessSymbolId(), settings.NeonStripMaxRollingDiceSoundId()}})
            if (CurrentPayResult().Any([&, id = symbol](const auto& win) {
                    return win->WinningSymbols.Any([&](const auto& winner) { return winner && winner->Id() == id; });
                }))
                AudioUtils::PlayAudioClip(sound);
    }

    FIELDS(NeonStripMaxResultsRenderer, BaseRespinResultRenderer)
};

// Collects the chips, the respin symbols. Once a chip is counted, it no longer shows its value.
class NeonStripMaxRespinCompleteSequence : public BaseRespinCompletedSequenceView {
protected:
    std::int64_t GetCurrentSymbolValue(const BaseRespinIndependentReelView& cell) const override {
        if (const auto chip = Cast<NeonStripMaxReelSymbolView>(cell.DisplayedSymbol())) chip->TogglePostCollectionSymbolImage(true);
        return Base::GetCurrentSymbolValue(cell);
    }

    FIELDS(NeonStripMaxRespinCompleteSequence, BaseRespinCompletedSequenceView)
};

COMPONENT(NeonStripMaxResultsRenderer)
COMPONENT(NeonStripMaxRespinCompleteSequence)

}
