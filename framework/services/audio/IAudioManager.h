#pragma once
#include "engine/core/List.h"
#include "framework/services/audio/AudioChannelTypeEnum.h"
#include <optional>
#include <string>

namespace Com::Velquor::Pelmont {

class IAudioClip;

// Plays, stops, fades and mutes sounds by their asset id. Times are seconds, a sound's volume goes from 0 to 1, a channel's is in decibels.
// Views mostly go through AudioUtils.
class IAudioManager {
public:
    using Channels = List<AudioChannelTypeEnum>;

    virtual ~IAudioManager() = default;

    virtual bool IsAudioSuspended() const = 0;
    // The channels that were audible before the latest call of ToggleMuteAllChannels with `saveMixerState`. RecallLastMixerState makes just
    // these audible again.
    virtual const std::optional<Channels>& LastMixerState() const = 0;
    virtual bool AreAllAudioChannelsMuted() const = 0;
    virtual bool IsChannelMuted(AudioChannelTypeEnum channelType) const = 0;

    virtual void ChangeMusicLoop(const std::string& audioId, float crossFade = 0.5f) = 0;
    // Plays a sound. Returns false if the sound doesn't start at once. It starts later if its data is still loading, and not at all if the
    // audio is suspended or too many sounds are playing.
    virtual bool Play(const std::string& audioId, float fadeInTime = 0) = 0;
    virtual bool Play(const Ptr<IAudioClip>& clipInfo, float fadeInTime = 0) = 0;
    // Stop, ChangeClipVolume and ChangeClipPitch act on the oldest playing instance. Their result says nothing: it is always false.
    virtual bool Stop(const std::string& audioId, float fadeOutTime = 0) = 0;
    virtual void Rewind(const std::string& audioId) = 0;
    virtual bool IsClipPlaying(AudioChannelTypeEnum channelType, const std::string& audioId) const = 0;
    virtual bool ChangeClipVolume(const std::string& audioId, float volume, float fadeTime = 0) = 0;
    virtual bool ChangeClipPitch(const std::string& audioId, float pitch, float fadeTime = 0) = 0;
    virtual void ToggleMute(const std::string& audioId, bool isMuted, bool allSounds = true) = 0;
    virtual void StopAllChannelAudio(AudioChannelTypeEnum channelType, float fadeOutTime = 0) = 0;

    virtual void RecallLastMixerState() = 0;
    // Refuses new sounds, while those that play go on.
    virtual void SuspendAudio() = 0;
    virtual void ResumeAudio() = 0;
    virtual void ToggleChannelMute(bool isMuted, AudioChannelTypeEnum channelType, bool saveToPlayerState = true) = 0;
    // Returns the channels that were audible before.
    virtual Channels ToggleMuteAllChannels(bool isMuted, bool saveMixerState = true, const Channels& excludeChannels = {},
                                           bool saveToPlayerState = false) = 0;
    virtual void SetChannelVolume(AudioChannelTypeEnum channelType, float volume, bool saveToPlayerState = true) = 0;
    virtual float GetChannelVolume(AudioChannelTypeEnum channelType) const = 0;
};

}
