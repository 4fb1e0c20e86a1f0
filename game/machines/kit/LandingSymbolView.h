#pragma once
#include "framework/ui/animation/SkeletonAnimationControllerComponent.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

// A symbol that shows an effect (template `landingEffect`) in place of its picture while it lands. The reel must call `Land`.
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
