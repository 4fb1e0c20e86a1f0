/*
 * Puts off a write to an animator's parameter: each overload picks the matching setter and hands
 * it to one shared template, which schedules the call.
 */
#include "framework/core/scene/AnimatorExtensions.h"

#include "engine/animation/Animator.h"

namespace Com::Velquor::Pelmont::AnimatorExtensions {

namespace {

// `Value` is deduced from the setter and from the argument, so both must agree exactly. For a
// trigger the pack is empty.
template <class... Value>
void WriteNextFrame(const Ref<Animator>& animator, void (Animator::*set)(std::string_view, Value...), std::string name, Value... value) {
    // Name and value are captured as copies because the caller's are gone when the call runs.
    if (animator) CallAfter(0, {animator.Get(), [=, name = std::move(name)] { (*animator.*set)(name, value...); }});
}

}

void SetParameterNextFrame(const Ref<Animator>& animator, std::string triggerName) {
    WriteNextFrame(animator, &Animator::SetTrigger, std::move(triggerName));
}

void SetParameterNextFrame(const Ref<Animator>& animator, std::string parameterName, bool value) {
    WriteNextFrame(animator, &Animator::SetBool, std::move(parameterName), value);
}

void SetParameterNextFrame(const Ref<Animator>& animator, std::string parameterName, int value) {
    WriteNextFrame(animator, &Animator::SetInteger, std::move(parameterName), value);
}

void SetParameterNextFrame(const Ref<Animator>& animator, std::string parameterName, float value) {
    WriteNextFrame(animator, &Animator::SetFloat, std::move(parameterName), value);
}

}
