#pragma once
#include "framework/services/audio/BaseAudioManager.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Plays sounds. At a machine, a sound is replaced by the machine's own version if there is one, which is named "VelvetDiva_wildSound" for
// "wildSound".
class CasinoAudioManager : public BaseAudioManager {
public:
    using BaseAudioManager::BaseAudioManager;

protected:
    std::string RecordingOf(const std::string& audioId) const override;
};

}
