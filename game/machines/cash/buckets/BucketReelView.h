#pragma once
#include "game/machines/cash/buckets/BucketLogic.h"
#include "game/machines/kit/CashSymbolView.h"
#include "game/machines/kit/GraphicSwap.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Values.h"

namespace Com::Velquor::Corvane {

// A reel that can hold money symbols in its cells, while its other symbols spin behind them.
class BucketReelView : public GraphicSwapReelView {
public:
    // How opaque the symbols are in the free game, except for money.
    static constexpr float PaleAlpha = 0.4f;

    void SetReelDisplayedSymbols(int index, const ReelStrip& symbolsSet) override;
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override;

    // Dims the reel's symbols for the free game, in which only the money symbols pay.
    void DimSymbols();
    // Whether the reel holds money in every row.
    bool IsFull() { return Covers().Views().Count() == NumberOfDisplayedSymbols(); }
    Ref<CashSymbolView> HeldAt(int row) { return Cast<CashSymbolView>(Covers().At(row)); }
    // Lays the money symbols that the reel holds over its other symbols. With `areLanding`, they have just landed, and each plays its
    // sound. Otherwise leaves out those that roll away with the next spin.
    void HoldValues(bool areLanding);
    // Puts money that won't stay for the next spin among the reel's other symbols, so that it rolls away with them.
    void ReleaseValues();
    // Shows ordinary symbols in place of money that no spin has landed at the chosen bet, as it doesn't count there. Money that stays on
    // the reel for more spins (`HoldValues`) isn't changed.
    void HideLooseMoney();

protected:
    void OnBounceSequenceDone() override;

private:
    std::string MoneySymbolId() const { return OwnerMachineView()->OwnSetting("LightningSymbolId"); }
    std::string AnyOrdinarySymbolId() const;
    void PlayLandingSounds();

    // A money symbol that rolls past without landing shows a random one of these values, drawn by their weights.
    Values::Fillers fillerValues;

    FIELDS(BucketReelView, GraphicSwapReelView, fillerValues)
};

}
