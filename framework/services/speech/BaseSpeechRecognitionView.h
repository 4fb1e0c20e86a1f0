#pragma once
#include "framework/services/speech/ISpeechRecognitionManager.h"
#include "framework/ui/windows/BaseWindowView.h"

namespace Com::Velquor {
class Label;
}

namespace Com::Velquor::Pelmont {

// Shows what the device understands while the player speaks, and hands it to the caller.
class BaseSpeechRecognitionView : public BaseWindowView {
public:
    void Populate(Ref<ISpeechRecognitionManager> owner, BaseSpeechRecognitionViewParams parameters);
    void SetStatus(SpeechRecognitionStatusEnum status);
    // Returns true if the text is short enough. Otherwise shows an error, and cuts off the end of the text.
    bool CheckCharLimit();
    void Close() override;

private:
    void OnPartialResult(const SpeechRecognitionEvent& event);
    void OnFinalResult(const SpeechRecognitionEvent& event);
    void OnDoneButton();
    void OnRecordButton();
    void OnActionButton();

    Ref<ISpeechRecognitionManager> ownerManager;
    BaseSpeechRecognitionViewParams viewParams;

    Ref<Label> statusText, errorMessageText, resultText, actionButtonText;
    Ref<Button> doneButton, recordButton, actionButton;
    Ref<SceneObject> listening; // shown while the player's speech is recorded

    OPTIONAL(listening)
    FIELDS(BaseSpeechRecognitionView, BaseWindowView, statusText, errorMessageText, resultText, actionButtonText, doneButton, recordButton,
           actionButton, listening)
};

}
