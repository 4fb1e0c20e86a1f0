#pragma once
#include "engine/core/Geometry.h"
#include "engine/core/Object.h"

#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace Com::Velquor {

class SceneObject;

struct ScriptFailure : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Plays the game as a person would, through real pointer and key input. It taps only what a person could see, and not before there was time
// to see it. Each action runs frames until it is done, so don't call one from inside a frame. An action that can't be done throws
// `ScriptFailure`. Objects are named by paths such as "LowCoinsPopup/buyButton", whose parts may skip levels.
class ScriptPlayer {
public:
    // `frame` is called to run one frame, and may also show it in a window. By default the frame loop is stepped as fast as it goes.
    explicit ScriptPlayer(std::function<void()> frame = {}) : frame(std::move(frame)) {}

    // Runs the steps of a script (docs/content.md). A failure names its place, "lobby.play:12: …"; unknown steps fail before any has run.
    void Run(std::string_view script, std::string_view name = "script");
    // Runs a script file. If another script calls this, the path starts in that script's folder.
    void RunFile(std::string_view path);

    void Frames(int count = 1);
    void Wait(double seconds);
    // Steps frames until `condition` holds. If that takes longer than `seconds` of the game's time, fails with the message that it waited
    // for `what`.
    void WaitUntil(const std::function<bool()>& condition, std::string_view what, double seconds = DefaultPatience);

    void Tap(std::string_view path) { Hold(path, 0); }
    void Tap(const SceneObject& object);
    void Hold(std::string_view path, double seconds);
    // Taps once more where the pointer was last, whatever is there by now. Unlike `Tap`, it doesn't wait until a player could have seen
    // that, so a script can check that hasty taps do no harm.
    void TapAgain();
    // Drags the object by so many canvas units. The finger rests before it lifts, unless `fling`.
    void Drag(std::string_view path, Vec2 by, bool fling = false);
    void Type(std::string_view text);

    // Finds an active object at the path. If there are several, prefers one that a finger can reach. Empty if there is none.
    static Ref<SceneObject> FindShown(std::string_view path);
    static bool CanTap(std::string_view path);
    static bool CanTap(const SceneObject& object);
    // The screen point at which a finger reaches the object.
    static Vec2 PlaceOf(std::string_view path);

    static constexpr double DefaultPatience = 60;
    std::string pictureFolder = "pictures";

private:
    Vec2 Aim(const std::function<Vec2()>& placeOf);
    void Press(Vec2 place, double seconds);

    std::function<void()> frame;
    std::string scriptFolder;
};

// Adds a command to the script language. Its action gets the rest of the script's line. Define one as a static object beside the feature:
//     static const ScriptCommand outcome("outcome", [](ScriptPlayer& player, std::string_view name) { … });
struct ScriptCommand {
    using Action = void (*)(ScriptPlayer& player, std::string_view arguments);
    ScriptCommand(const char* name, Action action);
    static Action Find(std::string_view name);
};

// A condition for which the step "wait" can wait. If several features define one with the same name, such as "idle", all of them must hold.
struct ScriptCondition {
    ScriptCondition(const char* name, bool (*holds)());
    static bool Exists(std::string_view name);
    static bool Holds(std::string_view name);
};

}
