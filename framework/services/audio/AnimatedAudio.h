#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor::Pelmont {

// Lets the clips of the animator on its object play sounds: "PlayAudioClip(coinDrop)".
class AnimatedAudio : public Component {
public:
    void PlayAudioClip(std::string id);

private:
    CALLS(AnimatedAudio, PlayAudioClip)
    FIELDS(AnimatedAudio, Component)
};

}
