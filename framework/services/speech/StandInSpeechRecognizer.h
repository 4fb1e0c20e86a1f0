#pragma once
#include "engine/core/Routine.h"
#include "framework/services/speech/ISpeechRecognizer.h"

namespace Com::Velquor::Pelmont {

class StandInMicrophone;

// Speech without a microphone: what the player types into a panel is what he says. Each change is a partial result, and Enter ends it.
class StandInSpeechRecognizer : public Object, public ISpeechRecognizer {
public:
    static constexpr const char* IsAllowedKey = "StandInSpeechRecognizer.IsAllowed";

    bool ExistsOnDevice() const override { return true; }
    SpeechAuthorizationStatus AuthorizationStatus() const override;
    void RequestMicrophonePermission(Delegate<void(bool)> onAnswer) override;
    void RequestAccess() override { onAuthorizationStatus(AuthorizationStatus()); }

    bool IsRecording() const override { return bool(microphone); }
    void StartRecording(bool collectPartialResults) override;
    void StopRecording() override;

private:
    void CloseMicrophone();

    Ref<StandInMicrophone> microphone;
    std::string heard;
    Running finishing;
};

}
