#pragma once
#include "game/machines/holdspins/HiddenShaft/HiddenShaftSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::HiddenShaft {

// A reel that its dynamite can blow open. One that is blown wild from top to bottom stands still through the respins.
class HiddenShaftReelView : public BaseReelView {
public:
    void Spin(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;
    void SetSpinResult(int result, const ReelStrip& reelSymbolsSet, int extendTimeByMS, std::string_view stopSoundId) override;

    // Whether it shows dynamite that has something to reveal.
    bool HasLitDynamite() const;
    // The fuse burns, the dynamite bursts, and for a wild reel the whole shaft comes down.
    Routine StartDynamiteReveal(Delegate<void()> done);
    // Puts in place what lies behind the dynamite.
    void ShowRevealed();
    void TakePropsAway() { blastAnimator->SetBool("IsHeld", false); }

private:
    Ptr<const HiddenShaftSlotDataSTO> Record() const;

    Ref<Animator> blastAnimator;
    Ref<SceneObject> blast;

    FIELDS(HiddenShaftReelView, BaseReelView, blastAnimator, blast)
};

}
