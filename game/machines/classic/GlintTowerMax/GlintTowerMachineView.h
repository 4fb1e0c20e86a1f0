#pragma once
#include "game/machines/classic/GlintTowerMax/GlintTowerRecords.h"
#include "game/machines/kit/sidebet/BoughtWindows.h"

namespace Com::Velquor::Corvane {

// Classic windows for sale, each of which starts on a reel set of its own and lights up for its own wins.
class GlintTowerMachineView : public BoughtWindowsMachineView {
protected:
    ReelViews SetupAdditionalMachineReels(int window, Ref<SceneObject> parent) override;
    bool DividersFollow(int window, MachineStates state) const override;

    FIELDS(GlintTowerMachineView, BoughtWindowsMachineView)
};

}
