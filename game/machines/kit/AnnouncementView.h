#pragma once
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

// A short message over the reels, such as the number of respins. A tap anywhere closes it.
class AnnouncementView : public BaseSlotGameUISequenceView {
public:
    // Shows `words`, and below them `secondLine` in smaller letters.
    void Announce(Ref<BaseSlotsMachineView> owner, const std::string& words, Delegate<void()> done, const std::string& secondLine = {});
    // Announces `won`, the coins that a feature has won in all, below `words`. If this view has the template `winAnnouncement`, it also
    // celebrates a large win.
    void AnnounceWin(Ref<BaseSlotsMachineView> owner, const std::string& words, std::int64_t won, Delegate<void()> done);

protected:
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override { std::exchange(onDone, {})(); }

private:
    Delegate<void()> onDone;

    // After how many seconds the message closes by itself; 0 for the usual time of a short message.
    float readSeconds = 0;
    Ref<Animator> introAnimator;
    Ref<Label> messageText, secondText;

    FIELDS(AnnouncementView, BaseSlotGameUISequenceView, readSeconds, introAnimator, messageText, secondText)
};

}
