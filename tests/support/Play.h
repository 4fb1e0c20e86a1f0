#pragma once
#include "engine/core/text/Format.h"
#include "engine/core/text/Markup.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

#include <gtest/gtest.h>
#include <source_location>

// A player's hands and eyes for tests. What can't be done, such as a tap on a hidden or covered object, ends the test as failed.
namespace Com::Velquor {

using Here = std::source_location;

// Reports a failure at its line of the test, with all SCOPED_TRACEs, which an exception would leave before it is heard of.
template <class Deed> void Attempt(Deed deed, const Here& here) {
    try {
        deed();
    } catch (const ScriptFailure& failure) {
        const testing::TestPartResult result(testing::TestPartResult::kFatalFailure, here.file_name(), int(here.line()), failure.what());
        ADD_FAILURE_AT(result.file_name(), result.line_number()) << failure.what();
        throw testing::AssertionException(result);
    }
}

// A real press and release on the object of that name or path; takes two frames from when it has been there to be seen.
inline void Tap(std::string_view path, Here here = Here::current()) {
    Attempt([&] { ScriptPlayer().Tap(path); }, here);
}
inline void Tap(const SceneObject& object, Here here = Here::current()) {
    Attempt([&] { ScriptPlayer().Tap(object); }, here);
}
inline bool CanTap(std::string_view path) { return ScriptPlayer::CanTap(path); }

inline bool IsShown(std::string_view path) { return bool(ScriptPlayer::FindShown(path)); }
// The text of a label; says so when it is not shown.
inline std::string TextOf(std::string_view path) {
    const Ref<SceneObject> label = ScriptPlayer::FindShown(path);
    return label ? AsWritten(label->Get<Label>()->Text()) : Format("{0} is not shown", path);
}
// The upright box around it, in world units.
inline Rect PlaceOf(const SceneObject& object) {
    const std::array<Vec2, 4> corners = object.WorldCorners();
    return Rect{corners[0], corners[0]}.Including(corners[1]).Including(corners[2]).Including(corners[3]);
}
// True if the button, which must be shown, is not switched off.
inline bool IsOn(std::string_view path) { return ScriptPlayer::FindShown(path)->Get<Button>()->Interactable(); }

// Runs steps as docs/content.md describes them: Play("tap spinButton \n wait idle").
inline void Play(std::string_view script, Here here = Here::current()) {
    Attempt([&] { ScriptPlayer().Run(script); }, here);
}

}
