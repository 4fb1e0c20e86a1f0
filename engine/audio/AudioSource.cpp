#include "engine/audio/AudioSource.h"
#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/Sound.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/text/Format.h"

namespace Com::Velquor {

COMPONENT(AudioSource)

class AudioSystem final : public FrameSystem {
public:
    AudioSystem() : FrameSystem(FramePhase::Animation, 2) {}

    void Add(AudioSource& source) {
        if (!playing.Contains(&source)) playing.Add(&source);
    }

    void Step() override {
        for (const auto& source : playing)
            if (source) source->Advance(Clock::RealDeltaTime());
        playing.RemoveAll([](const Ref<AudioSource>& source) { return !source || !source->isPlaying; });
        AudioDevice::Update();
    }

    void Reset() override {
        for (const auto& source : playing)
            if (source) source->isPlaying = false;
        playing.Clear();
        AudioDevice::StopAll();
    }

    void Report(List<std::string>& lines) const override {
        for (const auto& source : playing)
            if (source && source->isPlaying)
                lines.Add(Format("sound {0}, at {1:0.##} of {2:0.##} s{3}", source->sound->Id(), source->Time(), source->sound->Length(),
                                 source->isLooping ? ", looping" : ""));
    }

private:
    List<Ref<AudioSource>> playing;
};

static AudioSystem audioSystem;

AudioSource::AudioSource() = default;
AudioSource::~AudioSource() { Stop(); }

void AudioSource::OnStart() {
    if (playOnStart) Play();
}

void AudioSource::SetSound(Ptr<Sound> value) {
    Stop();
    sound = std::move(value);
}

void AudioSource::SetGroup(Ptr<AudioMixerGroup> value) { group = std::move(value); }
void AudioSource::SetVolume(float value) { volume = value > 0 ? std::min(value, 1.0f) : 0; }

void AudioSource::SetPitch(float value) {
    constexpr float Slowest = 0.05f, Fastest = 8;
    pitch = value > Slowest ? std::min(value, Fastest) : Slowest;
}

float AudioSource::Gain() const { return volume * (group ? group->Gain() : 1); }

void AudioSource::Play() {
    Stop();
    if (!sound) return;
    time = 0;
    isPlaying = true;
    isLooping = loop;
    SetPitch(pitch);
    audioSystem.Add(*this);
}

void AudioSource::Stop() {
    isPlaying = false;
    AudioDevice::Stop(std::exchange(voice, 0));
}

void AudioSource::Advance(double seconds) {
    constexpr double Slack = 1e-5; // frame times don't add up exactly
    if (!isPlaying) return;
    // The voice starts here rather than in Play, so that a sound muted in the frame of its start is never heard.
    // Looping sounds start again when a lost device is back.
    if (!AudioDevice::Adjust(voice, Gain(), pitch) && (time == 0 || isLooping)) voice = AudioDevice::Start(sound, isLooping, Gain(), pitch);
    time += seconds * pitch;
    if (isLooping || time + Slack < sound->Length()) return;
    isPlaying = false;
    voice = 0; // not stopped, as the sound's last moment may still be heard; the device then ends it by itself
}

}
