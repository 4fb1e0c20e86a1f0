#pragma once
#include "engine/core/Dictionary.h"
#include <string>

namespace Com::Velquor {

class JsonValue;
struct ClipData;

// An animation from a template or a `*.clips.jsonc` file (docs/content.md): values that change from keyframe to keyframe, and calls at
// certain times. Playing doesn't change a clip, so copies share its data.
class Clip {
public:
    static constexpr const char* Kind = "clip";

    // The clip with this id from a `*.clips.jsonc` file, whose clips any template can use. Empty if there is none.
    static Clip Stock(const std::string& id);

    explicit operator bool() const { return bool(data); }
    const Ptr<ClipData>& Data() const { return data; }

    // Reads the clip. Throws if the JSON is no valid clip.
    void ReadJson(const JsonValue& json);
    JsonValue ToJsonValue() const;

private:
    Ptr<ClipData> data;
};

using Clips = Dictionary<std::string, Clip>;

// Something that a clip does at a certain time: a call, an event of a skeleton, or a write to a parameter of the animator.
struct ClipCue {
    double time = 0;
    std::string name, argument;
    bool isAtEnd = false, isWrite = false;
};

}
