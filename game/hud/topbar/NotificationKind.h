#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/notifications/FindsNotificationView.h"

namespace Com::Velquor::Corvane {

// What a screen must allow, besides notifications as such.
enum class NotificationPermission { General, Quests, Jackpots };

// One kind of toast that the top bar shows. A feature declares its own beside the toast's class:
// `const bool isKnown = NotificationKind::Register({.eventTypes = {Event::ShowNotification}, .createView = …});`
struct NotificationKind {
    List<std::string> eventTypes;
    // Empty when there is nothing to show; the queue then moves on.
    Ref<BaseViewComponent> (*createView)(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) = nullptr;
    NotificationPermission permission = NotificationPermission::General;
    // Set for news of something that waits in the lobby. At a machine several such are shown as one toast.
    List<Find> (*findsOf)(const IGameEvent& event) = nullptr;
    // Asked when a bar begins to listen.
    bool (*isForThisPlayer)() = nullptr;
    // The setting with the minutes after one of them in which the others are dropped.
    const char* cooldownSetting = nullptr;
    bool isDelayed = false;
    bool isDroppedInInvitational = false;
    // Only the latest of the kind waits in the queue.
    bool replacesQueued = false;
    // The toast answers a tap, so in the lobby it shows over a window, too.
    bool answersTap = false;

    static bool Register(NotificationKind kind);
    static const List<NotificationKind>& All();
    // Null for an event of no kind.
    static const NotificationKind* Of(const IGameEvent& event);
};

}
