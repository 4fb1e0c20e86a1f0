/*
 * Pairs the event for a raid against the player with the toast that presents it. The event carries
 * the server's message unchanged, and the toast reads the attacker's name and the coins from
 * there.
 */
#pragma once
#include "engine/ui/graphics/Label.h"
#include "framework/core/events/GameEvents.h"
#include "game/features/raids/RaidsRecords.h"
#include "game/notifications/BaseNotificationView.h"

namespace Com::Velquor::Corvane {

class RaidsAttackedEvent : public BaseGameEvent, public INotificationEvent {
public:
    static constexpr const char* RaidsAttacked = "RaidsAttackedNotificationView.RaidsAttacked";

    explicit RaidsAttackedEvent(Ptr<RaidAttackMessageSTO> message) : BaseGameEvent(RaidsAttacked), Message(std::move(message)) {}

    // Must not be null, because `Populate` reads through it without a check.
    Ptr<RaidAttackMessageSTO> Message;
};

// The toast that says who has just raided the player, and how many coins he has lost.
class RaidsAttackedNotificationView : public BaseNotificationView<RaidsAttackedEvent> {
public:
    using Event = RaidsAttackedEvent;

    // Registered as the `createView` function for `RaidsAttacked`, so its signature has to fit
    // what `NotificationKind` expects.
    static Ref<BaseViewComponent> CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onNotificationDisappear);

protected:
    void Populate(const Event& event) override;

private:
    Ref<Label> userNameText, message, amountText;

    FIELDS(RaidsAttackedNotificationView, BaseNotificationView<RaidsAttackedEvent>, userNameText, message, amountText)
};

}
