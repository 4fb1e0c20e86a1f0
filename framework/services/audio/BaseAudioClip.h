#pragma once
#include "framework/services/audio/IAudioClip.h"

namespace Com::Velquor::Pelmont {

class IAudioManifestVO;
class IGameAsset;

// A sound's row, and its data, which it asks for when it is created. One without a row, or whose load fails, logs and becomes half a second
// of silence, because the game waits for the ends of sounds.
class BaseAudioClip : public Object, public IAudioClip {
public:
    // The recording is another row that this sound is played from, under its own id.
    explicit BaseAudioClip(std::string id, std::string recording = "")
        : id(std::move(id)), recording(recording.empty() ? this->id : std::move(recording)) {}

    const Ptr<Sound>& AudioClip() const override { return sound; }
    AudioChannelTypeEnum ChannelType() const override;
    bool Loop() const override;
    const std::string& Id() const override { return id; }
    float Volume() const override;
    float AudioDuration() const override;
    void Destroy() override;
    void AddOnLoadListener(const OnAudioLoadedDelegate& listener) override;

protected:
    void OnCreated() override;
    virtual void OnClipLoaded(Ptr<IGameAsset> asset);
    virtual void OnClipLoadFailed(Ptr<IGameAsset> asset);

private:
    void Take(Ptr<Sound> data);

    std::string id, recording;
    Ptr<IAudioManifestVO> manifestVO;
    Ptr<Sound> sound;
    Listeners<IAudioClip&> onClipLoadedListenersList;
    bool isDestroyed = false;
};

}
