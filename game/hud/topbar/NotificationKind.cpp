#include "game/hud/topbar/NotificationKind.h"

#include "game/notifications/EconomyItemNotificationView.h"

namespace Com::Velquor::Corvane {

namespace {

List<NotificationKind>& Kinds() {
    static auto& kinds = *new List<NotificationKind>;
    return kinds;
}

const bool knowsCollectedItems = NotificationKind::Register(
    {.eventTypes = {EconomyItemNotificationView::Event::ShowNotification},
     .createView = [](const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) -> Ref<BaseViewComponent> {
         return EconomyItemNotificationView::CreateView(*Cast<EconomyItemNotificationView::Event>(event), std::move(onDisappear));
     },
     .findsOf = [](const IGameEvent& event) { return dynamic_cast<const EconomyItemNotificationView::Event&>(event).Finds(); }});

const bool knowsSeveralFinds = NotificationKind::Register(
    {.eventTypes = {FindsEvent::ShowNotification}, .createView = FindsNotificationView::CreateView, .findsOf = [](const IGameEvent& event) {
         return dynamic_cast<const FindsEvent&>(event).Finds;
     }});

}

bool NotificationKind::Register(NotificationKind kind) {
    Kinds().Add(std::move(kind));
    return true;
}

const List<NotificationKind>& NotificationKind::All() { return Kinds(); }

const NotificationKind* NotificationKind::Of(const IGameEvent& event) {
    for (const NotificationKind& kind : All())
        if (kind.eventTypes.Contains(event.EventType())) return &kind;
    return nullptr;
}

}
