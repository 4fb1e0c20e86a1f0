#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Enum.h"

#include <string>

namespace Com::Velquor::Pelmont {

ENUM(SpeechAuthorizationStatus, NotDetermined, Authorized, Denied, Restricted)

class ISpeechRecognizer {
public:
    virtual ~ISpeechRecognizer() = default;

    virtual bool ExistsOnDevice() const = 0;
    virtual SpeechAuthorizationStatus AuthorizationStatus() const = 0;
    virtual void RequestMicrophonePermission(Delegate<void(bool isGranted)> onAnswer) = 0;
    // Asks the player whether his speech may be recognised. `onAuthorizationStatus` gets the answer.
    virtual void RequestAccess() = 0;

    virtual bool IsRecording() const = 0;
    virtual void StartRecording(bool collectPartialResults) = 0;
    // Ends the recording. `onFinalResult` is called later.
    virtual void StopRecording() = 0;

    Delegate<void(SpeechAuthorizationStatus)> onAuthorizationStatus;
    Delegate<void(bool isAvailable)> onAvailabilityChanged;
    Delegate<void(const std::string& text)> onPartialResult, onFinalResult, onError;
};

}
