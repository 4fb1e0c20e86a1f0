#pragma once
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

// Adds the listener if `isOn`, else removes it. With it, a view can list its events once, in one function that adds or removes them all.
inline void ToggleListener(bool isOn, std::string_view eventType, const GameEventListener& listener) {
    if (isOn) GameEngine::AddEventListener(eventType, listener);
    else GameEngine::RemoveEventListener(eventType, listener);
}

}
