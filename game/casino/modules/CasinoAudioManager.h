#pragma once
#include "framework/services/audio/BaseAudioManager.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The audio service of the casino. Every machine plays the shared sounds in its own key and with its own instruments: "wildSound" is
// "VelvetDiva_wildSound" there, if there is one.
class CasinoAudioManager : public BaseAudioManager {
public:
    using BaseAudioManager::BaseAudioManager;

protected:
    std::string RecordingOf(const std::string& audioId) const override;
};

}
