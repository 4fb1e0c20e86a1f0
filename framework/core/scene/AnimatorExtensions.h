#pragma once
#include "engine/core/Object.h"

#include <string>

namespace Com::Velquor {
class Animator;
}

// Sets a parameter one frame later, if the animator still exists. So it takes effect after those that are set now.
namespace Com::Velquor::Pelmont::AnimatorExtensions {

void SetParameterNextFrame(const Ref<Animator>& animator, std::string triggerName);
void SetParameterNextFrame(const Ref<Animator>& animator, std::string parameterName, bool value);
void SetParameterNextFrame(const Ref<Animator>& animator, std::string parameterName, int value);
void SetParameterNextFrame(const Ref<Animator>& animator, std::string parameterName, float value);

}
