#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Canvas.h"
#include "engine/ui/graphics/Label.h"
#include "game/slots/blocks/Values.h"
#include "game/slots/reels/BaseReelSymbolComponent.h"
#include "game/slots/reels/BaseReelView.h"
#include "game/slots/reels/DrawingOrder.h"
#include "game/slots/respins/RespinLogicControllers.h"

namespace Com::Velquor::Corvane {

class BaseRespinMachineView;

// The view of a symbol on a respin machine. The respin symbol shows a value. The other symbols can be darkened, so that it stands out.
class BaseRespinReelSymbolView : public BaseReelSymbolComponent {
public:
    bool IsValidComponent() override;
    void Populate(const Ptr<SlotSymbolVO>& symbolVo, Ref<BaseReelView> ownerReel) override;
    void OnReturnedToPool() override;

    bool IsRespinSymbol() const { return isRespinSymbol; }
    bool IsDimmable() const { return isDimmable; }
    bool IsDimmed() const { return isSymbolDimmed; }
    virtual void ToggleSymbolDimmer(bool dimmed);

    // Shows the prize of a respin symbol: coins in the short form, such as "1.5M", or a jackpot's name. Does nothing on any other symbol.
    virtual void SetDisplayedRespinSymbolValue(const std::string& text);
    std::string GetDisplayedRespinSymbolValue() const;
    // The name of that jackpot as the player reads it on this symbol. The symbol's `JackpotLooks` may give it another name than usual.
    std::string NameOfPrize(const std::string& jackpot) const { return JackpotLooks::NameOf(respinSymbolTextValue, jackpot); }
    // Called twice for each held symbol when the respins are over and the values are added up one by one. As the symbol's turn comes, it is
    // called with true, and fades out the value. After the turn it is called with false, so that an override can end its own animation.
    virtual void ToggleCollectAnimation(bool isEnabled);
    void ResetProgValueAlpha();
    // Draws attention to a value that has changed, with the trigger "Animate".
    void PlaySymbolTextAnimator();
    void ResetSymbolTextAnimator();

protected:
    bool isRespinSymbol = false, isDimmable = false;
    Ref<Label> respinSymbolTextValue;
    Ref<Animator> RespinSymbolTextAnimator;

private:
    bool isSymbolDimmed = false;
    Tween valueFade;

    OPTIONAL(respinSymbolTextValue, RespinSymbolTextAnimator)
    FIELDS(BaseRespinReelSymbolView, BaseReelSymbolComponent, isRespinSymbol, isDimmable, respinSymbolTextValue, RespinSymbolTextAnimator)
};

// An ordinary reel of a respin machine: it writes the values on its respin symbols as these enter at the top.
class BaseRespinReelView : public BaseReelView {
public:
    void Populate(int number, const Ptr<SlotReelVO>& reelRow, Ref<BaseSlotsMachineView> machine, int index = -1,
                  const ReelStrip& symbolsSet = {}) override;
    void Spin(int result = -1, const ReelStrip& reelSymbolsSet = {}, int extendTimeByMS = 0, std::string_view stopSoundId = {}) override;
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex = -1, bool forSymbolSwap = false) override;

    virtual bool IsIndependentReel() const { return false; }
    // Whether the cell holds the respin symbol now. Always false on an ordinary reel.
    virtual bool IsRespinSymbol() const;

protected:
    // The logic of the current game mode. Null if the mode has no respins.
    Ref<IRespinLogicController> CurrentController() const { return Cast<IRespinLogicController>(ActiveController()); }
    // What the reply to the spin says about the respin symbol at this position of the reel's strip, such as its prize.
    virtual Ptr<BaseRespinSymbolInfo> InfoAt(const BaseRespinSlotDataSTO& data, int symbolIndex) const;

    void OnBounceDownComplete() override;

    int col = -1, row = -1;
    Ref<BaseRespinMachineView> RespinMachineView;

private:
    // Whether the reel removes the values of its respin symbols when it starts to turn, as they have already been paid.
    bool clearsValues = false;
    // The machine's setting that names the sound for landing respin symbols. It plays once, however many land on the reel.
    std::string heldLandingSetting;

    FIELDS(BaseRespinReelView, BaseReelView, clearsValues, heldLandingSetting)
};

// A cell of the respin grid: a reel one symbol high, which stays still while it holds the respin symbol.
class BaseRespinIndependentReelView : public BaseRespinReelView {
public:
    using BaseRespinReelView::Populate;
    virtual void Populate(int cellRow, int cellCol, Ref<BaseSlotsMachineView> machine);
    // Shows that symbol. Does nothing if the strip lacks it.
    virtual void MatchSymbol(const std::string& symbolId);
    void ToggleOnTop(bool isOnTop) { sortingCanvas->SetSortingOrder(isOnTop ? topSortingOrder : restingSortingOrder); }

    int IndependentCol() const { return col; }
    int IndependentRow() const { return row; }
    // The number of the extra grid to which this cell belongs, as `AddGrid` has returned it; -1 in the main grid.
    int ExtraGrid() const { return extraGrid; }
    void SetExtraGrid(int number) { extraGrid = number; }
    Ref<BaseRespinReelSymbolView> DisplayedSymbol() const { return Cast<BaseRespinReelSymbolView>(currentResultSymbols.First()); }
    const std::string& DisplayedSymbolId() const { return currentResultSymbols.First()->SymbolId(); }
    Ptr<BaseRespinSymbolInfo> GetCurrentSymbolInfo() const;

    bool IsIndependentReel() const override { return true; }
    bool IsRespinSymbol() const override;
    int BufferSize() const override { return 6; }
    void Spin(int result = -1, const ReelStrip& reelSymbolsSet = {}, int extendTimeByMS = 0, std::string_view stopSoundId = {}) override;
    void ForceStop(int symbolBuffer, bool cancelSoundOverride) override;
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex = -1, bool forSymbolSwap = false) override;

protected:
    // Each column has a SlotReelVO whose id is this prefix and the column's number, from 1.
    std::string ReelIdPrefix() const { return reelIdPrefix; }
    Ptr<BaseRespinSymbolInfo> InfoAt(const BaseRespinSlotDataSTO&, int) const override { return GetCurrentSymbolInfo(); }
    // The row of this cell in the main grid, if the symbol at this position of the strip lands there. Otherwise -1.
    int ResultRowOf(int symbolIndex) const override { return symbolIndex >= 0 && symbolIndex == faceIndex && extraGrid < 0 ? row : -1; }
    void OnBounceSequenceDone() override;

    int extraGrid = -1;

    Ref<Canvas> sortingCanvas;
    std::string reelIdPrefix;
    int restingSortingOrder = DrawingOrder::Cell, topSortingOrder = DrawingOrder::CellOnTop;

    FIELDS(BaseRespinIndependentReelView, BaseRespinReelView, sortingCanvas, reelIdPrefix, restingSortingOrder, topSortingOrder)
};

}
