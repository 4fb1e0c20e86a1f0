#pragma once
#include "game/machines/kit/Lights.h"

namespace Com::Velquor::Corvane {

// The cabinet of a three-reel machine. Each title wires the lights that it has.
class ClassicMachineView : public LitMachineView {
public:
    // Classic machines count their wins up without a loop.
    std::string IncrementLoopId() const override { return {}; }

protected:
    void OnComponentReady() override;

    List<Ref<Animator>> animators;
    List<Ref<BaseSkeletonAnimationControllerComponent>> reelSkeletons;
    Ref<BaseSkeletonAnimationControllerComponent> topFrameLightSkeleton, frameRGBLightSkeleton;

    OPTIONAL(reelSkeletons, topFrameLightSkeleton, frameRGBLightSkeleton)
    FIELDS(ClassicMachineView, LitMachineView, animators, reelSkeletons, topFrameLightSkeleton, frameRGBLightSkeleton)
};

}
