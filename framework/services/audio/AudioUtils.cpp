#include "framework/services/audio/AudioUtils.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/services/audio/IAudioManager.h"

namespace Com::Velquor::Pelmont {
namespace {

bool CanSound(const std::string& id) { return !id.empty() && GameEngine::HasService<IAudioManager>(); }

}

bool AudioUtils::PlayAudioClip(const std::string& id, float fadeInTime) {
    return CanSound(id) && GameEngine::AudioManager()->Play(id, fadeInTime);
}

bool AudioUtils::StopAudioClip(const std::string& id, float fadeOutTime) {
    return CanSound(id) && GameEngine::AudioManager()->Stop(id, fadeOutTime);
}

void AudioUtils::PlayMainGameMusic() {
    if (const std::string id = MainGameMusicId(); CanSound(id)) GameEngine::AudioManager()->ChangeMusicLoop(id, 0.5f);
}

std::string AudioUtils::IdOf(const char* setting) { return Settings::TextOr(setting, ""); }

}
