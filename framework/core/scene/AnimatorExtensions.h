#pragma once
#include "engine/core/Object.h"

#include <string>

namespace Com::Velquor {
class Animator;
}

// Writes a parameter one frame later, if the animator is still there. The writes that depend on its activity are its own: `Trigger`,
// `Bool`, `SetTriggerIfActive` and `SetBoolIfActive`.
namespace Com::Velquor::Pelmont::AnimatorExtensions {

void SetParameterNextFrame(const Ref<Animator>& animator, std::string triggerName);
void SetParameterNextFrame(const Ref<Animator>& animator, std::string parameterName, bool value);
void SetParameterNextFrame(const Ref<Animator>& animator, std::string parameterName, int value);
void SetParameterNextFrame(const Ref<Animator>& animator, std::string parameterName, float value);

}
