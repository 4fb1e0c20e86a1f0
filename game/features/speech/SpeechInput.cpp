#include "framework/services/speech/NativeSpeechRecognitionManager.h"
#include "framework/services/speech/StandInSpeechRecognizer.h"
#include "game/casino/modules/StartUpStep.h"

namespace Com::Velquor::Corvane {
namespace {

const StartUpStep startUp(StartUp::SpeechRecognition, [] {
    const auto speech = Create<NativeSpeechRecognitionManager>(Create<StandInSpeechRecognizer>());
    GameEngine::RegisterService<ISpeechRecognitionManager>(speech);
    speech->Init();
});

}
}
