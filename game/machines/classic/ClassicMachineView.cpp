/*
 * Adds three sets of lights to the inherited `lights` once the base view is ready. Two of them
 * bring animation names of their own.
 */
#include "game/machines/classic/ClassicMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClassicMachineView)

void ClassicMachineView::OnComponentReady() {
    Base::OnComponentReady();
    lights.Add(topFrameLightSkeleton);
    lights.Add(reelSkeletons, {"IdleReel", "SpinReel", "winReel"});
    lights.Add(frameRGBLightSkeleton, {"FrameLight_IdleSpin", "FrameLight_IdleSpin", "FrameLight_Win"});
}

}
