#include "engine/core/text/Format.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/features/inbox/InboxManager.h"
#include "game/lobby/bottombar/HomeBottomBarView.h"
#include "game/lobby/bottombar/LobbyBarButton.h"
#include "game/notifications/BaseTooltip.h"
#include "game/slots/machine/WaitingCoins.h"

namespace Com::Velquor::Corvane {

using Shelf = IInbox::Shelf;

// The inbox button's tooltip shows the first of these warnings that applies.
static constexpr struct {
    Shelf shelf;
    bool isFull;
    const char* key;
} InboxWarnings[] = {{Shelf::ClanRewards, true, "InboxClanRewardLimitReached"},
                     {Shelf::Gifts, true, "InboxGiftLimitReached"},
                     {Shelf::QuestRewards, true, "InboxQuestRewardLimitReached"},
                     {Shelf::ClanRewards, false, "InboxClanRewardLimitWarning"},
                     {Shelf::Gifts, false, "InboxGiftLimitWarning"},
                     {Shelf::QuestRewards, false, "InboxQuestRewardLimitWarning"},
                     {Shelf::BingoRewards, true, "InboxBingoRewardLimitReached"},
                     {Shelf::BingoRewards, false, "InboxBingoRewardLimitWarning"}};

// The lobby's button that opens the inbox. It shows the number of messages, and a warning when the inbox is nearly full.
class InboxButton : public LobbyBarButton {
public:
    void Populate(const Ref<PlayerHomeView>& owner) override {
        Base::Populate(owner);
        KeepUpToDate({this, &InboxButton::UpdateInboxNotification},
                     {BasePlayerStateEvent::OnStateUpdate, InboxEvents::OnInboxServiceSuccess});
        inboxLimitTooltip->Populate({});
        const auto* inbox = GameEngine::FindService<IInbox>();
        if (!inbox) return;
        for (const auto& [shelf, isFull, key] : InboxWarnings)
            if (isFull ? inbox->IsAtCapacity(shelf) : inbox->IsNearCapacity(shelf)) {
                inboxLimitTooltip->Populate(GetLocalizedString(key));
                return inboxLimitTooltip->Show();
            }
    }

private:
    // Shows a badge if the player can collect any message. Its number counts all messages, also offers.
    void UpdateInboxNotification() {
        const auto* inbox = GameEngine::FindService<InboxManager>();
        inboxNotificationContainer->SetActive(inbox && inbox->AllMessages().Any(InboxMessageTO::IsToCollect));
        inboxNotificationText->SetText(FormatCount(inbox ? inbox->MessageCount() : 0));
    }

    Ref<SceneObject> inboxNotificationContainer;
    Ref<Label> inboxNotificationText;
    Ref<BaseTooltip> inboxLimitTooltip;

    FIELDS(InboxButton, LobbyBarButton, inboxNotificationContainer, inboxNotificationText, inboxLimitTooltip)
};

COMPONENT(InboxButton)

static const WaitingCoins waitingMessages(30, {.icon = "iconMailbox", .name = "LobbyBarInbox", .window = "Inbox", .find = [] {
                                                   List<Ptr<StorageItemSTO>> rewards;
                                                   if (const auto* inbox = GameEngine::FindService<InboxManager>())
                                                       for (const Ptr<InboxMessageTO>& message : inbox->CurrentInboxTO()->Messages)
                                                           rewards.AddRange(message->Rewards);
                                                   return WaitingCoins::In(rewards);
                                               }});

static const GuestOf<HomeBottomBarView> inboxButton(20, [](HomeBottomBarView& bar) {
    bar.Guests().Add<InboxButton>("inboxButton", bar.RightWing())->Populate(bar.Lobby());
});

}
