/*
 * Plays a user's input on the running interface, frame by frame. A path is resolved to objects,
 * one is chosen that a finger could reach, and Aim waits until a tap there counts. Then the
 * pointer is pressed, moved and released through Input, with frames run in between so that the
 * engine can react to each change. What can't be done is thrown as a ScriptFailure that says why.
 */
#include "engine/script/ScriptPlayer.h"

#include "engine/core/FrameLoop.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Input.h"
#include "engine/platform/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/ui/controls/Pointer.h"
#include "engine/ui/controls/Taps.h"
#include "engine/ui/graphics/Camera.h"
#include "engine/ui/layout/Layout.h"

#include <span>

namespace Com::Velquor {
namespace {

// Finds the descendants of `parent` to which a path leads. `names` are the parts of the path that are still to be found.
void Collect(const SceneObject& parent, std::span<const std::string> names, Search search, List<Ref<SceneObject>>& found) {
    for (SceneObject* child : parent.Children()) {
        // Skips everything below an inactive object as well.
        if (search == Search::ActiveOnly && !child->IsActive()) continue;
        const bool isNamed = child->Name() == names.front();
        if (isNamed && names.size() == 1) found.Add(child);
        // A name that doesn't match is looked for further down, so "Menu/Play" finds a Play at any
        // depth below a Menu. After the last name the search goes on with the same name, so nested
        // matches are found too.
        if (child->ChildCount() > 0) Collect(*child, isNamed && names.size() > 1 ? names.subspan(1) : names, search, found);
    }
}

List<Ref<SceneObject>> FindAll(std::string_view path, Search search) {
    const List<std::string> names = Text::Split(path, '/');
    List<Ref<SceneObject>> found;
    // Callers go on to read positions, which must fit the current layout.
    Layout::RebuildAll();
    Collect(Scene::Root(), {names.data(), names.size()}, search, found);
    return found;
}

// Why a finger can't reach the object; empty when it can.
std::string ObstacleOf(const SceneObject& object) {
    if (!object.IsActiveInHierarchy()) return "is hidden";
    if (!Rect{{}, Screen::Size()}.Contains(Camera::ScreenCenterOf(object))) return "is off the screen";
    const Ref<SceneObject> top = Pointer::ObjectAt(Camera::ScreenCenterOf(object));
    if (!top) return "has nothing to press at its centre";
    // A button's label takes no presses itself: they land on the button.
    const Ref<SceneObject> handler = Pointer::PressHandlerOf(top);
    // If the label's button is on top, both handlers are that button, and the label counts as
    // reached. An object that handles presses itself must be hit directly. The check for a null
    // handler keeps two missing handlers from passing as equal.
    const bool isReached =
        top->IsInside(object) || (handler && handler == Pointer::PressHandlerOf(object.Parent()) && !object.Get<IPressHandler>());
    return isReached ? "" : "is covered by " + top->Path();
}

bool IsReachable(const Ref<SceneObject>& object) { return ObstacleOf(*object).empty(); }

Vec2 ReachablePlaceOf(const SceneObject& object) {
    if (const std::string obstacle = ObstacleOf(object); !obstacle.empty()) throw ScriptFailure(object.Path() + " " + obstacle);
    return Camera::ScreenCenterOf(object);
}

// Negative times give 0 frames, and the upper bound limits the number before it is cast to int.
int FramesIn(double seconds) { return int(std::lround(std::clamp(seconds, 0.0, 1e7) * Clock::FramesPerSecond)); }

}

void ScriptPlayer::Frames(int count) {
    for (int i = 0; i < count; ++i) frame ? frame() : FrameLoop::Step();
}

void ScriptPlayer::Wait(double seconds) { Frames(FramesIn(seconds)); }

void ScriptPlayer::WaitUntil(const std::function<bool()>& condition, std::string_view what, double seconds) {
    // The condition is tested before each frame and once more after the last. With 2 frames it is
    // tested 3 times, and with 0 seconds still once.
    for (int left = FramesIn(seconds); !condition(); --left) {
        if (left > 0) {
            Frames();
            continue;
        }
        std::string message = Format("waited {0} s in vain for {1}", seconds, what);
        const List<std::string> lines = FrameLoop::Report();
        for (int i = 0; i < lines.Count(); ++i) {
            // Reports equal lines once, with their count: A, B, A gives "A, 2 times" and then B.
            if (lines.IndexOf(lines[i]) < i) continue;
            const int times = lines.Count([&](const std::string& line) { return line == lines[i]; });
            message += "\n  still going: " + lines[i] + (times > 1 ? Format(", {0} times", times) : "");
        }
        throw ScriptFailure(message);
    }
}

void ScriptPlayer::Tap(const SceneObject& object) {
    const Ref<SceneObject> target = const_cast<SceneObject*>(&object);
    // The frames that Aim runs can move the object, so each attempt rebuilds the layout and checks
    // again for obstacles.
    Press(Aim([&] {
              Layout::RebuildAll();
              return ReachablePlaceOf(*target);
          }),
          0);
}

void ScriptPlayer::Hold(std::string_view path, double seconds) {
    Press(Aim([&] { return PlaceOf(path); }), seconds);
}

// Presses where the pointer is, without looking for an object or waiting.
void ScriptPlayer::TapAgain() { Press(Input::PointerPosition(), 0); }

// Waits until a player could have seen the object, and returns where it is. If it disappears meanwhile, returns where it was, as a player's
// finger would already be on its way.
Vec2 ScriptPlayer::Aim(const std::function<Vec2()>& placeOf) {
    // A failure here reaches the caller. Only failures after the first place is known are ignored,
    // and then the last place stays. After 2 seconds the place is returned even if taps don't
    // count there yet.
    Vec2 place = placeOf();
    for (int left = FramesIn(2); left > 0 && !Taps::Count(place); --left) {
        Frames();
        try {
            place = placeOf();
        } catch (const std::exception&) {
        }
    }
    return place;
}

void ScriptPlayer::Press(Vec2 place, double seconds) {
    Input::PressPointer(place);
    // At least one frame passes between press and release, even for 0 seconds.
    Frames(std::max(1, FramesIn(seconds)));
    Input::ReleasePointer(place);
    Frames();
}

void ScriptPlayer::Drag(std::string_view path, Vec2 by, bool fling) {
    const Vec2 from = Aim([&] { return PlaceOf(path); }), to = from + by * Screen::Scale();
    Input::PressPointer(from);
    Frames();
    for (int step = 1, steps = fling ? 4 : 10; step <= steps; ++step) {
        // With a scale of 1, a drag by 100 moves 10 per frame, or 25 as a fling. The last step
        // lands on `to`.
        Input::MovePointer(Lerp(from, to, float(step) / float(steps)));
        Frames();
    }
    // The pointer rests before the release, so that the drag doesn't end in motion as a fling
    // does.
    if (!fling) Wait(0.5);
    Input::ReleasePointer(to);
    Frames();
}

void ScriptPlayer::Type(std::string_view text) {
    if (!Pointer::Selected()) throw ScriptFailure("nothing is selected to type into");
    Input::TypeText(text);
    Frames();
}

Ref<SceneObject> ScriptPlayer::FindShown(std::string_view path) {
    const List<Ref<SceneObject>> shown = FindAll(path, Search::ActiveOnly);
    // Prefers the first reachable match. If there is none, -1 becomes 0 and the first shown match
    // is returned, so that PlaceOf can name its obstacle.
    return shown.At(std::max(0, shown.FindIndex(IsReachable)));
}

bool ScriptPlayer::CanTap(std::string_view path) { return FindAll(path, Search::ActiveOnly).Any(IsReachable); }

bool ScriptPlayer::CanTap(const SceneObject& object) {
    Layout::RebuildAll();
    return ObstacleOf(object).empty();
}

Vec2 ScriptPlayer::PlaceOf(std::string_view path) {
    Ref<SceneObject> object = FindShown(path);
    // Looks among inactive objects too, so that the message can say "is hidden" instead of "there
    // is no".
    if (!object) object = FindAll(path, Search::IncludeInactive).At(0);
    if (!object) throw ScriptFailure(Format("there is no {0}", path));
    return ReachablePlaceOf(*object);
}

}
