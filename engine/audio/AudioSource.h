#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor {

class Sound;
struct AudioMixerGroup;

// Plays one sound at a time. The frame loop counts how long the sound lasts, so it ends at the same time if it is muted, if its object is
// hidden or if there is no audio device.
class AudioSource : public Component {
public:
    AudioSource();
    ~AudioSource() override;

    const Ptr<Sound>& GetSound() const { return sound; }
    // Chooses the sound for the next `Play`, and stops the one that plays now.
    void SetSound(Ptr<Sound> value);
    void SetGroup(Ptr<AudioMixerGroup> value);
    float Volume() const { return volume; }
    // Clamped to 0..1.
    void SetVolume(float value);
    float Pitch() const { return pitch; }
    // The speed of playing; kept above 0, so that every sound ends.
    void SetPitch(float value);
    // Whether the sound begins again at its end. Takes effect at the next Play.
    void SetLoops(bool value) { loop = value; }

    // Starts from the beginning, also when it is playing. Without a sound it does nothing.
    void Play();
    void Stop();
    bool IsPlaying() const { return isPlaying; }
    double Time() const { return time; }

protected:
    void OnStart() override;

private:
    friend class AudioSystem;

    float Gain() const;
    void Advance(double seconds);

    Ptr<AudioMixerGroup> group;
    double time = 0;
    std::uint64_t voice = 0;
    bool isPlaying = false, isLooping = false;

    Ptr<Sound> sound;
    float volume = 1, pitch = 1;
    bool loop = false, playOnStart = false;

    FIELDS(AudioSource, Component, sound, volume, pitch, loop, playOnStart)
};

}
