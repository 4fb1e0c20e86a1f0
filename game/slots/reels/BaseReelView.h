#pragma once
#include "game/casino/logic/ISlotsLogicController.h"
#include "game/slots/reels/Layer.h"
#include "game/slots/reels/MotionBlur.h"

namespace Com::Velquor::Corvane {

class BaseReelAnticipationView;
class BaseSlotsMachineView;

// The symbols of a reel from top to bottom. As an argument, an empty strip means that the reel keeps the one it has.
using ReelStrip = List<Ptr<BaseSlotSymbol>>;

// One column of a slot machine. Its symbols move down by a fixed step each frame, until it lands on the strip position that the server has
// chosen. Then it bounces and calls the machine's OnReelStopped. The strip positions of its rows rise from top to bottom.
class BaseReelView : public BaseViewComponent {
public:
    static constexpr int BUFFER_SIZE = 2;
    static constexpr int SpinStopFrameBuffer = 5, ForceStopBufferMultiplier = 3, SanityFrameBuffer = 10;
    static constexpr const char* AnticipationAssetId = "DefaultReelAnticipation";

    // Sets the reel up and fills it with symbols. `index` is the strip position of the top row; if it is negative, a random one is taken.

    virtual void Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index = -1,
                          const ReelStrip& symbolsSet = {});
    // Replaces all symbols on the reel, also while it spins. `index` is the strip position of the top row; if it is negative, a random one
    // is taken. Without a `symbolsSet`, the machine's logic says which strip is shown.
    virtual void SetReelDisplayedSymbols(int index = -1, const ReelStrip& symbolsSet = {});
    virtual void CalculateBounds();

    Ref<SceneObject> Transform() const { return &OwnerSceneObject(); }
    const Ref<BaseSlotsMachineView>& OwnerMachineView() const { return ownerMachineView; }
    Ref<BaseSlotsLogicController> ActiveController() const;
    int ReelNumber() const { return reelNumber; }
    void SetReelNumber(int value) { reelNumber = value; }
    const Ptr<SlotReelVO>& ReelVO() const { return reelVO; }
    void SetReelVO(Ptr<SlotReelVO> value) { reelVO = std::move(value); }

    // Spinning and stopping

    // Starts to turn the reel. With result -1 it turns until SetSpinResult is called. The last two arguments are ignored here; subclasses
    // may use them.
    virtual void Spin(int result = -1, const ReelStrip& reelSymbolsSet = {}, int extendTimeByMS = 0, std::string_view stopSoundId = {});
    virtual void SetSpinResult(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS = 0, std::string_view stopSoundId = {});
    // Stops the turning reel soon, at most 10 + 3 * `symbolBuffer` frames from now. If each reel gets a greater `symbolBuffer` than the one
    // before, they stop one after the other. Does nothing on a reel at rest.
    virtual void ForceStop(int symbolBuffer, bool cancelSoundOverride);
    // Goes on turning in place of `other`, a reel of another height: as fast, and with the same symbols.
    void TakeOver(const BaseReelView& other);
    // Stops the reel at once, without telling the machine.
    void CancelSpin();
    int RemainingSpinFrames() const { return totalSpinFrames - framesSinceSpinStart; }
    // True from Spin to the end of the bounce.
    bool IsSpinning() const { return isSpinning; }
    // Whether the reel has landed and bounced in this spin.
    bool IsStopped() const { return isStopped; }
    bool IsPaused() const { return isSpinning && isPaused; }
    // Pauses the turning reel, or lets it go on. The bounce at the end can't be paused.
    void SetIsPaused(bool value);

    // Anticipation: the suspense while a reel can still complete a feature or a jackpot. That reel shows an effect, and the others are
    // darkened.

    bool IsDramaticAnticipation() const { return isDramaticAnticipation; }
    void SetIsDramaticAnticipation(bool value) { isDramaticAnticipation = value; }
    virtual bool ShouldPlayAnticipationDrama() const;
    virtual void OnPreviousReelStopped();
    void ToggleReelDimmer(bool isOn);
    virtual void TransferAllScatters(bool toAnticipation);

