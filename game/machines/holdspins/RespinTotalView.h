#pragma once
#include "engine/animation/Animator.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/sequences/SpoilsView.h"

namespace Com::Velquor::Corvane {

// A sign over the reels that says what all respins have won together, and celebrates it like the total of free spins. It can also announce
// respins.
class RespinTotalView : public BaseViewComponent {
public:
    void Announce(const std::string& words) { Show(words, "Announce"); }
    void Tell(BaseSlotsMachineView& machine, const std::string& words, std::int64_t won);
    void WhenRead(BaseSlotsMachineView& machine, const Delegate<void()>& goOn);
    // During auto spins, holds the machine until the player has had time to read the sum.
    void LetAutoSpinsWait(BaseSlotsMachineView& machine);

protected:
    void OnComponentReady() override;

private:
    void Show(const std::string& words, const char* trigger) {
        text->SetText(words);
        animator->SetTrigger(trigger);
    }
    void OnSpinStarted();

    bool isTelling = false;

    Ref<Animator> animator;
    Ref<Label> text;
    Ref<SpoilsView> spoils;

    FIELDS(RespinTotalView, BaseViewComponent, animator, text, spoils)
};

}
