#pragma once
#include "engine/scene/SceneObject.h"

namespace Com::Velquor {

// Calls OnStart, OnUpdate and OnLateUpdate of all components. At the end of the frame, destroys what `Destroy` was called on.
class SceneHooks {
public:
    static void Enlist(Component& component);
    // Counts the components that have come to life since the game began.
    static std::int64_t EnlistedCount() { return enlistedCount; }
    // Notes that the object, with all in it, becomes visible in this frame. `HasJustAppeared` needs to know that.
    static void NoteAppearance(const SceneObject& object);
    // Whether the object became visible less than `frames` / 30 seconds ago. Works for up to a second.
    static bool HasJustAppeared(const SceneObject& object, int frames);
    // Returns the number of the frame that was on the screen `frames` / 30 seconds ago. Works for up to a second.
    static std::int64_t FrameBefore(int frames);
    static void DestroyLater(SceneObject& object);
    static void RemoveLater(Component& component);

    static void RunStarts();
    static void RunUpdates() { Run(Component::UpdateHook, &Component::OnUpdate); }
    static void RunLateUpdates() { Run(Component::LateUpdateHook, &Component::OnLateUpdate); }
    static void RunDestructions();
    static void DestroyAll();

private:
    static inline std::int64_t enlistedCount = 0;

    static void Run(Component::Hook hook, void (Component::*function)());
};

}
