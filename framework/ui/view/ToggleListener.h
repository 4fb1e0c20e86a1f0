#pragma once
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

// Adds the listener or removes it. So a view can list its events in one function, for both.
inline void ToggleListener(bool isOn, std::string_view eventType, const GameEventListener& listener) {
    if (isOn) GameEngine::AddEventListener(eventType, listener);
    else GameEngine::RemoveEventListener(eventType, listener);
}

}
