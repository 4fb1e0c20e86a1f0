/*
 * Carries a request for a recording from the permission to the final text. Without permission, the
 * request leads to the microphone question, then to the access question, and is repeated from
 * OnAuthorizationStatusFetched with the parameters kept here. Texts are dispatched as events,
 * which the view receives by itself, while errors and stops reach it through ShowState. Init must
 * run first, as it connects the recogniser's callbacks.
 */
#include "framework/services/speech/NativeSpeechRecognitionManager.h"

#include "engine/core/text/Text.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/speech/BaseSpeechRecognitionView.h"

namespace Com::Velquor::Pelmont {

void NativeSpeechRecognitionManager::Init() {
    GameEngine::LogEntry("Speech recognition exists on this device: {0}", IsSupported());
    isReady = IsSupported();
    state = isReady ? SpeechRecognitionStatusEnum::Idle : SpeechRecognitionStatusEnum::NotSupported;
    // Needed even without speech recognition: each request then ends with an error, which must be shown.
    recognizer->onError = {this, &NativeSpeechRecognitionManager::OnError};
    if (!isReady) return GameEngine::LogEntry("Speech recognition failed to initialize");

    recognizer->onAuthorizationStatus = {this, &NativeSpeechRecognitionManager::OnAuthorizationStatusFetched};
    recognizer->onAvailabilityChanged = {this, &NativeSpeechRecognitionManager::OnAvailabilityChanged};
    recognizer->onPartialResult = {this, &NativeSpeechRecognitionManager::OnPartialResult};
    recognizer->onFinalResult = {this, &NativeSpeechRecognitionManager::OnFinalResult};
    GameEngine::LogEntry("Speech recognition is initialized");
}

void NativeSpeechRecognitionManager::Destroy() {
    state = SpeechRecognitionStatusEnum::None;
    DestroyView();
}

bool NativeSpeechRecognitionManager::RequestNewRecording(bool collectPartialResults, const BaseSpeechRecognitionViewParams& viewParams) {
    // The copy must be made first, and used from here on: the view's record button passes a
    // reference to the view's own parameters, and DestroyView below takes that view down.
    lastViewParams = viewParams;
    if (!IsAuthorized()) {
        isRecordOnAuthorization = true;
        recognizer->RequestMicrophonePermission({this, &NativeSpeechRecognitionManager::OnMicrophonePermission});
        return false;
    }
    // Checked before the old view goes, so that a running recording keeps the view with which it
    // can be stopped.
    if (recognizer->IsRecording()) {
        GameEngine::DebugMsg("RequestNewRecording failed");
        return false;
    }

    DestroyView();
    const std::string assetId = Settings::Text(GameEngine::IsPortrait() ? "SpeechRecognitionViewVerical" : "SpeechRecognitionView");
    speechView = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<BaseSpeechRecognitionView>(assetId);
    if (!speechView) return false; // without the view, the player couldn't stop the recording
    speechView->Populate(this, lastViewParams);
    speechView->Show();
    // Must precede StartRecording, which may report an error before it returns; the view would
    // otherwise show Recording over that error.
    ShowState(SpeechRecognitionStatusEnum::Recording);
    recognizer->StartRecording(collectPartialResults);
    return true;
}

void NativeSpeechRecognitionManager::RequestStopRecording(bool destroyView) {
    // The final text, or an error, comes only later through the callbacks, even if the view is
    // gone by then.
    if (recognizer->IsRecording()) recognizer->StopRecording();
    if (destroyView) DestroyView();
    ShowState(SpeechRecognitionStatusEnum::Idle);
}

void NativeSpeechRecognitionManager::OnMicrophonePermission(bool isGranted) {
    // The microphone alone isn't enough: the answer to this second question arrives in
    // OnAuthorizationStatusFetched, which starts the recording.
    if (isGranted) recognizer->RequestAccess();
    else GameEngine::DebugMsg("Microphone Permission denied");
}

void NativeSpeechRecognitionManager::OnAuthorizationStatusFetched(SpeechAuthorizationStatus status) {
    if (status != SpeechAuthorizationStatus::Authorized) ShowState(SpeechRecognitionStatusEnum::NotAvailable);
    else if (isRecordOnAuthorization) RequestNewRecording(true, lastViewParams);
    GameEngine::DebugMsg(">>>> OnAuthorizationStatusFetched {0}", status);
}

void NativeSpeechRecognitionManager::OnAvailabilityChanged(bool isAvailable) {
    using enum SpeechRecognitionStatusEnum;
    // The recogniser is asked because `state` may already say Error from the loss before. A loss
    // counts as an error if it interrupts a recording, and otherwise as not available.
    if (isAvailable) ShowState(recognizer->IsRecording() ? Recording : Idle);
    else ShowState(state == Recording ? Error : NotAvailable);
}

void NativeSpeechRecognitionManager::OnPartialResult(const std::string& text) {
    state = SpeechRecognitionStatusEnum::Recording;
    GameEngine::Dispatch<SpeechRecognitionEvent>(SpeechRecognitionEvent::OnPartialResult, text);
}

void NativeSpeechRecognitionManager::OnFinalResult(const std::string& text) {
    // Set before the dispatch, so that a listener that asks for the state sees Idle. ShowState
    // isn't needed, as the view goes to Idle itself when it gets the event.
    state = SpeechRecognitionStatusEnum::Idle;
    GameEngine::Dispatch<SpeechRecognitionEvent>(SpeechRecognitionEvent::OnFinalResultReady, text);
}

// Shows that the recognition has failed. But the recogniser's error 6 only says that nobody spoke.
void NativeSpeechRecognitionManager::OnError(const std::string& error) {
    // For example, "error 6: no speech" goes back to Idle without a log entry, while "error 2:
    // ..." is logged and shown.
    if (Text::Contains(error, " 6")) return ShowState(SpeechRecognitionStatusEnum::Idle);
    GameEngine::LogError("Speech recognition failed: {0}", error);
    ShowState(SpeechRecognitionStatusEnum::Error);
}

void NativeSpeechRecognitionManager::ShowState(SpeechRecognitionStatusEnum newState) {
    state = newState;
    if (speechView) speechView->SetStatus(state);
}

void NativeSpeechRecognitionManager::DestroyView() {
    // Empties the field before hiding, so whatever Hide sets off finds no view here and can't hide
    // it twice.
    if (const auto view = std::exchange(speechView, {})) view->Hide(true);
}

}
