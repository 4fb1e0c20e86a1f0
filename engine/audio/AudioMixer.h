#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor {

// Audio sources whose volume is set together.
struct AudioMixerGroup {
    static constexpr float Silence = -80;

    std::string name;
    float decibels = 0;

    float Gain() const;
};

// The groups that a game's sounds are mixed in. Each has a parameter in decibels: "Volume_" and its name.
class AudioMixer : public Component {
public:
    static constexpr std::string_view VolumePrefix = "Volume_";

    // Empty if there is no group of that name.
    Ptr<AudioMixerGroup> FindGroup(std::string_view name);
    bool SetFloat(std::string_view parameter, float decibels);
    std::optional<float> GetFloat(std::string_view parameter);

private:
    Ptr<AudioMixerGroup> GroupOfParameter(std::string_view parameter);

    List<Ptr<AudioMixerGroup>> made;
    List<std::string> groups;

    FIELDS(AudioMixer, Component, groups)
};

}
