#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/features/inbox/InboxContract.h"
#include "game/hud/rewards/Payout.h"

namespace Com::Velquor::Corvane {

// A message was collected. Its rewards are the player's by now; the view that shows them lets the payout fly.
struct InboxManagerEvent : BaseGameEvent {
    InboxManagerEvent(const CollectInboxMessageServiceResponse& reply, Payout payout)
        : BaseGameEvent(InboxEvents::OnInboxServiceSuccess), InboxTO(reply.InboxTO), InboxRewardsTOs(reply.InboxRewardsTOs),
          CurrentMessage(reply.CurrentMessage), payout(std::move(payout)) {}

    Ptr<Backend::InboxTO> InboxTO;
    List<Ptr<InboxRewardTO>> InboxRewardsTOs;
    Ptr<InboxMessageTO> CurrentMessage;
    Payout payout;
};

// The inbox's service: it lists the backend's messages together with the store's offers, and collects them.
class InboxManager : public Object, public virtual IInbox {
public:
    // Null for a message whose template has no row: no tab lists it.
    static Ptr<InboxTemplateVO> TemplateOf(const InboxMessageTO& message);

    // One without messages while the backend has sent none.
    Ptr<InboxTO> CurrentInboxTO() const;
    void SetInboxTO(Ptr<InboxTO> inbox) override;

    List<Ptr<InboxMessageTO>> StoreOfferMessages() const;
    List<Ptr<InboxMessageTO>> AllMessages() const;
    List<Ptr<InboxMessageTO>> MessagesOf(InboxMessageCategoryEnum tab) const;
    int MessageCount() const override { return AllMessages().Count(); }
    int CountForMessageCategory(InboxMessageCategoryEnum tab) const { return MessagesOf(tab).Count(); }

    bool IsAtCapacity(Shelf shelf) const override;
    bool IsNearCapacity(Shelf shelf) const override;

    // The open tab, which outlasts the window.
    InboxMessageCategoryEnum CurrentInboxType() const { return currentInboxType; }
    void SetCurrentInboxType(InboxMessageCategoryEnum tab) override { currentInboxType = tab; }

    // Collects a message. It is paid and gone also when the window has closed meanwhile.
    void InvokeInboxService(std::int64_t messageId) { Start(Collect(messageId)); }

    void Destroy() override {}

private:
    Routine Collect(std::int64_t messageId);

    InboxMessageCategoryEnum currentInboxType = InboxMessageCategoryEnum::None;
};

}
