#include "engine/animation/Animator.h"
#include "engine/core/Clock.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/ui/view/ToggleListener.h"
#include "game/data/player/PlayerStatsEvent.h"

namespace Com::Velquor::Corvane {

// Celebrates gems that the player has earned by playing, with the trigger "Earned" of its animator.
class EarnedGems : public Component {
protected:
    void OnEnable() override { Listen(true); }
    void OnDisable() override { Listen(false); }

private:
    void Listen(bool isOn) {
        ToggleListener(isOn, PlayerStatsEvent::OnPremiumCurrencyChange, {this, &EarnedGems::OnGems});
        ToggleListener(isOn, PlayerStatsEvent::OnXPChange, {this, &EarnedGems::OnXP});
        ToggleListener(isOn, PlayerStatsEvent::OnLoyaltyFragmentsChange, {this, &EarnedGems::OnFragments});
    }

    void OnGems(const PlayerStatsEvent& event) {
        latest = event.Count();
        frameOfLatest = Clock::Frame();
    }

    // Forgets the gems that came just before a change of the XP: they are a reward for a new level, and don't count as earned.
    void OnXP() { latest = 0; }

    // Shows how many gems the player has earned by playing, and not bought or got as a gift. The game gives him earned gems in exchange for
    // loyalty fragments, so both balances change in the same frame.
    void OnFragments() {
        const std::int64_t earned = frameOfLatest == Clock::Frame() ? std::exchange(latest, 0) : 0;
        if (earned < 1) return;
        gainText->SetText(Format(GameEngine::GetLocalizedString("PlusNumber"), FormatCount(earned)));
        OwnerSceneObject().Get<Animator>()->SetTrigger("Earned");
    }

    std::int64_t latest = 0, frameOfLatest = 0;

    Ref<Label> gainText;

    FIELDS(EarnedGems, Component, gainText)
};

COMPONENT(EarnedGems)

}
