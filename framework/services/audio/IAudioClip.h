#pragma once
#include "engine/core/Delegate.h"
#include "framework/services/audio/AudioChannelTypeEnum.h"

namespace Com::Velquor {
class Sound;
}

namespace Com::Velquor::Pelmont {

class IAudioClip;
using OnAudioLoadedDelegate = Delegate<void(IAudioClip&)>;

// A sound as the configuration describes it, with its data once that has loaded.
class IAudioClip {
public:
    virtual ~IAudioClip() = default;

    // Empty until loaded.
    virtual const Ptr<Sound>& AudioClip() const = 0;
    virtual AudioChannelTypeEnum ChannelType() const = 0;
    virtual bool Loop() const = 0;
    virtual const std::string& Id() const = 0;
    virtual float Volume() const = 0;
    // The sound's length in seconds; 0 until it is loaded.
    virtual float AudioDuration() const = 0;
    virtual void Destroy() = 0;
    // Calls `listener` when the sound's data has loaded. Use it only while `AudioClip` is null: once the data has loaded, no new listener
    // is called.
    virtual void AddOnLoadListener(const OnAudioLoadedDelegate& listener) = 0;
};

}
