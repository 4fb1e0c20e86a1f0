#include "framework/services/audio/AnimatedAudio.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Pelmont {

COMPONENT(AnimatedAudio)

void AnimatedAudio::PlayAudioClip(std::string id) {
    if (AudioUtils::PlayAudioClip(id)) return;
    GameEngine::LogWarning("<color=fuchsia>AnimatedAudio</color> on <color=aqua>{0}</color> could not find audio clip with id \"{1}\"",
                           OwnerSceneObject().Name(), id);
}

}
