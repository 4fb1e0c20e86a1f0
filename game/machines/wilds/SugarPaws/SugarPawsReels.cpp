/*
 * Shows wilds that lie on top of a reel's symbols, and makes them blink where they hide a scatter
 * that matters. The results renderer starts this when free or extra spins were won: it goes
 * through the reels, and each compares its covers with the result symbols below them. The blinking
 * ends when a reel is told to stop its symbols' animations.
 */
#include "engine/ui/graphics/CanvasGroup.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::SugarPaws {

// The wild. If it covers a scatter that has won free spins, it blinks, so that the player sees the scatter.
class SugarPawsReelSymbolView : public BaseReelSymbolComponent {
public:
    static constexpr float BlinkSeconds = 1;

    void ToggleBlink(bool blinks) {
        // The tween itself is the state. The renderer can ask for the same blink twice, and the
        // second call must not start another tween on the same canvas.
        if (blinks == blinkTweener.IsActive()) return;
        if (blinks) {
            // One way takes a second, so a wild fades out and is back after two.
            blinkTweener = Tween::Fade(blinkCanvas, 0, BlinkSeconds).Ease(Ease::InOutExpo).Loops(Tween::Endless, LoopType::Yoyo);
        } else {
            // Rewinding comes first, as a tween that is only killed would leave the wild half
            // faded.
            blinkTweener.Rewind();
            blinkTweener.Kill();
        }
    }

private:
    Tween blinkTweener;

    Ref<CanvasGroup> blinkCanvas;

    FIELDS(SugarPawsReelSymbolView, BaseReelSymbolComponent, blinkCanvas)
};

// A reel onto which cats throw wilds. The wilds stay until its next spin.
class SugarPawsReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override {
        Base::Spin(result, reelSymbolsSet, extendTimeByMS, stopSoundId);
        Covers().TurnAway();
    }

    void ToggleAllSymbolsAnimations(bool isAnimated) override {
        // The covers are handled here, because their blinking is a tween of its own that this
        // class starts and has to end.
        if (!isAnimated)
            for (const auto& wild : Covers().Views()) Cast<SugarPawsReelSymbolView>(wild)->ToggleBlink(false);
        Base::ToggleAllSymbolsAnimations(isAnimated);
    }

    void BlinkStickySymbols() {
        for (const auto& wild : Covers().Views()) {
            // The wild's result index leads to the symbol below it. Wilds over anything but a
            // scatter stay solid.
            const auto covered = CurrentResultSymbols()[wild->ResultIndex()];
            if (!covered->IsScatterSymbol()) continue;
            Cast<SugarPawsReelSymbolView>(wild)->ToggleBlink(true);
            // The scatter moves too, so that it is seen in motion while the wild is faded out.
            covered->ToggleAnimation(true);
        }
    }

    FIELDS(SugarPawsReelView, BaseReelView)
};

// Shows the wins. If scatters have won free spins, the wilds that cover them blink.
class SugarPawsResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    void HighlightAllWinningSymbols(bool playSounds) override {
        Base::HighlightAllWinningSymbols(playSounds);
        Uncover();
    }

protected:
    void ExecutePlayFeatureSound() override {
        Uncover();
        Base::ExecutePlayFeatureSound();
    }

    SymbolViews FeatureSymbols() const override { return ResultScatters(parentMachineView->Reels()); }

private:
    void Uncover() {
        // Scatters that won no spins stay hidden under their wilds.
        if (!parentMachineView->IsFreeGameTriggered() && !parentMachineView->IsExtraSpinsAwarded()) return;
        for (const auto& reel : CurrentReels()) Cast<SugarPawsReelView>(reel)->BlinkStickySymbols();
    }

    FIELDS(SugarPawsResultsRenderer, BaseSlotSymbolsResultRenderer)
};

COMPONENT(SugarPawsReelSymbolView)
COMPONENT(SugarPawsReelView)
COMPONENT(SugarPawsResultsRenderer)

}
