#pragma once
#include "engine/scene/Component.h"
#include "framework/services/audio/IAudioClip.h"

namespace Com::Velquor {
class AudioSource;
struct AudioMixerGroup;
}

namespace Com::Velquor::Pelmont {

// One kind of sound, such as music or effects. It has its own volume, and its own limit of sounds at the same time.
class IAudioChannel {
public:
    virtual ~IAudioChannel() = default;

    virtual AudioChannelTypeEnum ChannelType() const = 0;
    virtual bool IsMuted() const = 0;
    virtual void SetIsMuted(bool value) = 0;
    virtual const Ptr<AudioMixerGroup>& MixerGroup() const = 0;
    virtual int NumOfConcurrentClips() const = 0;
    virtual std::string GetCurrentAudioStatusReport() const = 0;
    virtual void Destroy() = 0;

    // Starts the sound. Returns false if that is refused, and also if the sound starts later, once its data has loaded.
    virtual bool Play(const Ptr<IAudioClip>& clip, float fadeInTime = 0) = 0;
    virtual void Stop(const IAudioClip& clip, float fadeOutTime = 0) = 0;
    virtual void RewindClip(const IAudioClip& clip) = 0;
    virtual void ChangeClipVolume(const IAudioClip& clip, float volume, float fadeTime = 0) = 0;
    virtual void ChangeClipPitch(const IAudioClip& clip, float pitch, float fadeTime = 0) = 0;
    virtual void ToggleMute(const std::string& audioId, bool isMuted, bool allSounds = true) = 0;
    virtual void StopAll(float fadeOutTime = 0) = 0;
    // The ids of the sounds that play. An id is listed once for each source that plays it.
    virtual List<std::string> GetCurrentPlayingAudio() const = 0;
    // In decibels.
    virtual void SetVolume(float volume) = 0;
    virtual float GetVolume() const = 0;
};

// A volume that rises from silence or falls to it.
struct BaseFadingClipInfo {
    float FadeInterval = 0; // how much the volume changes in a second; negative if it falls
    float TargetVolume = 0;

    bool IsFadingIn() const { return FadeInterval > 0; }
    bool IsFadingOut() const { return FadeInterval < 0; }
};

// Stands on each AudioSource's object, and knows the clip that the source plays. It keeps the clip until the event for the clip's end was
// raised.
class AudioClipTracker : public Component {
public:
    Ref<AudioSource> Source;
    Ptr<IAudioClip> AudioClip;
    BaseFadingClipInfo Fade;

    FIELDS(AudioClipTracker, Component)
};

// A channel with a small pool of audio sources, which are created when they are needed. It never takes a source from a sound that is
// playing, and reports the start and the end of each sound once.
class BaseAudioChannel : public Object, public IAudioChannel {
public:
    static constexpr const char* SceneObjectNamePrefix = "audioSource_";

    // If `numOfConcurrentClips` is below 1 or `mixerGroup` is empty, that is logged, and the channel refuses every sound.
    BaseAudioChannel(AudioChannelTypeEnum channelType, int numOfConcurrentClips, Ptr<AudioMixerGroup> mixerGroup, Ref<SceneObject> parent);

    AudioChannelTypeEnum ChannelType() const override { return channelType; }
    bool IsMuted() const override { return isMuted; }
    void SetIsMuted(bool value) override;
    const Ptr<AudioMixerGroup>& MixerGroup() const override { return mixerGroup; }
    int NumOfConcurrentClips() const override { return numOfConcurrentClips; }
    Ref<SceneObject> AudioSourceParentTransform() const { return parent; }
    std::string GetCurrentAudioStatusReport() const override;
    void Destroy() override;

    bool Play(const Ptr<IAudioClip>& clip, float fadeInTime = 0) override;
    void Stop(const IAudioClip& clip, float fadeOutTime = 0) override;
    void RewindClip(const IAudioClip& clip) override;
    void ChangeClipVolume(const IAudioClip& clip, float volume, float fadeTime = 0) override;
    void ChangeClipPitch(const IAudioClip& clip, float pitch, float fadeTime = 0) override;
    void ToggleMute(const std::string& audioId, bool mutes, bool allSounds = true) override;
    void StopAll(float fadeOutTime = 0) override;
    List<std::string> GetCurrentPlayingAudio() const override;
    void SetVolume(float volume) override;
    float GetVolume() const override;

protected:
    void OnCreated() override;
    virtual Ref<AudioClipTracker> GetAvailableAudioSource(const IAudioClip& clip);
    virtual void OnClipLoaded(IAudioClip& clip);
    virtual void FadeAudio(float seconds);

private:
    struct WaitingPlay {
        Ptr<IAudioClip> clip;
        float fadeInTime;
    };

    void CheckPlayingAudio(float seconds);
    Ref<AudioClipTracker> FirstPlaying(const std::string& audioId) const;
    void DropWaitingPlays(const std::string& audioId);
    std::string DescribeSources(std::string_view prefix) const;

    AudioChannelTypeEnum channelType;
    int numOfConcurrentClips;
    Ptr<AudioMixerGroup> mixerGroup;
    Ref<SceneObject> parent;
    bool isMuted = false;
    float preMuteVolume = 0;
    List<Ref<AudioClipTracker>> audioSourcesList; // the least recently started first
    List<WaitingPlay> clipsWaitingOnLoad;
};

}
