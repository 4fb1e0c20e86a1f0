#pragma once
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

// A short word over the reels, such as the number of respins. A tap anywhere passes it.
class AnnouncementView : public BaseSlotGameUISequenceView {
public:
    // The smaller second line shows only where there is one.
    void Announce(Ref<BaseSlotsMachineView> owner, const std::string& words, Delegate<void()> done, const std::string& secondLine = {});
    // What a feature has won in all, praised by its size where the template is a `winAnnouncement`.
    void AnnounceWin(Ref<BaseSlotsMachineView> owner, const std::string& words, std::int64_t won, Delegate<void()> done);

protected:
    Rows CreateTimetable() override;
    void ExecuteOnSequenceCompleteLogic() override { std::exchange(onDone, {})(); }

private:
    Delegate<void()> onDone;

    // How long it can be read before it goes by itself; 0 for as long as any short message.
    float readSeconds = 0;
    Ref<Animator> introAnimator;
    Ref<Label> messageText, secondText;

    FIELDS(AnnouncementView, BaseSlotGameUISequenceView, readSeconds, introAnimator, messageText, secondText)
};

}
