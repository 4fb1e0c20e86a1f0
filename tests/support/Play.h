#pragma once
#include "engine/script/ScriptPlayer.h"

// A player's hands for tests. What can't be done, such as a tap on a hidden or covered object, throws and so fails the test.
namespace Com::Velquor {

// A real press and release on the object of that name or path; takes two frames.
inline void Tap(std::string_view path) { ScriptPlayer().Tap(path); }
inline void Tap(const SceneObject& object) { ScriptPlayer().Tap(object); }
inline bool CanTap(std::string_view path) { return ScriptPlayer::CanTap(path); }

// Runs steps as docs/content.md describes them: Play("tap spinButton \n wait idle").
inline void Play(std::string_view script) { ScriptPlayer().Run(script); }

}