    // The symbols. A row can have a cover: a symbol that lies over it, also while the reel turns. A function that gets a row then uses the
    // cover instead of the symbol below it.

    // The views of all symbols on the reel, from the top. They include those that are hidden above and below the window.
    const SymbolViews& CurrentDisplayedSymbolsList() const { return currentDisplayedSymbolsList; }
    // The views of the symbols on which the reel has last landed, by row, even where a cover hides them.
    const SymbolViews& CurrentResultSymbols() const { return currentResultSymbols; }
    Layer& Covers() { return covers; }
    Ref<BaseReelSymbolComponent> GetSymbolView(int index) const;
    SymbolViews GetDisplayedSymbols(const Ptr<SlotSymbolVO>& symbolVO) const;
    // The first row that shows the symbol, or with `includeBufferInIndex` its index in CurrentDisplayedSymbolsList; -1 if no row shows it.
    int GetFirstResultSymbolIndex(std::string_view symbolId, bool includeBufferInIndex = true) const;
    // Replaces a symbol and returns the new view. `symbolIndex` is an index in CurrentDisplayedSymbolsList, that is the row + 1; outside
    // that list, the result is null.
    Ref<BaseReelSymbolComponent> SwapSymbol(int symbolIndex, std::string_view newSymbolId, bool includeResultSymbols = false);
    void ToggleSymbolMask(Ref<BaseReelSymbolComponent> symbolView, bool isMasked);

    virtual void ToggleAllSymbolsAnimations(bool isAnimated);
    virtual void HighlightSymbol(int index, std::string_view color = {}, float opacity = 1);
    bool IsSymbolHighlighted(int index) const { return GetSymbolView(index)->IsHighlighted(); }
    // Darkens the rows that are not highlighted, until the highlights are cleared.
    void DimOtherSymbols();
    void ClearAllSymbolsHighlights();
    // Darkens the reel's background (the drum) as long as symbols on it are dimmed.
    void ShadeDrum();
    void ClearAllCollectedSymbolsHighlights();

    // The pools of views that are reused: one for each symbol, shared by all reels.

    // Takes a view from the pool: that of the symbol or, if the machine's logic replaces the symbol, that of the new one. Set
    // `forSymbolSwap` for a symbol that the machine's own code puts on the reel: it isn't replaced by a symbol that is meant for its cell.
    // Returns null only for an unknown id.
    virtual Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex = -1, bool forSymbolSwap = false);
    void ReturnViewToThePool(Ref<BaseReelSymbolComponent> view);
    void IncrementPoolInstances(const Ptr<SlotSymbolVO>& symbolVo, int delta);

    // Sizes and positions

    int NumberOfDisplayedSymbols() const { return numberOfDisplayedSymbols; }
    virtual int BufferSize() const { return BUFFER_SIZE; }
    Vec2 SymbolSize() const { return {symbolWidth, symbolHeight}; }
    // The y of a symbol's `AnchoredPosition` if the symbol is in this row. Row 0 is the highest that the player sees, and negative rows lie
    // above it.
    float RowY(int row) const { return upperBound - symbolHeight * float(row); }
    // Returns where on the screen the symbol in this row is now, in world units.
    Rect GetImageWorldRect(int index) const;

    bool IsValidComponent() override;

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

    // The parts of a reel's spin, from the start to the bounce at the end.
    void AccelerateSpeed(float value) { spinSpeed.y = value; }
    void Accelerate(float seconds);
    int SanitizeNextSymbolIndexOnResult(int result) const;
    void UpdateSpin();
    // Moves all symbols down by one step. Returns the symbol that must stop in the top row, or null until it has entered the reel.
    virtual Ref<BaseReelSymbolComponent> OneSpinFrame();
    // Puts `leaving` back into its pool, and returns the view that enters at the top.
    virtual Ref<BaseReelSymbolComponent> ExchangeView(Ref<BaseReelSymbolComponent> leaving, std::string_view symbolId, int symbolIndex);
    void OnNextSymbolIsSet(Ref<BaseReelSymbolComponent> /*view*/, int /*symbolIndex*/) {}
    bool IsMatchingSpinSymbol(const BaseReelSymbolComponent& view) const;
    virtual bool IsCurrentResultSymbol(const BaseReelSymbolComponent& view) const;
    void SetSymbolsResultIndex();
    virtual void StartBounceSequence();
    virtual void OnBounceDownComplete();
    virtual void OnBounceSequenceDone();

    void ResortSymbolDepths();
    // The row of the main window in which that strip position lands. -1 if it lands in none, while the result is unknown, and on reels of
    // other windows.
    virtual int ResultRowOf(int symbolIndex) const;
    bool IsMasked(const BaseReelSymbolComponent& view) const;
    bool IsOnAnticipation(const BaseReelSymbolComponent& view) const;
    Ref<SceneObject> GetSymbolTransformTarget(bool isMasked, bool isAnticipation) const;
    // Puts a view into a container at that height, with the size of a cell.
    void Place(BaseReelSymbolComponent& view, const Ref<SceneObject>& container, float y) const;
    // Sets whether the reel counts as stopped. Only for reels that don't turn in some spins. They must also call the machine's
    // `OnReelStopped`.
    void SetIsStopped(bool value) { isStopped = value; }

    ReelStrip currentSymbolsSet;
    SymbolViews currentDisplayedSymbolsList, currentResultSymbols;
    bool isSpinning = false, isAutonomous = false;
    Vec2 spinSpeed;
    int framesSinceSpinStart = 0, totalSpinFrames = 0;
    int spinResult = -1;
    Ref<BaseReelSymbolComponent> resultSymbolComp;
    Tween reelSequence;
    Ref<BaseReelAnticipationView> anticipationView;
    float upperBound = 0, lowerBound = 0, symbolWidth = 0, symbolHeight = 0;
    int nextSymbolIndex = 0;
    int faceIndex = -1; // the strip position in the top row, now or when the reel lands; -1 while that is unknown
    std::string overrideStopSoundId;

    Ref<SceneObject> maskedSymbolsContainer, hiddenSymbolsContainer, unmaskedSymbolsContainer, coversContainer;
    int numberOfDisplayedSymbols = 0;

