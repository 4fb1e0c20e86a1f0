#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::KittyCrown {

// A cat, a moon or a fish, which lands with an effect and a sound of its own. A cat that sticks gets a frame.
class KittyCrownReelSymbolView : public BaseReelSymbolComponent {
public:
    bool IsValidComponent() override { return (!isWildSymbol || stickyFrame) && Base::IsValidComponent(); }

    void Land(bool forWildSticky);
    void OnReturnedToPool() override;

private:
    void ToggleLanding(bool isOn);

    bool isWildSymbol = false;
    Ref<SceneObject> stickyFrame;
    Ref<Skeleton4AnimationControllerComponent> landingVFX;

    OPTIONAL(stickyFrame)
    FIELDS(KittyCrownReelSymbolView, BaseReelSymbolComponent, isWildSymbol, stickyFrame, landingVFX)
};

// A reel that turns under its stuck wilds for as long as the replies keep them.
class KittyCrownReelView : public BaseReelView {
public:
    void Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index,
                  const ReelStrip& symbolsSet) override;
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;

protected:
    void OnBounceSequenceDone() override;

    FIELDS(KittyCrownReelView, BaseReelView)
};

}
