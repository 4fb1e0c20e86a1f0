#pragma once
#include "engine/scene/SceneObject.h"

namespace Com::Velquor {

// All objects that exist at present. A scene is a template, and only one is loaded at a time.
class Scene {
public:
    // The parent of all top objects. Its rectangle is the picture: 1920 × 1080, or 1080 × 1920 in portrait.
    static SceneObject& Root();

    // Loads a scene at the frame's end: destroys all objects, ends all that is still running, such as tweens and routines, and instantiates
    // the scene's template. Any callback may call it.
    static void Load(std::string name);
    static void Reload() { Load(ActiveName()); }
    static bool IsLoadPending();
    static bool Exists(std::string_view name);
    static const std::string& ActiveName();

    // Counts every change that could be seen, so that a still frame costs nothing. Code that changes a look calls Touch.
    static std::uint64_t Revision() { return revision; }
    static void Touch() { ++revision; }

private:
    static inline std::uint64_t revision = 1;
};

}
