#pragma once
#include "engine/core/FrameLoop.h"
#include "engine/core/text/Text.h"
#include "engine/scene/Scene.h"
#include "framework/core/GameEngine.h"
#include "framework/core/events/IGameEventsManager.h"

namespace Com::Velquor::Pelmont {

// One line for everything that still runs, each event listener, and each top object of the scene. `TracesSince` shows what a view or a
// reload has left behind.
inline List<std::string> Traces() {
    List<std::string> traces = FrameLoop::Report();
    std::string event;
    for (const std::string& line : Text::Split(GameEngine::EventsManager()->ServiceReport(), '\n')) {
        if (line.starts_with('\t')) traces.Add(Format("listener {0} of {1}", Text::Trim(line), event));
        else event = line;
    }
    for (const SceneObject* object : Scene::Root().Children()) traces.Add("object " + object->Name());
    return traces;
}

inline List<std::string> TracesSince(const List<std::string>& before) {
    List<std::string> traces = Traces();
    for (const std::string& trace : before) traces.Remove(trace);
    return traces;
}

}
