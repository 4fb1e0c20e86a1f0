#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/services/IGameService.h"
#include "framework/services/audio/IAudioManager.h"

namespace Com::Velquor::Pelmont {

class BaseAssetEvent;
class BaseAudioEvent;
class IAudioChannel;
class IAudioManagerComponent;

// The audio service. It keeps the player's choices of volume and mute on the device.
class BaseAudioManager : public Object, public virtual IGameService, public IAudioManager {
public:
    // How many sounds each channel plays at once.
    using Concurrency = Dictionary<AudioChannelTypeEnum, int>;

    static constexpr float MuteVolumeValue = -80, MinVolumeValue = -30, MaxVolumeValue = 10;
    static constexpr const char* VolumeProperyPrefix = "Volume_";
    static constexpr const char* PlayerMutePropertyPrefix = "Mute_";

    // The usual numbers of sounds at once: Ambience 5, GamePlay 5, Music 12, Narration 1, SFX 30, UI 10.
    static Concurrency UsualConcurrency();

    explicit BaseAudioManager(std::string audioManagerAssetId = "AudioManager", Concurrency concurrencySettings = UsualConcurrency());

    std::string ServiceReport() const override;
    void Destroy() override;

    bool IsAudioSuspended() const override { return isAudioSuspended; }
    const std::optional<Channels>& LastMixerState() const override { return lastMixerState; }
    bool AreAllAudioChannelsMuted() const override;
    bool IsChannelMuted(AudioChannelTypeEnum channelType) const override;

    void ChangeMusicLoop(const std::string& audioId, float crossFade = 0.5f) override;
    bool Play(const std::string& audioId, float fadeInTime = 0) override;
    bool Play(const Ptr<IAudioClip>& clipInfo, float fadeInTime = 0) override;
    bool Stop(const std::string& audioId, float fadeOutTime = 0) override;
    void Rewind(const std::string& audioId) override;
    bool IsClipPlaying(AudioChannelTypeEnum channelType, const std::string& audioId) const override;
    bool ChangeClipVolume(const std::string& audioId, float volume, float fadeTime = 0) override;
    bool ChangeClipPitch(const std::string& audioId, float pitch, float fadeTime = 0) override;
    void ToggleMute(const std::string& audioId, bool isMuted, bool allSounds = true) override;
    void StopAllChannelAudio(AudioChannelTypeEnum channelType, float fadeOutTime = 0) override;

    void RecallLastMixerState() override;
    void SuspendAudio() override;
    void ResumeAudio() override;
    void ToggleChannelMute(bool isMuted, AudioChannelTypeEnum channelType, bool saveToPlayerState = true) override;
    Channels ToggleMuteAllChannels(bool isMuted, bool saveMixerState = true, const Channels& excludeChannels = {},
                                   bool saveToPlayerState = false) override;
    void SetChannelVolume(AudioChannelTypeEnum channelType, float volume, bool saveToPlayerState = true) override;
    float GetChannelVolume(AudioChannelTypeEnum channelType) const override;

protected:
    void OnCreated() override;
    // Returns the id of the sound that is played when `audioId` is asked for. Override it to replace sounds, for instance by a machine's
    // own versions.
    virtual std::string RecordingOf(const std::string& audioId) const { return audioId; }
    virtual void OnPlayAudioRequestEvent(const BaseAudioEvent& event);
    // Empty if the constructor's settings didn't list this channel.
    virtual Ptr<IAudioChannel> GetAudioChannel(AudioChannelTypeEnum channelType) const;

private:
    void ApplyPlayerPrefrences(float);
    void OnAssetDestroyedEvent(const BaseAssetEvent& event);
    Ptr<IAudioClip> ClipOf(const std::string& audioId);
    Ptr<IAudioChannel> ChannelOf(const IAudioClip& clip, std::string_view doing = "playing") const;
    Ptr<IAudioChannel> RequireChannel(AudioChannelTypeEnum channelType) const;
    template <class Action> bool WithCachedClip(const std::string& audioId, Action action, std::string_view doing = "playing");

    std::string audioManagerAssetId;
    Concurrency concurrencySettings;
    Ref<IAudioManagerComponent> audioManagerComponent;
    Dictionary<AudioChannelTypeEnum, Ptr<IAudioChannel>> audioChannelsDic;
    Ptr<IAudioChannel> standInChannel; // silent; plays the sounds that have no channel, so that their start and end are reported
    // The clips of all sounds that were played, by the ids of their recordings (see `RecordingOf`).
    Dictionary<std::string, Ptr<IAudioClip>> cachedAudioClipsDic;
    std::optional<Channels> lastMixerState;
    bool isAudioSuspended = false;
};

}
