#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/notifications/FindsNotificationView.h"

namespace Com::Velquor::Corvane {

// Toasts about quests or jackpots are only shown on a screen whose TopBarOptions allow them.
enum class NotificationPermission { General, Quests, Jackpots };

// One kind of toast that the top bar shows. A feature registers it beside the toast's class:
// `const bool isKnown = NotificationKind::Register({.eventTypes = {Event::ShowNotification}, .createView = …});`
struct NotificationKind {
    List<std::string> eventTypes;
    // Creates the toast for an event. Returns null if there is nothing to show; the top bar then shows the next toast.
    Ref<BaseViewComponent> (*createView)(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) = nullptr;
    NotificationPermission permission = NotificationPermission::General;
    // Returns what the player has won at a machine and can use in the lobby, such as pieces of a puzzle. Only set for toasts about such
    // items: while he is at a machine, several of them are shown as one.
    List<Find> (*findsOf)(const IGameEvent& event) = nullptr;
    // Whether the player can get toasts of this kind at all. Asked when a top bar starts to listen to events.
    bool (*isForThisPlayer)() = nullptr;
    // The setting that says for how many minutes after a toast of this kind further ones are dropped.
    const char* cooldownSetting = nullptr;
    bool isDelayed = false;
    bool isDroppedInInvitational = false;
    // Whether only the latest toast of this kind stays in the queue.
    bool replacesQueued = false;
    // Whether the toast answers something that the player has just tapped, such as a link. In the lobby, it then appears even while a
    // window is open; other toasts wait.
    bool answersTap = false;

    static bool Register(NotificationKind kind);
    static const List<NotificationKind>& All();
    // The kind of notification for this event; null if there is none.
    static const NotificationKind* Of(const IGameEvent& event);
};

}
