/*
 * Holds the root object and swaps scenes. `Load` just notes a name, and `SceneLoads` acts on it in
 * the Cleanup phase, so the caller's objects aren't destroyed under it.
 */
#include "engine/scene/Scene.h"

#include "engine/core/FrameLoop.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneHooks.h"
#include "engine/scene/Template.h"

namespace Com::Velquor {

namespace {

constexpr Vec2 LandscapeSize{1920, 1080};

struct SceneLoads final : FrameSystem {
    SceneLoads() : FrameSystem(FramePhase::Cleanup, 100) {}

    void Step() override {
        if (!requested) return;
        // The request is taken out first, so a scene that can't be loaded isn't tried again each
        // frame, and the present one stays.
        const std::string name = *std::exchange(requested, {});
        const Ptr<Template> scene = Template::Load(name);
        if (!scene) return;
        FrameLoop::Reset();
        // Set after the reset, as `Restore` clears it, and before hooks of the new objects can ask
        // for it.
        active = name;
        scene->Instantiate();
    }
    void Reset() override {
        SceneHooks::DestroyAll();
        // Comes last, to drop also a load requested by a hook during the destruction.
        requested.reset();
    }
    void Restore() override {
        active.clear();
        Scene::Root().SetSize(LandscapeSize);
    }

    std::optional<std::string> requested;
    std::string active;
} loads;

}

SceneObject& Scene::Root() {
    static SceneObject& root = *[] {
        auto* made = new SceneObject("");
        made->isActiveInHierarchy = true;
        made->SetSize(LandscapeSize);
        return made;
    }();
    return root;
}

void Scene::Load(std::string name) { loads.requested = std::move(name); }
bool Scene::IsLoadPending() { return loads.requested.has_value(); }
bool Scene::Exists(std::string_view name) { return Resources::Has(Template::ResourceKind, name); }
const std::string& Scene::ActiveName() { return loads.active; }

}
