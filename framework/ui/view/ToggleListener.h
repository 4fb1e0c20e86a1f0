#pragma once
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

// Adds or removes a listener, so that a view names its events once for both.
inline void ToggleListener(bool isOn, std::string_view eventType, const GameEventListener& listener) {
    if (isOn) GameEngine::AddEventListener(eventType, listener);
    else GameEngine::RemoveEventListener(eventType, listener);
}

}
