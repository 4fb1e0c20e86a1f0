#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::StoneSeeker {

// What a stone does. The animations must have the same names.
ENUM(StoneSeekerJpAnimationEnum, None, Attention, Lock, Locked_Alive, Win, Disappear)
using JpAnimation = StoneSeekerJpAnimationEnum;

// Any symbol. During the respins ordinary symbols are dark. A stone shows one of the two animations that all stones share.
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

    // Sticks the stones of the reply that don't stick yet, and remembers them as the new ones.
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
