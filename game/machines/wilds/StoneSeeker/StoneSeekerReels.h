#pragma once
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::StoneSeeker {

// The states of a stone, the symbol that stays on the reels during respins. Each is also the name of an animation.
ENUM(StoneSeekerJpAnimationEnum, None, Attention, Lock, Locked_Alive, Win, Disappear)
using JpAnimation = StoneSeekerJpAnimationEnum;

// A symbol on the reels. While stones are held on the reels, all other symbols are dark. All stones show the same animation, which is
// played off screen.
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

// A reel that turns behind the stones that are held on it. Its own symbols are dark then.
class StoneSeekerReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;
    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override;

    // Holds the stones that the reply lists for this reel. After this, `SetNewJpSymbolsAnimation` animates only those that weren't held
    // before.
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
