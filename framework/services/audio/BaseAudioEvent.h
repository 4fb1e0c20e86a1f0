/*
 * Carries a clip and a fade-in time through the game's events, under one of three event names.
 * `BaseAudioManager` listens for the request event and plays the clip that it holds.
 */
#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/services/audio/IAudioClip.h"

namespace Com::Velquor::Pelmont {

class IAudioEvent : public virtual IGameEvent {
public:
    virtual const Ptr<IAudioClip>& Clip() const = 0;
    virtual const std::string& AudioClipId() const = 0;
};

// Raised when a sound is asked for, has started or has ended.
class BaseAudioEvent : public BaseGameEvent, public virtual IAudioEvent {
public:
    static constexpr const char* RequestPlayAudio = "AudioEvent.RequestPlayAudio";
    static constexpr const char* OnAudioPlayStarted = "BaseGameAudioEvent.OnAudioPlayStarted";
    static constexpr const char* OnAudioPlayEnded = "BaseGameAudioEvent.OnAudioPlayEnded";

    BaseAudioEvent(std::string_view eventType, Ptr<IAudioClip> clip, float fadeInTime = 0)
        : BaseGameEvent(eventType), FadeInTime(fadeInTime), clip(std::move(clip)) {}

    const Ptr<IAudioClip>& Clip() const override { return clip; }
    // Reads the id through the clip, so call it only if `Clip` is not null. The constructor
    // doesn't check this.
    const std::string& AudioClipId() const override { return clip->Id(); }

    // In seconds. The manager hands it to `Play` with the clip, and 0 means no fade.
    float FadeInTime;

private:
    Ptr<IAudioClip> clip;
};

}
