/*
 * Gives the audio service access to the mixer and to the scene object that its channels are placed
 * under. The service works through the interface alone, while the component behind it holds the
 * configured list and the dictionary made from it.
 */
#pragma once
#include "framework/services/audio/AudioChannelTypeEnum.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class AudioMixer;
struct AudioMixerGroup;
}

namespace Com::Velquor::Pelmont {

// The audio service's place in the scene: the mixer, its group for each channel, and the parent of all sources.
class IAudioManagerComponent {
public:
    using Groups = Dictionary<AudioChannelTypeEnum, Ptr<AudioMixerGroup>>;

    virtual ~IAudioManagerComponent() = default;

    virtual Ref<AudioMixer> MasterMixer() const = 0;
    virtual const Groups& MixerGroups() const = 0;
    virtual Ref<SceneObject> AudioParentTransform() = 0;
    // Null if the channel has no mixer group.
    virtual Ptr<AudioMixerGroup> GetAudioMixerGroupByAudioChannel(AudioChannelTypeEnum type) const = 0;
    // Part of the interface because the service destroys the component without knowing its class.
    virtual void Destroy() = 0;
};

// Pairs a channel type with the name of its group in the mixer. An entry left at None is rejected
// when the component gets ready.
struct BaseMixerGroupDictionaryEntry {
    AudioChannelTypeEnum AudioType = AudioChannelTypeEnum::None;
    std::string MixerGroup;

    FIELDS(BaseMixerGroupDictionaryEntry, void, AudioType, MixerGroup)
};

class BaseAudioManagerComponent : public BaseViewComponent, public IAudioManagerComponent {
public:
    bool IsValidComponent() override;

    Ref<AudioMixer> MasterMixer() const override { return audioMixer; }
    const Groups& MixerGroups() const override { return mixerGroups; }
    Ref<SceneObject> AudioParentTransform() override { return &OwnerSceneObject(); }
    Ptr<AudioMixerGroup> GetAudioMixerGroupByAudioChannel(AudioChannelTypeEnum type) const override;
    // Joins the interface's function to the view component's, so a call through either one
    // destroys the component.
    void Destroy() override { BaseViewComponent::Destroy(); }

protected:
    void OnComponentReady() override;

private:
    // Empty until `OnComponentReady` has run. It is worked out from the two fields below, and
    // isn't listed in `FIELDS`.
    Groups mixerGroups;

    Ref<AudioMixer> audioMixer;
    List<BaseMixerGroupDictionaryEntry> inspectorMixerGroups;

    FIELDS(BaseAudioManagerComponent, BaseViewComponent, audioMixer, inspectorMixerGroups)
};

}
