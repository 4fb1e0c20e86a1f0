#pragma once
#include "game/machines/cash/buckets/BucketLogic.h"
#include "game/machines/kit/CashSymbolView.h"
#include "game/machines/kit/GraphicSwap.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Values.h"

namespace Com::Velquor::Corvane {

// A reel over which money stays while it turns.
class BucketReelView : public GraphicSwapReelView {
public:
    // How pale all is that pays nothing in the free game.
    static constexpr float PaleAlpha = 0.4f;

    void Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index,
                  const ReelStrip& symbolsSet) override;
    void SetReelDisplayedSymbols(int index, const ReelStrip& symbolsSet) override;
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override;

    // In the free game only the held money is bright.
    void DimSymbols();
    // Whether every row is held.
    bool IsFull() { return Covers().Views().Count() == NumberOfDisplayedSymbols(); }
    Ref<CashSymbolView> HeldAt(int row) { return Cast<CashSymbolView>(Covers().At(row)); }
    // Sticks the values that are not held yet. Those that leave with the next spin are held only where they have just landed.
    void HoldValues(bool areLanding);
    // Puts the values that stay no longer onto the strip, which takes them along. Money that a full reel has paid out is empty by now.
    void ReleaseValues();
    // Gives the strip's money symbols the look of ordinary ones: without a value they promise what no spin has drawn.
    void HideLooseMoney();

protected:
    void OnBounceSequenceDone() override;

private:
    std::string MoneySymbolId() const { return OwnerMachineView()->OwnSetting("LightningSymbolId"); }
    std::string AnyOrdinarySymbolId() const;
    void PlayLandingSounds();

    bool isIdleFace = false;

    // Money that only passes by says one of these: weights, by times the bet or a text.
    Values::Fillers fillerValues;

    FIELDS(BucketReelView, GraphicSwapReelView, fillerValues)
};

}
