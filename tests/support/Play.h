#pragma once
#include "engine/core/text/Format.h"
#include "engine/core/text/Markup.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

#include <gtest/gtest.h>
#include <source_location>

// What a player does and sees, for tests. An action that isn't possible, such as a tap on a hidden or covered object, ends the test as
// failed.
namespace Com::Velquor {

using Here = std::source_location;

// Calls `deed`, and reports its failure at `here`, with the test's SCOPED_TRACEs. When googletest itself catches an exception, the traces
// are already gone.
template <class Deed> void Attempt(Deed deed, const Here& here) {
    try {
        deed();
    } catch (const ScriptFailure& failure) {
        const testing::TestPartResult result(testing::TestPartResult::kFatalFailure, here.file_name(), int(here.line()), failure.what());
        ADD_FAILURE_AT(result.file_name(), result.line_number()) << failure.what();
        throw testing::AssertionException(result);
    }
}

// Presses and releases the object of this name or path with a finger, as soon as a player could have seen it.
inline void Tap(std::string_view path, Here here = Here::current()) {
    Attempt([&] { ScriptPlayer().Tap(path); }, here);
}
inline void Tap(const SceneObject& object, Here here = Here::current()) {
    Attempt([&] { ScriptPlayer().Tap(object); }, here);
}
inline bool CanTap(std::string_view path) { return ScriptPlayer::CanTap(path); }

inline bool IsShown(std::string_view path) { return bool(ScriptPlayer::FindShown(path)); }
inline std::string TextOf(std::string_view path) {
    const Ref<SceneObject> label = ScriptPlayer::FindShown(path);
    return label ? AsWritten(label->Get<Label>()->Text()) : Format("{0} is not shown", path);
}
// The upright box around the object, in world units.
inline Rect PlaceOf(const SceneObject& object) {
    const std::array<Vec2, 4> corners = object.WorldCorners();
    return Rect{corners[0], corners[0]}.Including(corners[1]).Including(corners[2]).Including(corners[3]);
}
// Whether the button is enabled. It must be shown.
inline bool IsOn(std::string_view path) { return ScriptPlayer::FindShown(path)->Get<Button>()->Interactable(); }

// Runs steps as docs/content.md describes them: Play("tap spinButton \n wait idle").
inline void Play(std::string_view script, Here here = Here::current()) {
    Attempt([&] { ScriptPlayer().Run(script); }, here);
}

}
