#pragma once
#include "game/slots/blocks/Lights.h"

namespace Com::Velquor::Corvane {

// The view of a three-reel machine with lights around its reels. Each machine's template fills only the lights that it has.
class ClassicMachineView : public LitMachineView {
protected:
    void OnComponentReady() override;

    List<Ref<BaseSkeletonAnimationControllerComponent>> reelSkeletons;
    Ref<BaseSkeletonAnimationControllerComponent> topFrameLightSkeleton, frameRGBLightSkeleton;

    OPTIONAL(reelSkeletons, topFrameLightSkeleton, frameRGBLightSkeleton)
    FIELDS(ClassicMachineView, LitMachineView, reelSkeletons, topFrameLightSkeleton, frameRGBLightSkeleton)
};

}
