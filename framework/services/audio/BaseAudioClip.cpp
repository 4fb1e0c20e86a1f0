/*
 * Looks up a sound's manifest row, loads its data and tells the waiting listeners once. Creation
 * starts the load, and its callbacks, like a missing row, end in `Take`, which stores real data or
 * silence before it calls the listeners. After `Destroy`, a callback that still arrives returns
 * without touching the clip.
 */
#include "framework/services/audio/BaseAudioClip.h"
#include "engine/audio/Sound.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"

namespace Com::Velquor::Pelmont {

void BaseAudioClip::OnCreated() {
    if (id.empty()) return GameEngine::LogError("Argument id is null");
    manifestVO = GameEngine::GetVO<IAudioManifestVO>(recording);
    if (!manifestVO) {
        GameEngine::LogError("Could not find the audio [{0}] in the assets manifest.", id);
        return Take(Sound::Silence(id));
    }
    GameEngine::AssetsManager()->LoadAsset(recording, {this, &BaseAudioClip::OnClipLoaded}, {this, &BaseAudioClip::OnClipLoadFailed});
}

AudioChannelTypeEnum BaseAudioClip::ChannelType() const { return manifestVO ? manifestVO->Channel() : AudioChannelTypeEnum::None; }
bool BaseAudioClip::Loop() const { return manifestVO && manifestVO->Loops(); }
float BaseAudioClip::Volume() const { return manifestVO ? manifestVO->Volume() : 0; }
float BaseAudioClip::AudioDuration() const { return sound ? float(sound->Length()) : 0; }

void BaseAudioClip::Destroy() {
    isDestroyed = true;
    sound = nullptr;
    onClipLoadedListenersList.Clear();
}

void BaseAudioClip::AddOnLoadListener(const OnAudioLoadedDelegate& listener) {
    if (!sound && !isDestroyed) onClipLoadedListenersList.Add(listener);
}

void BaseAudioClip::OnClipLoaded(Ptr<IGameAsset> asset) {
    if (isDestroyed) return;
    // An asset that loads but holds no `Sound` counts as a failed load, so the listeners are still
    // called.
    if (Ptr<Sound> data = asset->GetAsset<Sound>()) Take(std::move(data));
    else OnClipLoadFailed(asset);
}

void BaseAudioClip::OnClipLoadFailed(Ptr<IGameAsset>) {
    if (isDestroyed) return;
    GameEngine::LogError("Failed to load audio clip [{0}].", id);
    Take(Sound::Silence(id));
}

void BaseAudioClip::Take(Ptr<Sound> data) {
    // Set before the listeners run, because they get only the clip and read the data through
    // `AudioClip`.
    sound = std::move(data);
    onClipLoadedListenersList(*this);
    onClipLoadedListenersList.Clear();
}

}
