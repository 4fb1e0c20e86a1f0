#pragma once
#include "framework/services/audio/IAudioClip.h"

namespace Com::Velquor::Pelmont {

class IAudioManifestVO;
class IGameAsset;

// A sound's row and its data, which starts to load when this object is created. If there is no row or the load fails, that is logged, and
// the sound is half a second of silence, because the game waits for sounds to end.
class BaseAudioClip : public Object, public IAudioClip {
public:
    // `recording` is the id of another sound that is played in place of this one. If it is empty, this sound itself is played.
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
