#pragma once
#include "game/machines/holdspins/HiddenShaft/HiddenShaftSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::HiddenShaft {

// A reel on which dynamite can burst. If this makes the whole reel wild, the reel stands still during the respins.
class HiddenShaftReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;
    void SetSpinResult(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;

    // Whether the reel shows dynamite that has something to reveal.
    bool HasLitDynamite() const;
    // Lets the dynamite burst, and then shows what it reveals. If that makes the whole reel wild, the reel collapses between the two.
    Routine StartDynamiteReveal(Delegate<void()> done);
    // Replaces the dynamite by the symbol that it reveals, or the whole reel by wilds.
    void ShowRevealed();
    void TakePropsAway() { blastAnimator->SetBool("IsHeld", false); }

private:
    Ptr<const HiddenShaftSlotDataSTO> Record() const;

    Ref<Animator> blastAnimator;
    Ref<SceneObject> blast;

    FIELDS(HiddenShaftReelView, BaseReelView, blastAnimator, blast)
};

}
