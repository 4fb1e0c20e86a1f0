#pragma once
#include "engine/animation/Animator.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/sequences/SpoilsView.h"

namespace Com::Velquor::Corvane {

// A sign that leaps over the reels with what the respins have won together, praised like the free spins' total. It may also announce them.
class RespinTotalView : public BaseViewComponent {
public:
    void Announce(const std::string& words) { Show(words, "Announce"); }
    void Tell(BaseSlotsMachineView& machine, const std::string& words, std::int64_t won);
    void WhenRead(BaseSlotsMachineView& machine, const Delegate<void()>& goOn);
    // Lets auto spins wait until the sum has been read, if the results end with it.
    void LetAutoSpinsWait(BaseSlotsMachineView& machine);

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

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
