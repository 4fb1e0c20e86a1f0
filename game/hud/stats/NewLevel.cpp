#include "engine/animation/Animator.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/data/player/PlayerStatsEvent.h"

namespace Com::Velquor::Corvane {

// Lets the star of the level counter shine as soon as the player has a new level, with the trigger "Reached". The message about the level
// may come later.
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
