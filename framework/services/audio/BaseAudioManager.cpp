/*
 * Routes each request for a sound to the channel of the sound's type. An id is first turned into a
 * clip, which is cached under its recording's id, and the clip's type then picks the channel.
 * Creation builds the channels from the scene component and registers the listeners, and `Destroy`
 * undoes both. The cache also serves the calls that stop, rewind or change a sound, so these reach
 * only sounds that were asked for by id. Mute and volume act on whole channels and can be stored
 * in the preferences.
 */
#include "framework/services/audio/BaseAudioManager.h"
#include "engine/audio/AudioMixer.h"
#include "engine/platform/Preferences.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/BaseAssetEvent.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/BaseAudioChannel.h"
#include "framework/services/audio/BaseAudioClip.h"
#include "framework/services/audio/BaseAudioEvent.h"
#include "framework/services/audio/BaseAudioManagerComponent.h"

namespace Com::Velquor::Pelmont {
namespace {

constexpr int StandInsAtOnce = 30;

// The stored choice hangs on the name of the mixer group: a group named "Music" gives "Mute_Music"
// and "Volume_Music". If a group is renamed, the player's earlier choice for it is no longer
// found.
std::string MuteKey(const IAudioChannel& channel) { return BaseAudioManager::PlayerMutePropertyPrefix + channel.MixerGroup()->name; }
std::string VolumeKey(const IAudioChannel& channel) { return BaseAudioManager::VolumeProperyPrefix + channel.MixerGroup()->name; }

}

BaseAudioManager::Concurrency BaseAudioManager::UsualConcurrency() {
    using enum AudioChannelTypeEnum;
    return {{Ambience, 5}, {GamePlay, 5}, {Music, 12}, {Narration, 1}, {SFX, 30}, {UI, 10}};
}

BaseAudioManager::BaseAudioManager(std::string audioManagerAssetId, Concurrency concurrencySettings)
    : audioManagerAssetId(std::move(audioManagerAssetId)), concurrencySettings(std::move(concurrencySettings)) {}

void BaseAudioManager::OnCreated() {
    if (audioManagerAssetId.empty()) return GameEngine::LogMissingArgument("audioManagerAssetId");
    if (concurrencySettings.Count() == 0)
        return GameEngine::LogError(
            "Invalid concurrencySettings, please make sure the concurrencySettings is not null and contains at least one entry.");
    audioManagerComponent =
        GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<IAudioManagerComponent>(audioManagerAssetId);
    if (!audioManagerComponent)
        return GameEngine::LogError(
            "Could not find <IAudioManagerComponent> on the loaded template [{0}], please make sure you are passing the correct template.",
            audioManagerAssetId);

    const Ref<SceneObject> parent = audioManagerComponent->AudioParentTransform();
    for (const auto& [type, count] : concurrencySettings)
        audioChannelsDic.Set(type,
                             Create<BaseAudioChannel>(type, count, audioManagerComponent->GetAudioMixerGroupByAudioChannel(type), parent));
    // Kept out of `audioChannelsDic`, so the loops that mute channels, report on them or apply
    // preferences don't reach it. Its own group has the mute level of -80 decibels.
    standInChannel = Create<BaseAudioChannel>(AudioChannelTypeEnum::None, StandInsAtOnce,
                                              Create<AudioMixerGroup>(AudioMixerGroup{"None", MuteVolumeValue}), parent);

    GameEngine::AddEventListener(BaseAudioEvent::RequestPlayAudio, {this, &BaseAudioManager::OnPlayAudioRequestEvent});
    GameEngine::AddEventListener(BaseAssetEvent::OnAssetDestroyed, {this, &BaseAudioManager::OnAssetDestroyedEvent});
    // The stored preferences are applied in the first late update, not here. The handler removes
    // itself, so it runs once.
    GameEngine::AddOnLateUpdateListener({this, &BaseAudioManager::ApplyPlayerPrefrences});
}

void BaseAudioManager::Destroy() {
    if (!standInChannel) return;
    // Comes first, so that a sound asked for while the channels are being destroyed is refused.
    SuspendAudio();
    GameEngine::RemoveEventListener(BaseAudioEvent::RequestPlayAudio, {this, &BaseAudioManager::OnPlayAudioRequestEvent});
    GameEngine::RemoveEventListener(BaseAssetEvent::OnAssetDestroyed, {this, &BaseAudioManager::OnAssetDestroyedEvent});
    // Matters only if the service is destroyed before its first late update. Later the handler has
    // already removed itself.
    GameEngine::RemoveOnLateUpdateListener({this, &BaseAudioManager::ApplyPlayerPrefrences});
    for (const auto& [type, channel] : audioChannelsDic) channel->Destroy();
    audioChannelsDic.Clear();
    // The member is emptied before the channel is destroyed, so a nested or repeated call of
    // `Destroy` returns at its first check.
    std::exchange(standInChannel, nullptr)->Destroy();
    cachedAudioClipsDic.Clear();
    if (const auto component = std::exchange(audioManagerComponent, nullptr)) component->Destroy();
}

void BaseAudioManager::ApplyPlayerPrefrences(float) {
    GameEngine::RemoveOnLateUpdateListener({this, &BaseAudioManager::ApplyPlayerPrefrences});
    // A channel without a stored value keeps the volume or mute state it was created with.
    for (const auto& [type, channel] : audioChannelsDic) {
        // Sets the volume before it mutes the channel, as this is the volume that the channel returns to.
        if (const auto volume = Preferences::GetFloat(VolumeKey(*channel))) channel->SetVolume(*volume);
        if (const auto isMuted = Preferences::GetBool(MuteKey(*channel))) channel->SetIsMuted(*isMuted);
    }
}

Ptr<IAudioChannel> BaseAudioManager::GetAudioChannel(AudioChannelTypeEnum channelType) const {
    const auto* channel = audioChannelsDic.Find(channelType);
    return channel ? *channel : nullptr;
}

Ptr<IAudioChannel> BaseAudioManager::RequireChannel(AudioChannelTypeEnum channelType) const {
    Ptr<IAudioChannel> channel = GetAudioChannel(channelType);
    if (!channel) GameEngine::LogError("Could not find a corresponding channel for channel type [{0}]", channelType);
    return channel;
}

Ptr<IAudioChannel> BaseAudioManager::ChannelOf(const IAudioClip& clip, std::string_view doing) const {
    if (Ptr<IAudioChannel> channel = GetAudioChannel(clip.ChannelType())) return channel;
    GameEngine::LogError("Could not find a corresponding audio group for audio type [{0}] aborting {1} audio clip", clip.ChannelType(),
                         doing);
    // Null only if creation stopped early or the service was destroyed, which is why the callers
    // still test the result.
    return standInChannel;
}

Ptr<IAudioClip> BaseAudioManager::ClipOf(const std::string& audioId) {
    // The clip keeps `audioId` as its own id but is stored under the recording. If `RecordingOf`
    // turns "win" into "win_b", the clip's id is "win" and its key is "win_b", which is also the
    // asset it loads.
    const std::string recording = RecordingOf(audioId);
    if (const auto* cached = cachedAudioClipsDic.Find(recording)) return *cached;
    const Ptr<IAudioClip> clip = Create<BaseAudioClip>(audioId, recording);
    // `Play` refuses an empty id earlier, but `ChangeMusicLoop` can pass one on. Such a clip isn't
    // stored, so each request makes a new one.
    if (!audioId.empty()) cachedAudioClipsDic.Set(recording, clip);
    return clip;
}

// Calls `action` with the sound's clip. False if the sound was never played.
template <class Action> bool BaseAudioManager::WithCachedClip(const std::string& audioId, Action action, std::string_view doing) {
    const auto* cached = cachedAudioClipsDic.Find(RecordingOf(audioId));
    // If the sound was started before the player entered a machine with its own version of it, its clip is stored under `audioId` itself.
    if (!cached) cached = cachedAudioClipsDic.Find(audioId);
    if (!cached) return false;
    // `cached` points into the dictionary, so the pointer to the clip is copied out before
    // `action` runs. The entry may then be removed in the meantime.
    const Ptr<IAudioClip> clip = *cached;
    if (const auto channel = ChannelOf(*clip, doing)) action(*channel, *clip);
    // True means that the clip was found, even if there was no channel to act on.
    return true;
}

bool BaseAudioManager::Play(const std::string& audioId, float fadeInTime) {
    // `ClipOf` runs before the check for suspended audio, so even a refused request creates the
    // clip and starts its load.
    if (!audioId.empty()) return Play(ClipOf(audioId), fadeInTime);
    GameEngine::LogError("Audio ID should not be null, aborting audio play request.");
    return false;
}

bool BaseAudioManager::Play(const Ptr<IAudioClip>& clipInfo, float fadeInTime) {
    // Requests by id, by event, from `Rewind` and from `ChangeMusicLoop` all come through this
    // overload, so this one check is enough to refuse new sounds.
    if (isAudioSuspended) return false;
    if (!clipInfo) {
        GameEngine::LogMissingArgument("clipInfo");
        return false;
    }
    const auto channel = ChannelOf(*clipInfo);
    return channel && channel->Play(clipInfo, fadeInTime);
}

void BaseAudioManager::ChangeMusicLoop(const std::string& audioId, float crossFade) {
    const Ptr<IAudioClip> clip = ClipOf(audioId);
    // Tests the channel type only. Whether the clip loops isn't checked.
    if (clip->ChannelType() != AudioChannelTypeEnum::Music)
        return GameEngine::LogWarning("New audio ID is not a music loop, aborting ChangeMusicLoop function.");
    if (const auto music = GetAudioChannel(AudioChannelTypeEnum::Music)) {
        // The old music must be stopped before the new clip is played, or `StopAll` would stop the
        // new one too. Both get the same time, so one fades out while the other fades in.
        music->StopAll(crossFade);
        Play(clip, crossFade);
    }
}

bool BaseAudioManager::Stop(const std::string& audioId, float fadeOutTime) {
    WithCachedClip(audioId, [&](auto& channel, auto& clip) { channel.Stop(clip, fadeOutTime); });
    return false;
}

void BaseAudioManager::Rewind(const std::string& audioId) {
    // A sound that isn't in the cache has nothing to rewind, so it is played from its start
    // instead.
    if (!WithCachedClip(
            audioId, [](auto& channel, auto& clip) { channel.RewindClip(clip); }, "rewinding"))
        Play(audioId);
}

bool BaseAudioManager::ChangeClipVolume(const std::string& audioId, float volume, float fadeTime) {
    WithCachedClip(audioId, [&](auto& channel, auto& clip) { channel.ChangeClipVolume(clip, volume, fadeTime); });
    return false;
}

bool BaseAudioManager::ChangeClipPitch(const std::string& audioId, float pitch, float fadeTime) {
    WithCachedClip(audioId, [&](auto& channel, auto& clip) { channel.ChangeClipPitch(clip, pitch, fadeTime); });
    return false;
}

void BaseAudioManager::ToggleMute(const std::string& audioId, bool isMuted, bool allSounds) {
    // The clip serves only to find the channel, which gets the id and `allSounds` and decides
    // which instances to mute.
    WithCachedClip(audioId, [&](auto& channel, auto&) { channel.ToggleMute(audioId, isMuted, allSounds); });
}

bool BaseAudioManager::IsClipPlaying(AudioChannelTypeEnum channelType, const std::string& audioId) const {
    const auto channel = RequireChannel(channelType);
    // Searches for `audioId` as given, without going through `RecordingOf`. A missing channel is
    // logged and counts as not playing.
    return channel && channel->GetCurrentPlayingAudio().Contains(audioId);
}

void BaseAudioManager::StopAllChannelAudio(AudioChannelTypeEnum channelType, float fadeOutTime) {
    if (const auto channel = GetAudioChannel(channelType)) channel->StopAll(fadeOutTime);
}

void BaseAudioManager::SuspendAudio() { isAudioSuspended = true; }

void BaseAudioManager::ResumeAudio() { isAudioSuspended = false; }

bool BaseAudioManager::IsChannelMuted(AudioChannelTypeEnum channelType) const {
    const auto channel = RequireChannel(channelType);
    // A missing channel is logged and reported as not muted.
    return channel && channel->IsMuted();
}

bool BaseAudioManager::AreAllAudioChannelsMuted() const {
    for (const auto& [type, channel] : audioChannelsDic)
        if (!channel->IsMuted()) return false;
    return true;
}

void BaseAudioManager::ToggleChannelMute(bool isMuted, AudioChannelTypeEnum channelType, bool saveToPlayerState) {
    const auto channel = RequireChannel(channelType);
    if (!channel) return;
    // Saved only when asked for, so a temporary mute can leave the player's own choice as it is.
    if (saveToPlayerState) Preferences::SetBool(MuteKey(*channel), isMuted);
    channel->SetIsMuted(isMuted);
}

IAudioManager::Channels BaseAudioManager::ToggleMuteAllChannels(bool isMuted, bool saveMixerState, const Channels& excludeChannels,
                                                                bool saveToPlayerState) {
    Channels audible;
    for (const auto& [type, channel] : audioChannelsDic) {
        // Must be read before the channel is toggled below. Excluded channels are recorded too: if
        // Music and SFX are audible, UI is muted and Music is excluded from a mute, the result is
        // Music and SFX. `RecallLastMixerState` then makes both audible and keeps UI muted.
        if (!channel->IsMuted()) audible.Add(type);
        if (!excludeChannels.Contains(type)) ToggleChannelMute(isMuted, type, saveToPlayerState);
    }
    // Replaces the state saved before. For a mute inside another mute, pass false for
    // `saveMixerState` to keep the outer state.
    if (saveMixerState) lastMixerState = audible;
    return audible;
}

void BaseAudioManager::RecallLastMixerState() {
    // Nothing happens until a state has been saved. The state isn't used up, so it can be recalled
    // again, and the stored preferences stay unchanged.
    if (!lastMixerState) return;
    for (const auto& [type, channel] : audioChannelsDic) channel->SetIsMuted(!lastMixerState->Contains(type));
}

void BaseAudioManager::SetChannelVolume(AudioChannelTypeEnum channelType, float volume, bool saveToPlayerState) {
    const auto channel = RequireChannel(channelType);
    if (!channel) return;
    // The volume is stored and passed on as given, in decibels. No range is applied here.
    if (saveToPlayerState) Preferences::SetFloat(VolumeKey(*channel), volume);
    channel->SetVolume(volume);
}

float BaseAudioManager::GetChannelVolume(AudioChannelTypeEnum channelType) const {
    const auto channel = RequireChannel(channelType);
    // 0 is also a real level in decibels, so only the logged error tells a missing channel apart.
    return channel ? channel->GetVolume() : 0;
}

void BaseAudioManager::OnPlayAudioRequestEvent(const BaseAudioEvent& event) {
    // An event without a clip is dropped silently, whereas `Play` would log an error.
    if (event.Clip()) Play(event.Clip(), event.FadeInTime);
}

void BaseAudioManager::OnAssetDestroyedEvent(const BaseAssetEvent& event) {
    // The cache keys are the ids under which clips load their assets, so an asset's id finds its
    // clip directly. The clip is destroyed and then forgotten, so the next request creates a new
    // one and loads the data again.
    if (const auto* clip = cachedAudioClipsDic.Find(event.AssetId)) (*clip)->Destroy();
    cachedAudioClipsDic.Remove(event.AssetId);
}

std::string BaseAudioManager::ServiceReport() const {
    std::string report = "--------------------- BaseAudioManager Service Report Start ---------------------\n------- Channels Report\n";
    for (const auto& [type, channel] : audioChannelsDic) report += "--> " + channel->GetCurrentAudioStatusReport() + "\n";
    report += "\n\n------- Cache Report\n";
    for (const auto& [id, clip] : cachedAudioClipsDic) report += "--> " + id + "\n";
    return report + "--------------------- BaseAudioManager Service Report End ---------------------\n";
}

}
