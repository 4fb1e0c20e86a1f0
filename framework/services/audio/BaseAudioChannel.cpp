#include "framework/services/audio/BaseAudioChannel.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/BaseAudioEvent.h"
#include <algorithm>

namespace Com::Velquor::Pelmont {

COMPONENT(AudioClipTracker)

namespace {

bool IsPlaying(const Ref<AudioClipTracker>& tracker) { return tracker && tracker->AudioClip && tracker->Source->IsPlaying(); }
bool Plays(const Ref<AudioClipTracker>& tracker, const std::string& id) { return IsPlaying(tracker) && tracker->AudioClip->Id() == id; }

void FadeOut(AudioClipTracker& tracker, float seconds) {
    Tween::KillAllOf(*tracker.Source);
    if (seconds > 0 && tracker.Source->Volume() > 0) tracker.Fade = {-tracker.Source->Volume() / seconds, 0};
    else tracker.Source->Stop();
}

}

BaseAudioChannel::BaseAudioChannel(AudioChannelTypeEnum channelType, int numOfConcurrentClips, Ptr<AudioMixerGroup> mixerGroup,
                                   Ref<SceneObject> parent)
    : channelType(channelType), numOfConcurrentClips(numOfConcurrentClips), mixerGroup(std::move(mixerGroup)), parent(std::move(parent)) {}

void BaseAudioChannel::OnCreated() {
    if (numOfConcurrentClips <= 0) GameEngine::LogError("BaseAudioChannel must be instantiated with a minimum of one clip capacity");
    else if (!mixerGroup) GameEngine::LogMissingArgument("mixerGroup");
    else return GameEngine::AddOnUpdateListener({this, &BaseAudioChannel::CheckPlayingAudio});

    numOfConcurrentClips = 0;
    if (!mixerGroup) mixerGroup = Create<AudioMixerGroup>(AudioMixerGroup{std::string(NameOf(channelType))});
}

void BaseAudioChannel::Destroy() {
    GameEngine::RemoveOnUpdateListener({this, &BaseAudioChannel::CheckPlayingAudio});
    StopAll();
    for (auto tracker : std::exchange(audioSourcesList, {}))
        if (tracker) tracker->OwnerSceneObject().Destroy();
    numOfConcurrentClips = 0;
}

// Mutes the channel, or restores its former volume. Ignores a repeated call, which would store silence as the former volume.
void BaseAudioChannel::SetIsMuted(bool value) {
    if (std::exchange(isMuted, value) == value) return;
    if (isMuted) preMuteVolume = GetVolume();
    SetVolume(isMuted ? AudioMixerGroup::Silence : preMuteVolume);
}

void BaseAudioChannel::SetVolume(float volume) { mixerGroup->decibels = volume; }
float BaseAudioChannel::GetVolume() const { return mixerGroup->decibels; }

Ref<AudioClipTracker> BaseAudioChannel::GetAvailableAudioSource(const IAudioClip& clip) {
    Ref<AudioClipTracker> tracker;
    if (audioSourcesList.Count() < numOfConcurrentClips && parent) {
        const Ref<SceneObject> object = SceneObject::Create(SceneObjectNamePrefix, parent);
        tracker = object->Add<AudioClipTracker>();
        tracker->Source = object->Add<AudioSource>();
        tracker->Source->SetGroup(mixerGroup);
    } else {
        const auto idle = std::ranges::find_if(audioSourcesList, [](const auto& each) { return each && !each->AudioClip; });
        if (idle == audioSourcesList.end()) return nullptr;
        tracker = *idle;
        audioSourcesList.Remove(tracker);
    }
    tracker->OwnerSceneObject().SetName(SceneObjectNamePrefix + clip.Id());
    audioSourcesList.Add(tracker);
    return tracker;
}

bool BaseAudioChannel::Play(const Ptr<IAudioClip>& clip, float fadeInTime) {
    if (!clip->AudioClip()) {
        clipsWaitingOnLoad.Add({clip, fadeInTime});
        clip->AddOnLoadListener({this, &BaseAudioChannel::OnClipLoaded});
        return false;
    }
    const Ref<AudioClipTracker> tracker = GetAvailableAudioSource(*clip);
    if (!tracker) {
        GameEngine::LogWarning("No available audio source for [{0}] please check the max limit for this channel type.  Current audio {1}",
                               channelType, DescribeSources(""));
        return false;
    }
    tracker->AudioClip = clip;
    tracker->Fade = fadeInTime > 0 ? BaseFadingClipInfo{clip->Volume() / fadeInTime, clip->Volume()} : BaseFadingClipInfo{};
    AudioSource& source = *tracker->Source;
    source.SetSound(clip->AudioClip());
    source.SetLoops(clip->Loop());
    source.SetVolume(fadeInTime > 0 ? 0 : clip->Volume());
    source.SetPitch(1);
    source.Play();
    GameEngine::Dispatch<BaseAudioEvent>(BaseAudioEvent::OnAudioPlayStarted, clip);
    return true;
}

void BaseAudioChannel::OnClipLoaded(IAudioClip& clip) {
    const auto isIt = [&](const WaitingPlay& waiting) { return waiting.clip.Get() == &clip; };
    // Searches the list anew after each start, as a listener may have stopped some of the sounds that wait.
    for (int at; clip.AudioClip() &&
                 (at = std::ranges::find_if(clipsWaitingOnLoad, isIt) - clipsWaitingOnLoad.begin()) < clipsWaitingOnLoad.Count();) {
        const WaitingPlay waiting = clipsWaitingOnLoad[at];
        clipsWaitingOnLoad.RemoveAt(at);
        Play(waiting.clip, waiting.fadeInTime);
    }
}

void BaseAudioChannel::DropWaitingPlays(const std::string& audioId) {
    for (int i = clipsWaitingOnLoad.Count() - 1; i >= 0; --i)
        if (clipsWaitingOnLoad[i].clip->Id() == audioId) clipsWaitingOnLoad.RemoveAt(i);
}

// The least recently started source that plays the sound. One that is fading out has already been stopped, so it comes last.
Ref<AudioClipTracker> BaseAudioChannel::FirstPlaying(const std::string& audioId) const {
    Ref<AudioClipTracker> leaving;
    for (const auto& tracker : audioSourcesList) {
        if (!Plays(tracker, audioId)) continue;
        if (!tracker->Fade.IsFadingOut()) return tracker;
        if (!leaving) leaving = tracker;
    }
    return leaving;
}

void BaseAudioChannel::Stop(const IAudioClip& clip, float fadeOutTime) {
    DropWaitingPlays(clip.Id());
    if (const auto tracker = FirstPlaying(clip.Id())) FadeOut(*tracker, fadeOutTime);
}

void BaseAudioChannel::StopAll(float fadeOutTime) {
    clipsWaitingOnLoad.Clear();
    for (const auto& tracker : audioSourcesList)
        if (IsPlaying(tracker)) FadeOut(*tracker, fadeOutTime);
}

void BaseAudioChannel::RewindClip(const IAudioClip& clip) {
    if (const auto tracker = FirstPlaying(clip.Id())) tracker->Source->Play();
}

void BaseAudioChannel::ChangeClipVolume(const IAudioClip& clip, float volume, float fadeTime) {
    DropWaitingPlays(clip.Id());
    const auto tracker = FirstPlaying(clip.Id());
    if (!tracker || tracker->Fade.IsFadingOut()) return;
    tracker->Fade = {};
    Tween::Volume(tracker->Source, volume, fadeTime);
}

void BaseAudioChannel::ChangeClipPitch(const IAudioClip& clip, float pitch, float fadeTime) {
    DropWaitingPlays(clip.Id());
    if (const auto tracker = FirstPlaying(clip.Id())) Tween::Pitch(tracker->Source, pitch, fadeTime);
}

void BaseAudioChannel::ToggleMute(const std::string& audioId, bool mutes, bool allSounds) {
    for (const auto& tracker : audioSourcesList) {
        if (!Plays(tracker, audioId)) continue;
        // A fade-out is never cancelled: a loop that was told to stop would play for ever.
        if (tracker->Fade.IsFadingIn()) tracker->Fade = {};
        if (mutes || !tracker->Fade.IsFadingOut()) tracker->Source->SetVolume(mutes ? 0 : tracker->AudioClip->Volume());
        if (!allSounds) return;
    }
}

List<std::string> BaseAudioChannel::GetCurrentPlayingAudio() const {
    List<std::string> ids;
    for (const auto& tracker : audioSourcesList)
        if (IsPlaying(tracker)) ids.Add(tracker->AudioClip->Id());
    return ids;
}

void BaseAudioChannel::FadeAudio(float seconds) {
    for (const auto& tracker : audioSourcesList) {
        if (!tracker || tracker->Fade.FadeInterval == 0 || !IsPlaying(tracker)) continue;
        const BaseFadingClipInfo fade = tracker->Fade;
        const float volume = tracker->Source->Volume() + fade.FadeInterval * seconds;
        const bool isThere = fade.IsFadingIn() ? volume >= fade.TargetVolume : volume <= fade.TargetVolume;
        tracker->Source->SetVolume(isThere ? fade.TargetVolume : volume);
        if (!isThere) continue;
        tracker->Fade = {};
        if (fade.IsFadingOut()) tracker->Source->Stop();
    }
}

void BaseAudioChannel::CheckPlayingAudio(float seconds) {
    const auto hasEnded = [](const auto& tracker) { return tracker && tracker->AudioClip && !tracker->Source->IsPlaying(); };
    for (const auto& tracker : audioSourcesList.Where(hasEnded)) {
        // Frees the source before raising the event, so that a listener can play the next sound even on a channel with one source.
        const Ptr<IAudioClip> ended = std::exchange(tracker->AudioClip, nullptr);
        tracker->OwnerSceneObject().SetName("idle_audio_source");
        tracker->Source->SetSound(nullptr);
        Tween::KillAllOf(*tracker->Source);
        GameEngine::Dispatch<BaseAudioEvent>(BaseAudioEvent::OnAudioPlayEnded, ended);
    }
    FadeAudio(seconds);
}

std::string BaseAudioChannel::DescribeSources(std::string_view prefix) const {
    std::string text;
    for (const auto& tracker : audioSourcesList)
        if (tracker) AppendFormat(text, "{0}[{1} - isPlaying: {2}]", prefix, tracker->OwnerSceneObject().Name(), IsPlaying(tracker));
    return text;
}

std::string BaseAudioChannel::GetCurrentAudioStatusReport() const {
    const int playing = GetCurrentPlayingAudio().Count();
    return Format("Channel [{0}] Idle[{1}] Playing[{2}] - Audio Sources State: {3}", channelType, audioSourcesList.Count() - playing,
                  playing, audioSourcesList.IsEmpty() ? "No audio sources instantiated" : DescribeSources("\n------- "));
}

}
