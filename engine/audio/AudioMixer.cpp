/*
 * Keeps the volumes of named groups of sounds in decibels, set and read through text parameters,
 * and turns them into gain factors.
 */
#include "engine/audio/AudioMixer.h"
#include <cmath>

namespace Com::Velquor {

COMPONENT(AudioMixer)

float AudioMixerGroup::Gain() const {
    constexpr float Loudest = 20;
    // 0 dB gives 1, 20 dB and more give 10, and -80 dB or less gives 0.
    return decibels > Silence ? std::pow(10.0f, std::min(decibels, Loudest) / 20) : 0;
}

// Makes the groups on the first call and then returns the same objects, so a volume set later
// reaches every holder.
Ptr<AudioMixerGroup> AudioMixer::FindGroup(std::string_view name) {
    while (made.Count() < groups.Count()) made.Add(Create<AudioMixerGroup>(AudioMixerGroup{groups[made.Count()]}));
    return made.Find([&](const Ptr<AudioMixerGroup>& group) { return group->name == name; });
}

Ptr<AudioMixerGroup> AudioMixer::GroupOfParameter(std::string_view parameter) {
    return parameter.starts_with(VolumePrefix) ? FindGroup(parameter.substr(VolumePrefix.size())) : nullptr;
}

bool AudioMixer::SetFloat(std::string_view parameter, float decibels) {
    const Ptr<AudioMixerGroup> group = GroupOfParameter(parameter);
    if (group) group->decibels = decibels;
    return bool(group);
}

std::optional<float> AudioMixer::GetFloat(std::string_view parameter) {
    const Ptr<AudioMixerGroup> group = GroupOfParameter(parameter);
    return group ? std::optional(group->decibels) : std::nullopt;
}

}
