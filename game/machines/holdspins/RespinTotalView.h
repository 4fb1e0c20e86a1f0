#pragma once
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

// A sign that leaps over the reels with what the respins have won together. It may also announce them.
class RespinTotalView : public BaseViewComponent {
public:
    static constexpr float ReadSeconds = 2;

    void Announce(const std::string& words) { Show(words, "Announce"); }
    void Tell(const std::string& words) { Show(words, "Tell"); }
    // For a sum with which the results end.
    static void LetAutoSpinsWait(BaseSlotsMachineView& machine);

protected:
    void OnComponentReady() override;
    void OnComponentDestroyed() override;

private:
    void Show(const std::string& words, const char* trigger);
    void OnSpinStarted();

    bool isTelling = false;

    Ref<Animator> animator;
    Ref<Label> text;

    FIELDS(RespinTotalView, BaseViewComponent, animator, text)
};

}
