/*
 * Keeps the enabled layout controllers in one list and applies those that are dirty or stale until
 * a pass finds none. The frame step does nothing while the scene's revision stays the same, which
 * is why SetDirty also touches the scene. Rebuild settles only the controllers inside one object.
 */
#include "engine/ui/layout/Layout.h"

#include "engine/core/FrameLoop.h"
#include "engine/scene/Scene.h"

namespace Com::Velquor {

class LayoutSystem final : public FrameSystem {
public:
    LayoutSystem() : FrameSystem(FramePhase::Layout, -1) {}

    void Step() override {
        if (settledRevision == Scene::Revision()) return;
        // Read again after settling, because controllers touch the scene while they are applied.
        // If 16 passes weren't enough, nothing is stored and the next step goes on.
        if (Settle(nullptr)) settledRevision = Scene::Revision();
    }
    void Reset() override { controllers.Clear(); }

    // Parents take their sizes from their children, and children theirs from their parents, so passes are repeated until one changes
    // nothing.
    bool Settle(const SceneObject* top) {
        constexpr int MaxPasses = 16;
        // A call from within a running Apply returns at once instead of nesting.
        if (std::exchange(isSettling, true)) return false;
        bool hasChanged = true;
        for (int pass = 0; hasChanged && pass < MaxPasses; ++pass) {
            hasChanged = false;
            for (int i = 0; i < controllers.Count(); ++i) {
                LayoutController* controller = controllers[i].Get();
                if (!controller || (top && !controller->OwnerSceneObject().IsInside(*top))) continue;
                if (!controller->isDirty && !controller->IsStale()) continue;
                Guarded([&] { controller->Apply(); });
                // Cleared only after Apply, so that a size change the controller causes on its own
                // object doesn't mark it again.
                controller->isDirty = false;
                hasChanged = true;
            }
        }
        isSettling = false;
        return !hasChanged;
    }

    List<Ref<LayoutController>> controllers;

private:
    std::uint64_t settledRevision = 0;
    bool isSettling = false;
};

namespace {
LayoutSystem layout;
}

void Layout::RebuildAll() { layout.Step(); }

void Layout::Rebuild(const SceneObject& object) {
    MarkForRebuild(object);
    layout.Settle(&object);
}

void Layout::MarkForRebuild(const SceneObject& object) {
    for (const Ref<LayoutController>& controller : object.GetAll<LayoutController>()) controller->SetDirty();
}

void LayoutController::SetDirty() {
    isDirty = true;
    Scene::Touch();
}

void LayoutController::OnEnable() {
    layout.controllers.Add(this);
    SetDirty();
}

void LayoutController::OnDisable() { layout.controllers.Remove(this); }

}
