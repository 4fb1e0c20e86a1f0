#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// A symbol whose picture gives way to an effect while it lands. The effect is a `landingEffect`, and the reel says when it plays.
class LandingSymbolView : public BaseReelSymbolComponent {
public:
    void Land(const std::string& soundId);
    void OnReturnedToPool() override;

private:
    void ToggleLanding(bool isOn);

    Ref<Skeleton4AnimationControllerComponent> landingVFX;

    FIELDS(LandingSymbolView, BaseReelSymbolComponent, landingVFX)
};

}
