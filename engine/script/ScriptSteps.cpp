/*
 * Turns the text after a command's name into calls on the `ScriptPlayer`, which runs the frames
 * that each action takes. Most commands cut an object's path off the front with `TakeWord` and
 * read what is left as a duration, distances or an expected text. An argument that makes no sense
 * throws `ScriptFailure`, as does an expectation that isn't met. Nothing calls these functions by
 * name: the static objects at the end bring them into the script language.
 */
#include "engine/core/Clock.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Markup.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Input.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Painter.h"

// The commands that every script can use, such as "tap" and "wait".
namespace Com::Velquor {
namespace {

// Cuts the first word off `text` and leaves the trimmed rest in it, so "panel 40 -10" gives
// "panel" and leaves "40 -10". Without any blank the whole text is the word and the rest is empty.
std::string_view TakeWord(std::string_view& text) {
    const std::string_view word = text.substr(0, text.find_first_of(Text::Blanks));
    text = Text::TrimView(text.substr(word.size()));
    return word;
}

// Empty unless a number stands before the unit, so a condition whose last letter happens to be "s"
// isn't taken for a time. "300ms" also ends with "s", but "ms" comes first and gives 300 * 0.001 =
// 0.3.
std::optional<double> DurationIn(std::string_view text) {
    for (const auto& [unit, seconds] :
         {std::pair<std::string_view, double>{"frames", Clock::FrameSeconds}, {"frame", Clock::FrameSeconds}, {"ms", 0.001}, {"s", 1}})
        if (const auto count = text.ends_with(unit) ? Parse::Double(text.substr(0, text.size() - unit.size())) : std::nullopt)
            return *count * seconds;
    return {};
}

double RequireDuration(std::string_view text) {
    if (const auto seconds = DurationIn(text)) return *seconds;
    throw ScriptFailure("a time such as 2s, 300ms or 3 frames is expected");
}

// A plain duration is tried first. Otherwise "for shop/buyButton within 5s" splits into "for
// shop/buyButton" and a patience of 5 seconds.
void Wait(ScriptPlayer& player, std::string_view what) {
    if (const auto seconds = DurationIn(what)) return player.Wait(*seconds);

    constexpr std::string_view Within = " within ";
    const std::size_t within = what.find(Within);
    const double patience = within == what.npos ? ScriptPlayer::DefaultPatience : RequireDuration(what.substr(within + Within.size()));
    what = Text::TrimView(what.substr(0, within));

    // Only the copy loses its first word. If that is neither "for" nor "gone", `what` is still the
    // whole name of the condition.
    std::string_view path = what;
    const std::string_view kind = TakeWord(path);
    if (kind == "for") return player.WaitUntil([&] { return ScriptPlayer::CanTap(path); }, path, patience);
    if (kind == "gone") return player.WaitUntil([&] { return !ScriptPlayer::FindShown(path); }, Format("{0} to go", path), patience);
    if (!ScriptCondition::Exists(what)) throw ScriptFailure("there is no such condition");
    player.WaitUntil([&] { return ScriptCondition::Holds(what); }, what, patience);
}

void Hold(ScriptPlayer& player, std::string_view arguments) {
    const std::string_view path = TakeWord(arguments);
    player.Hold(path, RequireDuration(arguments));
}

template <bool IsFling> void Drag(ScriptPlayer& player, std::string_view arguments) {
    const std::string_view path = TakeWord(arguments);
    // The order counts: `x` takes its word off the arguments before `y` reads what remains.
    const auto x = Parse::Float(TakeWord(arguments)), y = Parse::Float(arguments);
    if (!x || !y) throw ScriptFailure("an object and two distances are expected");
    player.Drag(path, {*x, *y}, IsFling);
}

void PressKey(ScriptPlayer& player, std::string_view name) {
    const KeyModifiers held{.shift = name.find("Shift+") != name.npos, .control = name.find("Control+") != name.npos};
    // Without a "+", `rfind` gives `npos`, and adding 1 wraps to 0, so the whole name is the key.
    // "Control+Shift+Left" leaves "Left".
    const Key key = ValueOf<Key>(name.substr(name.rfind('+') + 1));
    if (key == Key::None) throw ScriptFailure("there is no such key");
    Input::PressKey(key, held);
    player.Frames();
}

void Expect(ScriptPlayer&, std::string_view arguments) {
    // Looks once and runs no frames, so a script has to wait first for what appears later.
    // `TakeWord` leaves the expected text in `arguments`; if there is none, being shown is enough.
    const Ref<SceneObject> object = ScriptPlayer::FindShown(TakeWord(arguments));
    if (!object) throw ScriptFailure("it is not shown");
    if (arguments.empty()) return;
    const Ref<Label> label = object->GetInChildren<Label>();
    if (!label) throw ScriptFailure("it has no label");
    if (const std::string text = AsWritten(label->Text()); text != arguments) throw ScriptFailure(Format("it says \"{0}\"", text));
}

// Saves a picture of the window as `name`.png. Without a window it does nothing, so that a test can run the same script.
void TakePicture(ScriptPlayer& player, std::string_view name) {
    // Checked before the window, so that a bad name fails in a test without a window too.
    if (!Files::IsSafeName(name)) throw ScriptFailure("a plain file name is expected");
    if (!Renderer::Current()) return;
    Files::CreateFolder(player.pictureFolder);
    if (!Painter::SavePicture(Files::Combine(player.pictureFolder, Format("{0}.png", name))))
        throw ScriptFailure("the picture was not written");
}

const ScriptCommand steps[] = {
    {"tap", [](ScriptPlayer& player, std::string_view path) { player.Tap(path); }},
    {"again", [](ScriptPlayer& player, std::string_view) { player.TapAgain(); }},
    {"hold", Hold},
    {"drag", Drag<false>},
    {"fling", Drag<true>},
    {"type", [](ScriptPlayer& player, std::string_view text) { player.Type(text); }},
    {"key", PressKey},
    {"wait", Wait},
    {"expect", Expect},
    {"picture", TakePicture},
    {"play", [](ScriptPlayer& player, std::string_view path) { player.RunFile(path); }},
};

const ScriptCondition idle("idle", [] { return !Scene::IsLoadPending(); });

}
}
