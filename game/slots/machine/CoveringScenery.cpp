#include "engine/ui/graphics/Canvas.h"
#include "framework/core/GameEngine.h"
#include "framework/core/events/GameEvents.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// Hides an upright machine behind its own background while a window has turned the screen to landscape, where the machine has no room.
class CoveringScenery : public Component {
public:
    static void Join(BaseSlotsHomeView& screen) {
        if (!screen.SlotMachineView()->ActiveSlotsConfigVO()->IsVertical) return;
        screen.OwnerSceneObject().FindChild("background")->Add<CoveringScenery>();
    }

private:
    void OnWake() override {
        canvas = OwnerSceneObject().GetOrAdd<Canvas>();
        canvas->SetSortingOrder(OverMachine);
        GameEngine::AddEventListener(BaseGameEvent::OnOrientationChanged, {this, &CoveringScenery::Refresh});
    }

    void Refresh() { canvas->SetOverrideSorting(!GameEngine::IsPortrait()); }

    static constexpr int OverMachine = 270; // a sorting order above the machine's and below the windows'

    Ref<Canvas> canvas;
};

static const GuestOf<BaseSlotsHomeView> scenery(CoveringScenery::Join);

}
