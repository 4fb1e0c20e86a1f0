#pragma once
#include "engine/core/text/Format.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

// A player's hands and eyes for tests. What can't be done, such as a tap on a hidden or covered object, throws and so fails the test.
namespace Com::Velquor {

// A real press and release on the object of that name or path; takes two frames.
inline void Tap(std::string_view path) { ScriptPlayer().Tap(path); }
inline void Tap(const SceneObject& object) { ScriptPlayer().Tap(object); }
inline bool CanTap(std::string_view path) { return ScriptPlayer::CanTap(path); }

inline bool IsShown(std::string_view path) { return bool(ScriptPlayer::FindShown(path)); }
// Of a label; says so when it is not shown.
inline std::string TextOf(std::string_view path) {
    const Ref<SceneObject> label = ScriptPlayer::FindShown(path);
    return label ? label->Get<Label>()->Text() : Format("{0} is not shown", path);
}
// Of a button that is shown: whether it is not switched off.
inline bool IsOn(std::string_view path) { return ScriptPlayer::FindShown(path)->Get<Button>()->Interactable(); }

// Runs steps as docs/content.md describes them: Play("tap spinButton \n wait idle").
inline void Play(std::string_view script) { ScriptPlayer().Run(script); }

}
