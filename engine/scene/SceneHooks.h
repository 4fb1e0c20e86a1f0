#pragma once
#include "engine/scene/SceneObject.h"

namespace Com::Velquor {

// The scene's share of the frame loop: start and per-frame hooks, and what is destroyed at the frame's end.
class SceneHooks {
public:
    static void Enlist(Component& component);
    static void DestroyLater(SceneObject& object);
    static void RemoveLater(Component& component);

    static void RunStarts();
    static void RunUpdates() { Run(Component::UpdateHook, &Component::OnUpdate); }
    static void RunLateUpdates() { Run(Component::LateUpdateHook, &Component::OnLateUpdate); }
    static void RunDestructions();
    static void DestroyAll();

private:
    static void Run(Component::Hook hook, void (Component::*function)());
};

}
