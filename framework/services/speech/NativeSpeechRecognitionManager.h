/*
 * Declares the link between a speech recogniser, the view of a recording and the game's events.
 * The recogniser is handed in from outside and used only through its interface, so the same flow
 * serves any implementation.
 */
#pragma once
#include "framework/services/speech/ISpeechRecognitionManager.h"
#include "framework/services/speech/ISpeechRecognizer.h"

namespace Com::Velquor::Pelmont {

class BaseSpeechRecognitionView;

// Lets the device listen to the player. Meanwhile it shows a view with what was understood, and it dispatches the result as events.
class NativeSpeechRecognitionManager : public Object, public virtual ISpeechRecognitionManager {
public:
    explicit NativeSpeechRecognitionManager(Ptr<ISpeechRecognizer> recognizer) : recognizer(std::move(recognizer)) {}

    bool IsReady() const override { return isReady; }
    // Asks the recogniser each time and keeps no answer, so a permission that has changed since
    // the last request is noticed.
    bool IsAuthorized() const override { return recognizer->AuthorizationStatus() == SpeechAuthorizationStatus::Authorized; }
    bool IsSupported() const override { return recognizer->ExistsOnDevice(); }
    SpeechRecognitionStatusEnum CurrentManagerState() const override { return state; }

    void Init() override;
    bool RequestNewRecording(bool collectPartialResults, const BaseSpeechRecognitionViewParams& viewParams) override;
    void RequestStopRecording(bool destroyView = false) override;
    void Destroy() override;

private:
    void OnMicrophonePermission(bool isGranted);
    void OnAuthorizationStatusFetched(SpeechAuthorizationStatus status);
    void OnAvailabilityChanged(bool isAvailable);
    void OnPartialResult(const std::string& text);
    void OnFinalResult(const std::string& text);
    void OnError(const std::string& error);

    void ShowState(SpeechRecognitionStatusEnum newState);
    void DestroyView();

    const Ptr<ISpeechRecognizer> recognizer;
    Ref<BaseSpeechRecognitionView> speechView;
    // Held apart from the view, as a request that waits for the permission has no view yet.
    BaseSpeechRecognitionViewParams lastViewParams;
    // None before Init and again after Destroy.
    SpeechRecognitionStatusEnum state = SpeechRecognitionStatusEnum::None;
    bool isReady = false, isRecordOnAuthorization = false;
};

}
