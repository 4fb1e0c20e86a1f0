#include "engine/animation/Animator.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/data/player/PlayerStatsEvent.h"

namespace Com::Velquor::Corvane {

// Lets the star shine as soon as the level is new, since the toast that tells of it may have to wait. The animator gets "Reached".
class NewLevel : public Component {
protected:
    void OnEnable() override { Listen(true); }
    void OnDisable() override { Listen(false); }

private:
    void Listen(bool isOn) { ToggleListener(isOn, PlayerStatsEvent::OnLevelUp, {this, &NewLevel::Celebrate}); }
    void Celebrate() { OwnerSceneObject().Get<Animator>()->SetTrigger("Reached"); }

    FIELDS(NewLevel, Component)
};

COMPONENT(NewLevel)

}