private:
    friend class Layer;

    int RowsAbove() const { return BufferSize() / 2; }
    // Whether the player sees parts of the symbols above and below the rows. That is so if the reel is higher than its rows.
    bool ShowsNeighbours() const { return upperBound <= OwnerSceneObject().Height() / 2 - 1; }
    void HideNeighbours();
    int OnStrip(int index) const;
    Ref<BaseReelSymbolComponent> TakeStripView(int index, float y, Ref<BaseReelSymbolComponent> leaving = {});
    // Puts the view on the strip in place of the symbol that is there.
    void PutOnStrip(int symbolIndex, const Ref<BaseReelSymbolComponent>& view, bool isResult);
    void FeedTop();
    void AimFeed();
    void LeaveFrames(int frames);
    void Land();
    void PlaceInRows(int firstRow, float offset = 0);
    void ShowSpeed(float rowsPerFrame) {
        if (blur) blur->ShowSpeed(rowsPerFrame);
    }
    void CollectResultSymbols();
    void StopMotion();
    void OnFrame();
    void Bounce(float offset);
    void EndBounce();
    bool IsInMainWindow() const;
    void CreateAnticipationView();

    Ref<BaseSlotsMachineView> ownerMachineView;
    Ptr<SlotReelVO> reelVO;
    Layer covers{*this};
    Tween acceleration;
    int reelNumber = 0;
    int bounceFirstRow = 0;
    int fedSinceAimed = 0; // symbols that have come in at the top since the result is known; the reel stops only when they fill its rows
    bool isMoving = false, isPaused = false, isStopped = false, isDramaticAnticipation = false, wasResultLate = false;
    // The machine's setting, named here without the machine's title, that says which extra sound is played when the reel stops. It plays
    // together with the usual sound.
    std::string landingSoundSetting;
    Ref<MotionBlur> blur;
    Ref<Image> drum;

    OPTIONAL(blur, drum)
    FIELDS(BaseReelView, BaseViewComponent, maskedSymbolsContainer, hiddenSymbolsContainer, unmaskedSymbolsContainer, coversContainer,
           numberOfDisplayedSymbols, landingSoundSetting, blur, drum)
};

}
