#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/services/audio/IAudioClip.h"

namespace Com::Velquor::Pelmont {

class IAudioEvent : public virtual IGameEvent {
public:
    virtual const Ptr<IAudioClip>& Clip() const = 0;
    virtual const std::string& AudioClipId() const = 0;
};

// Raised when a sound is asked for, has started or has ended. The event for an end has only the sound's id, not its clip. Channels reuse
// their event objects, so a listener must not keep one.
class BaseAudioEvent : public BaseGameEvent, public virtual IAudioEvent {
public:
    static constexpr const char* RequestPlayAudio = "AudioEvent.RequestPlayAudio";
    static constexpr const char* OnAudioPlayStarted = "BaseGameAudioEvent.OnAudioPlayStarted";
    static constexpr const char* OnAudioPlayEnded = "BaseGameAudioEvent.OnAudioPlayEnded";

    explicit BaseAudioEvent(std::string_view eventType, Ptr<IAudioClip> audioClip = {}, float fadeInTime = 0)
        : BaseGameEvent(eventType), FadeInTime(fadeInTime) {
        SetClip(std::move(audioClip));
    }

    const Ptr<IAudioClip>& Clip() const override { return clip; }
    void SetClip(Ptr<IAudioClip> value) {
        clip = std::move(value);
        SetAudioClipId(clip ? std::string_view(clip->Id()) : "");
    }
    const std::string& AudioClipId() const override { return audioClipId; }
    void SetAudioClipId(std::string_view value) { audioClipId = value; }

    float FadeInTime;

private:
    Ptr<IAudioClip> clip;
    std::string audioClipId;
};

}
