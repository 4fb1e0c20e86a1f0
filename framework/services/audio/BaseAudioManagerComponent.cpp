/*
 * Checks the mixer groups set on the component and turns their names into the groups that the
 * audio service asks for by channel type. `IsValidComponent` checks that the mixer is there and
 * the number of entries is right, and `OnComponentReady` looks up each name in the mixer.
 */
#include "framework/services/audio/BaseAudioManagerComponent.h"
#include "engine/audio/AudioMixer.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseAudioManagerComponent)

namespace {

// Uses the value of UI as the count, which is right only while None is 0, UI is last and the
// values have no gaps.
constexpr int ChannelCount = int(AudioChannelTypeEnum::UI);
constexpr const char* InvalidGroups = "Invalid mixerGroups, the dictionary must have a corresponding group for each AudioTypeEnum except "
                                      "AudioTypeEnum.None and should not contain duplicates";

}

bool BaseAudioManagerComponent::IsValidComponent() {
    if (!audioMixer || inspectorMixerGroups.IsEmpty())
        GameEngine::LogError("Invalid component [{0}], please validate all params", "Com.Velquor.Pelmont.BaseAudioManagerComponent");
    else if (inspectorMixerGroups.Count() != ChannelCount) GameEngine::LogError(InvalidGroups);
    else return true;
    return false;
}

void BaseAudioManagerComponent::OnComponentReady() {
    OwnerSceneObject().SetName("AudioManager");
    for (const auto& entry : inspectorMixerGroups) {
        const Ptr<AudioMixerGroup> group = audioMixer->FindGroup(entry.MixerGroup);
        // With None, unknown groups and repeated types ruled out, the right number of entries
        // means one group for each type. The first bad entry ends the loop, and the entries after
        // it get no group.
        if (entry.AudioType == AudioChannelTypeEnum::None || !group || mixerGroups.Contains(entry.AudioType))
            return GameEngine::LogError(InvalidGroups);
        mixerGroups.Set(entry.AudioType, group);
    }
}

Ptr<AudioMixerGroup> BaseAudioManagerComponent::GetAudioMixerGroupByAudioChannel(AudioChannelTypeEnum type) const {
    const auto* group = mixerGroups.Find(type);
    return group ? *group : nullptr;
}

}
