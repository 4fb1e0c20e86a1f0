#pragma once
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

// Adds or removes a listener. So a view needs only one list of its events, for both.
inline void ToggleListener(bool isOn, std::string_view eventType, const GameEventListener& listener) {
    if (isOn) GameEngine::AddEventListener(eventType, listener);
    else GameEngine::RemoveEventListener(eventType, listener);
}

}
