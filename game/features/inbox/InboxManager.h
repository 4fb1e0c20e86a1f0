#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/features/inbox/InboxContract.h"
#include "game/hud/rewards/Payout.h"

namespace Com::Velquor::Corvane {

// Sent when a message was collected. Its rewards are already on the player's account; the inbox's window lets `payout` fly to the counters.
struct InboxManagerEvent : BaseGameEvent {
    InboxManagerEvent(const CollectInboxMessageServiceResponse& reply, Payout payout)
        : BaseGameEvent(InboxEvents::OnInboxServiceSuccess), InboxTO(reply.InboxTO), InboxRewardsTOs(reply.InboxRewardsTOs),
          CurrentMessage(reply.CurrentMessage), payout(std::move(payout)) {}

    Ptr<Backend::InboxTO> InboxTO;
    List<Ptr<InboxRewardTO>> InboxRewardsTOs;
    Ptr<InboxMessageTO> CurrentMessage;
    Payout payout;
};

// The inbox's service. It lists the messages from the backend and those about the store's offers, and collects them.
class InboxManager : public Object, public virtual IInbox {
public:
    // Null if the message's template isn't in the table of templates. No tab lists such a message.
    static Ptr<InboxTemplateVO> TemplateOf(const InboxMessageTO& message);

    // An empty inbox if the backend has sent none yet.
    Ptr<InboxTO> CurrentInboxTO() const;
    void SetInboxTO(Ptr<InboxTO> inbox) override;

    List<Ptr<InboxMessageTO>> StoreOfferMessages() const;
    List<Ptr<InboxMessageTO>> AllMessages() const;
    List<Ptr<InboxMessageTO>> MessagesOf(InboxMessageCategoryEnum tab) const;
    int MessageCount() const override { return AllMessages().Count(); }
    int CountForMessageCategory(InboxMessageCategoryEnum tab) const { return MessagesOf(tab).Count(); }

    bool IsAtCapacity(Shelf shelf) const override;
    bool IsNearCapacity(Shelf shelf) const override;

    // The tab that is open, or was open when the window closed.
    InboxMessageCategoryEnum CurrentInboxType() const { return currentInboxType; }
    void SetCurrentInboxType(InboxMessageCategoryEnum tab) override { currentInboxType = tab; }

    // Collects a message, even if the inbox's window closes before the reply comes.
    void InvokeInboxService(std::int64_t messageId) { Start(Collect(messageId)); }

    void Destroy() override {}

private:
    Routine Collect(std::int64_t messageId);

    InboxMessageCategoryEnum currentInboxType = InboxMessageCategoryEnum::None;
};

}
