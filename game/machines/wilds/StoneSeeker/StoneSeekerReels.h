#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::StoneSeeker {

// What a stone does; the animations have these names.
ENUM(StoneSeekerJpAnimationEnum, None, Attention, Lock, Locked_Alive, Win, Disappear)
using JpAnimation = StoneSeekerJpAnimationEnum;

// A symbol that lies in the dark during the respins, or the stone, which shows one of two animations that all stones share.
class StoneSeekerReelSymbolView : public BaseReelSymbolComponent {
public:
    bool IsValidComponent() override;

    void SetJpAnimation(JpAnimation animation);
    void ToggleSymbolDimmer(bool dims, bool animates);
    void ToggleAnimation(bool animating) override;
    void OnReturnedToPool() override;

private:
    Tween dimming;
    bool isInTheDark = false;

    bool isJpSymbol = false;
    Ref<SceneObject> primaryRenderTarget, secondaryRenderTarget;

    OPTIONAL(primaryRenderTarget, secondaryRenderTarget)
    FIELDS(StoneSeekerReelSymbolView, BaseReelSymbolComponent, isJpSymbol, primaryRenderTarget, secondaryRenderTarget)
};

// A reel that turns darkened under its stuck stones.
class StoneSeekerReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override;

    // Sticks the stones of the reply's map that are not stuck yet; they are the new ones from now on.
    void UpdateStickySymbols();
    void SetJpAnimation(JpAnimation animation);
    void SetNewJpSymbolsAnimation(JpAnimation animation);
    void ToggleSymbolDimmers(bool dims, bool animates);

private:
    void ClearStuckSymbols();

    SymbolViews newStickySymbolViews;
    bool isDimmed = false;

    FIELDS(StoneSeekerReelView, BaseReelView)
};

}
