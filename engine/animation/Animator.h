#pragma once
#include "engine/animation/Clip.h"
#include "engine/animation/Moving.h"
#include "engine/scene/Component.h"

namespace Com::Velquor {

// What an animator plays for each condition: a clip, or for a bool the pair [when it turns true, when it turns false]. The rules never
// change, so copies share their data.
class AnimatorRules {
public:
    struct Data;

    const Data& Read() const;

    void ReadJson(const JsonValue& json);
    JsonValue ToJsonValue() const;

private:
    Ptr<Data> data;
};

// The value that a parameter has when the animator is activated: a bool or a number.
struct AnimatorValue {
    float value = 0;

    void ReadJson(const JsonValue& json);
    JsonValue ToJsonValue() const;
};

// Plays clips on its object and the descendants. Its template says which parameters start which clips (docs/content.md), and code sets the
// parameters by name. A change takes effect in the frame's animation step. An unknown name is logged.
// If the object is deactivated, its pose and parameters return to their start, and its clips end without calling the rest of their
// functions. Parameters can still be set: bools and numbers take effect when the object is activated, and a trigger calls the functions of
// its clip without showing the clip.
class Animator : public Component, public Moving {
public:
    Animator();
    ~Animator() override;

    // Sets a trigger. It stays set until it has started a clip.
    void SetTrigger(std::string_view name) { Write(name, 1); }
    void ResetTrigger(std::string_view name) { Write(name, 0); }
    void ResetAllTriggers();
    void SetBool(std::string_view name, bool value) { Write(name, value); }
    void SetInteger(std::string_view name, int value) { Write(name, float(value)); }
    void SetFloat(std::string_view name, float value) { Write(name, value); }
    bool GetBool(std::string_view name) { return GetFloat(name) != 0; }
    int GetInteger(std::string_view name) { return int(GetFloat(name)); }
    float GetFloat(std::string_view name);

    // SetTriggerIfActive and SetBoolIfActive do nothing if the object is inactive.
    void SetTriggerIfActive(std::string_view name);
    void SetBoolIfActive(std::string_view name, bool value);
    // Like SetTrigger and SetBool, but these two first activate the object; `Bool` only if `value` is true.
    void Trigger(std::string_view name);
    void Bool(std::string_view name, bool value);

    void Replay();
    // Starts anew with the rules and clips of another animator, such as one in a loaded template.
    void SetController(const Animator& other);
    // Whether a clip plays that has an end, or a parameter's new value still has to take effect.
    bool IsBusy() const;
    // The length of the clip that plays when the object becomes active. For a clip that loops, the length of one pass.
    float StartClipLength();

    bool HasParameter(std::string_view name);
    List<std::string> ParameterNames();
    // The names of the functions that this animator's clips call, each once. They include those that `SendAnimationEvent` calls on other
    // objects.
    List<std::string> CallNames();
    // What is wrong with its rules and clips, such as a clip, child, function or parameter that doesn't exist.
    List<std::string> Faults();

protected:
    void OnTemplateBuilt() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Machine;

    Machine& Built();
    void Write(std::string_view name, float value);
    bool Advance(double seconds) override;
    std::string Activity() const override;

    Ptr<Machine> machine;

    Clip start;
    AnimatorRules on;
    Dictionary<std::string, AnimatorValue> values;
    Clips clips;

    FIELDS(Animator, Component, start, on, values, clips)
};

}
