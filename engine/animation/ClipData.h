#pragma once
#include "engine/animation/Clip.h"
#include "engine/animation/Ease.h"
#include "engine/core/JsonValue.h"

namespace Com::Velquor {

// One number of an object that animation clips can change, such as its horizontal position. A vector or colour has a channel for each of
// its numbers, so that two clips can change different ones at once.
struct ClipChannel {
    enum class Holder : std::uint8_t { Object, Group, Graphic, Material, Image, Label };
    enum class Mode : std::uint8_t { Absolute, Factor, Offset, Active, Sprite, Text };

    const char* property;
    // Where this number stands in the property's vector or colour, counted from 0. `Whole` if the property is a single number.
    int component;
    Holder holder;
    Mode mode;
    float (*get)(Object& holder) = nullptr;
    void (*set)(Object& holder, float value) = nullptr;

    static constexpr int Whole = -1;
    // The channels with which clips change this property, such as two for `scale`. Empty if the property is unknown.
    static List<const ClipChannel*> Of(std::string_view property);
    bool Switches() const { return mode >= Mode::Active; }
    // Whether both channels change the same number. For instance, `scaleX` and the first number of `scale` are both the horizontal scale.
    bool IsSameAs(const ClipChannel& other) const { return set == other.set && mode == other.mode && holder == other.holder; }
};

struct ClipKey {
    double time = 0;
    float value = 0;
    Ease ease = Ease::Linear;
    std::string text;
};

struct ClipTrack {
    std::string path, property;
    const ClipChannel* channel = nullptr;
    List<ClipKey> keys;
};

// One of the clips that a line such as "rise + glow:0.5 > fade" combines: a clip's `name`, or `data` if it is written in place.
struct ClipPart {
    std::string name, path;
    Ptr<ClipData> data;
    double seconds = 0; // 0 keeps the clip's own length
    bool waits = false; // starts only after all parts before it have ended
};

struct ClipData {
    static Ptr<ClipData> Decode(std::string_view id, const struct ResourceBytes& bytes);
    static constexpr const char* ResourceKind = Clip::Kind;

    List<ClipTrack> tracks;
    List<ClipCue> cues;
    List<ClipPart> parts;
    double length = 0; // the least length; keys, cues and parts can make the clip longer
    bool loops = false;
    JsonValue source;
};

}
