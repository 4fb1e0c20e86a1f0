#include "engine/scene/SceneHooks.h"

#include "engine/core/FrameLoop.h"
#include "engine/scene/Scene.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

namespace Com::Velquor {

namespace {

constexpr int FramesKnown = Clock::FramesPerSecond;

// Which object has become visible, and in which frame. The pointer is only compared, never followed: the object may be gone.
struct Appearance {
    const SceneObject* object;
    std::int64_t frame;
};

struct Lists {
    std::vector<Appearance> appearances; // those of the last `FramesKnown` frames
    List<Ref<Component>> byHook[3];
    List<Ref<Component>> removed;
    List<SceneObject*> destroyed;
};

Lists& TheLists() {
    static auto& lists = *new Lists;
    return lists;
}

template <FramePhase Phase, void (&Function)()> struct Steps final : FrameSystem {
    Steps() : FrameSystem(Phase) {}
    void Step() override { Function(); }
};

Steps<FramePhase::Start, SceneHooks::RunStarts> starts;
Steps<FramePhase::Update, SceneHooks::RunUpdates> updates;
Steps<FramePhase::LateUpdate, SceneHooks::RunLateUpdates> lateUpdates;
Steps<FramePhase::Cleanup, SceneHooks::RunDestructions> destructions;

// Remembers how long each of the latest frames took, so that `FrameBefore` can find the one that was shown a certain time ago. A frame that
// took twice as long as usual has the length 2.
class FrameLengths final : public FrameSystem {
public:
    FrameLengths() : FrameSystem(FramePhase::Platform, -1) { lengths.fill(1); }
    void Step() override { Of(Clock::Frame()) = std::max(1, int(std::lround(Clock::RealDeltaTime() * Clock::FramesPerSecond))); }
    int& Of(std::int64_t frame) { return lengths[std::uint64_t(frame) % lengths.size()]; }

private:
    std::array<int, FramesKnown> lengths;
} frameLengths;

}

void SceneHooks::Enlist(Component& component) {
    ++enlistedCount;
    if (!component.componentClass->hasHook[Component::StartHook]) component.hasStarted = true;
    for (const auto hook : {Component::StartHook, Component::UpdateHook, Component::LateUpdateHook}) {
        const bool isNeeded = hook == Component::StartHook ? !component.hasStarted : component.componentClass->hasHook[hook];
        if (isNeeded && !std::exchange(component.isListed[hook], true)) TheLists().byHook[hook].Add(&component);
    }
}

void SceneHooks::NoteAppearance(const SceneObject& object) {
    std::vector<Appearance>& appearances = TheLists().appearances;
    const auto isOld = [](const Appearance& appearance) { return appearance.frame < Clock::Frame() - FramesKnown; };
    if (!appearances.empty() && isOld(appearances.front()))
        appearances.erase(appearances.begin(), std::ranges::find_if_not(appearances, isOld));
    appearances.push_back({&object, Clock::Frame()});
}

// A frame that took long counts as several, as it gives the player more time to react. Two frames always count as one, however long they
// took: that in which an object appears, as the player sees it only at the frame's end, and the present one, as his tap may have come at
// its beginning.
std::int64_t SceneHooks::FrameBefore(int frames) {
    std::int64_t frame = Clock::Frame() - std::min(frames, 2);
    for (int left = frames - 2; left > 0; --frame) left -= frameLengths.Of(frame + 1);
    return frame;
}

bool SceneHooks::HasJustAppeared(const SceneObject& object, int frames) {
    const std::vector<Appearance>& appearances = TheLists().appearances;
    const std::int64_t before = FrameBefore(frames);
    for (auto appearance = appearances.rbegin(); appearance != appearances.rend() && appearance->frame > before; ++appearance)
        for (const SceneObject* at = &object; at; at = at->parent)
            if (at == appearance->object) return true;
    return false;
}

void SceneHooks::DestroyLater(SceneObject& object) { TheLists().destroyed.Add(&object); }
void SceneHooks::RemoveLater(Component& component) { TheLists().removed.Add(&component); }

// Calls OnStart of all new components. If one of them creates others, these are laid out and started in the same frame, too.
void SceneHooks::RunStarts() {
    List<Ref<Component>>& waiting = TheLists().byHook[Component::StartHook];
    for (int round = 0; round < 8 && !waiting.IsEmpty(); ++round) {
        FrameLoop::Run(FramePhase::Layout);
        for (int i = 0, count = waiting.Count(); i < count; ++i) {
            Component* component = std::exchange(waiting[i], {}).Get();
            if (!component) continue;
            component->isListed[Component::StartHook] = false;
            if (component->isRunning && !std::exchange(component->hasStarted, true)) Guarded([&] { component->OnStart(); });
        }
        waiting.RemoveAll([](const Ref<Component>& component) { return !component; });
    }
}

void SceneHooks::Run(Component::Hook hook, void (Component::*function)()) {
    List<Ref<Component>>& listed = TheLists().byHook[hook];
    for (int i = 0, count = listed.Count(); i < count; ++i) {
        Component* component = listed[i].Get();
        if (component && component->isRunning && component->hasStarted) Guarded([&] { (component->*function)(); });
    }
    listed.RemoveAll([&](const Ref<Component>& component) {
        return !component || !(component->isListed[hook] = component->isRunning && component->componentClass->hasHook[hook]);
    });
}

// Destroys objects and components. First runs the hooks of all, as a hook may still use the others. Before the first object is freed, ends
// the delegates, Refs and routines of all objects, so that nothing can reach one that is already gone.
void SceneHooks::RunDestructions() {
    Lists& lists = TheLists();
    while (!lists.destroyed.IsEmpty() || !lists.removed.IsEmpty()) {
        for (bool hasCalled = true; std::exchange(hasCalled, false);) {
            for (int i = 0; i < lists.removed.Count(); ++i) hasCalled |= lists.removed[i] && lists.removed[i]->Finish();
            for (int i = 0; i < lists.destroyed.Count(); ++i) hasCalled |= lists.destroyed[i]->Finish();
        }
        for (const Ref<Component>& removed : std::exchange(lists.removed, {})) {
            Component* component = removed.Get();
            if (!component) continue;
            component->sceneObject->components.Remove(component);
            if (component->sceneObject->view == component) component->sceneObject->view = nullptr;
            component->EndLife();
            delete component;
        }
        const List<SceneObject*> destroyed = std::move(lists.destroyed);
        for (SceneObject* object : destroyed) object->Silence();
        for (SceneObject* object : destroyed) delete object;
    }
}

void SceneHooks::DestroyAll() {
    do {
        Scene::Root().RemoveAllChildren();
        for (Component* component : List(Scene::Root().components)) component->RemoveFromObject();
        RunDestructions();
    } while (Scene::Root().ChildCount() > 0);
}

}
