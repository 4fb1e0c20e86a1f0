#pragma once
#include "engine/animation/Clip.h"
#include "engine/animation/Ease.h"
#include "engine/core/JsonValue.h"

namespace Com::Velquor {

// One number of an object that clips can move. Vectors and colours are several of them, so that clips can overlap in part.
struct ClipChannel {
    enum class Holder : std::uint8_t { Object, Group, Graphic, Material, Image, Label };
    enum class Mode : std::uint8_t { Absolute, Factor, Offset, Active, Sprite, Text };

    const char* property;
    // Which component of the property's value it takes; `Whole` for a plain one.
    int component;
    Holder holder;
    Mode mode;
    float (*get)(Object& holder) = nullptr;
    void (*set)(Object& holder, float value) = nullptr;

    static constexpr int Whole = -1;
    // Empty for an unknown property.
    static List<const ClipChannel*> Of(std::string_view property);
    bool Switches() const { return mode >= Mode::Active; }
    // Whether both move the same number, as `scaleX` and the first half of `scale` do.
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

// An item of a line: a clip by name, or one written on the spot.
struct ClipPart {
    std::string name, path;
    Ptr<ClipData> data;
    double seconds = 0; // 0 keeps its own length
    bool waits = false; // for all before it
};

struct ClipData {
    static Ptr<ClipData> Decode(std::string_view id, const struct ResourceBytes& bytes);
    static constexpr const char* ResourceKind = Clip::Kind;

    List<ClipTrack> tracks;
    List<ClipCue> cues;
    List<ClipPart> parts;
    double length = 0; // at least this long
    bool loops = false;
    JsonValue source;
};

}
