#pragma once
#include "game/machines/classic/GlintTowerMax/GlintTowerRecords.h"
#include "game/machines/kit/sidebet/BoughtWindows.h"

namespace Com::Velquor::Corvane {

// A classic machine with extra windows to buy. Each window starts on a reel set of its own, and its lights show only its own wins.
class GlintTowerMachineView : public BoughtWindowsMachineView {
protected:
    ReelViews SetupAdditionalMachineReels(int window, Ref<SceneObject> parent) override;
    bool DividersFollow(int window, MachineStates state) const override;

    FIELDS(GlintTowerMachineView, BoughtWindowsMachineView)
};

}
