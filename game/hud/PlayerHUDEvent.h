/*
 * Names the events that tell listeners when something opens over the game and when it closes
 * again.
 */
#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Dispatched when a window of the top bar has opened or closed.
class PlayerHUDEvent : public BaseGameEvent {
public:
    // The names come in pairs, so what a listener does on "Displayed" it can undo on "Closed". The
    // strings identify the events, so each must be unique. The class name in front helps to keep
    // them apart from those of other classes.
    static constexpr const char* OnLevelUpPopupDisplayed = "PlayerHUDEvent.OnLevelUpPopupDisplayed";
    static constexpr const char* OnLevelUpPopupClosed = "PlayerHUDEvent.OnLevelUpPopupClosed";
    static constexpr const char* OnStoreDisplayed = "PlayerHUDEvent.OnStoreDisplayed";
    static constexpr const char* OnStoreClosed = "PlayerHUDEvent.OnStoreClosed";
    static constexpr const char* OnSettingsDisplayed = "PlayerHUDEvent.OnSettingsDisplayed";
    static constexpr const char* OnSettingsClosed = "PlayerHUDEvent.OnSettingsClosed";
    static constexpr const char* OnOpponentProfileDisplayed = "PlayerHUDEvent.OnOpponentProfileDisplayed";
    static constexpr const char* OnOpponentProfileClosed = "PlayerHUDEvent.OnOpponentProfileClosed";

    using BaseGameEvent::BaseGameEvent;
};

}
