#include "game/machines/kit/AnnouncementView.h"

#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/sequences/SpoilsView.h"

namespace Com::Velquor::Corvane {

COMPONENT(AnnouncementView)

void AnnouncementView::Announce(Ref<BaseSlotsMachineView> owner, const std::string& words, Delegate<void()> done,
                                const std::string& secondLine) {
    StartSequence(std::move(owner));
    messageText->SetText(words);
    secondText->SetText(secondLine);
    secondText->OwnerSceneObject().Parent()->SetActive(!secondLine.empty());
    onDone = std::move(done);
    Begin();
}

void AnnouncementView::AnnounceWin(Ref<BaseSlotsMachineView> owner, const std::string& words, std::int64_t won, Delegate<void()> done) {
    Announce(std::move(owner), words, std::move(done), won > 0 ? Format(GetLocalizedString("MachineWonInAll"), FormatCount(won)) : "");
    SpoilsView::ShowIn(*this, won);
}

BaseSlotGameUISequenceView::Rows AnnouncementView::CreateTimetable() {
    return {{Step::Message, At(0), Visible(introAnimator, true)},
            {Step::Message, At(0.5), Ready(readSeconds > 0 ? int(readSeconds * 1000) : ShortAutoDismissMS())},
            {Step::Finish, At(0), Visible(introAnimator, false)},
            {Step::Finish, At(0.5), Done()}};
}

}
