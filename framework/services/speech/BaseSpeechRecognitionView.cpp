/*
 * Shows the state of a recording and the text understood so far, and turns button presses into
 * requests to the manager. The manager calls SetStatus directly, while the texts arrive as game
 * events, for which Populate registers. Each text is held against the character limit, and a
 * partial one that is too long also stops the recording. The result label is the only place where
 * the view keeps the text, so cutting the label cuts what the action button hands over.
 */
#include "framework/services/speech/BaseSpeechRecognitionView.h"

#include "engine/core/text/Text.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseSpeechRecognitionView)

void BaseSpeechRecognitionView::Populate(Ref<ISpeechRecognitionManager> owner, BaseSpeechRecognitionViewParams parameters) {
    ownerManager = std::move(owner);
    viewParams = std::move(parameters);
    doneButton->SetOnClick({this, &BaseSpeechRecognitionView::OnDoneButton});
    recordButton->SetOnClick({this, &BaseSpeechRecognitionView::OnRecordButton});
    actionButton->SetOnClick({this, &BaseSpeechRecognitionView::OnActionButton});

    const bool hasLabel = !viewParams.ActionButtonLabelKey.empty();
    if (hasLabel) actionButtonText->SetText(GetLocalizedString(viewParams.ActionButtonLabelKey));
    actionButton->OwnerSceneObject().SetActive(hasLabel && viewParams.OnActionButton);
    for (const Ref<Label>& label : {errorMessageText, resultText, statusText}) label->SetText("");
    GameEngine::AddEventListener(SpeechRecognitionEvent::OnPartialResult, {this, &BaseSpeechRecognitionView::OnPartialResult});
    GameEngine::AddEventListener(SpeechRecognitionEvent::OnFinalResultReady, {this, &BaseSpeechRecognitionView::OnFinalResult});
}

void BaseSpeechRecognitionView::SetStatus(SpeechRecognitionStatusEnum status) {
    const auto show = [&](const char* statusKey, bool canFinish, bool canRecord) {
        statusText->SetText(GetLocalizedString(statusKey));
        doneButton->OwnerSceneObject().SetActive(canFinish);
        recordButton->OwnerSceneObject().SetActive(canRecord);
    };
    using enum SpeechRecognitionStatusEnum;
    actionButton->OwnerSceneObject().SetActive(status == Idle && viewParams.OnActionButton);
    // The field is declared optional, so a view may come without it.
    if (listening) listening->SetActive(status == Recording);
    switch (status) {
    case Idle:
        show("SpeechRecStartRecording", true, true);
        actionButton->SetInteractable(CheckCharLimit());
        break;
    case Recording: show("SpeechRecStartTalking", true, false); break;
    case Error:
        resultText->SetText("");
        show("SpeechRecError", false, true);
        break;
    case NotAvailable: show("SpeechRecNotAvailable", false, true); break;
    // None and NotSupported keep the last status text; only the action button and the listening
    // sign have changed above.
    default: break;
    }
}

bool BaseSpeechRecognitionView::CheckCharLimit() {
    errorMessageText->SetText("");
    const int limit = viewParams.MaxChars;
    if (limit < 0 || Text::Length(resultText->Text()) <= limit) return true;

    const std::string& key = viewParams.MaxCharsErrorLocKey;
    errorMessageText->SetText(Format(GetLocalizedString(key.empty() ? "SpeechRecMaxCharsError" : key), limit));
    // Cuts to one below the limit: with a limit of 10, a text of 14 is cut to 9, so the next check
    // passes and clears the message. The max keeps a limit of 0 from giving a negative length.
    resultText->SetText(Text::Left(resultText->Text(), std::max(limit - 1, 0)));
    return false;
}

void BaseSpeechRecognitionView::OnPartialResult(const SpeechRecognitionEvent& event) {
    resultText->SetText(event.Text);
    if (CheckCharLimit()) return;
    // Shows the error message again, which stopping clears: the player must be able to read why the recording has stopped.
    const std::string reason = errorMessageText->Text();
    // Comes back to SetStatus with Idle, which checks the text again. It has been cut by now, so
    // that check passes and empties the message.
    ownerManager->RequestStopRecording(false);
    errorMessageText->SetText(reason);
}

void BaseSpeechRecognitionView::OnFinalResult(const SpeechRecognitionEvent& event) {
    // Must come before the last check. If it came after, its own check would find the text already
    // cut and wipe the error message.
    SetStatus(SpeechRecognitionStatusEnum::Idle);
    resultText->SetText(event.Text);
    CheckCharLimit();
}

void BaseSpeechRecognitionView::OnDoneButton() {
    AudioUtils::PlayButtonSound();
    Close();
}

void BaseSpeechRecognitionView::OnRecordButton() {
    AudioUtils::PlayButtonSound();
    ownerManager->RequestNewRecording(true, viewParams);
}

void BaseSpeechRecognitionView::OnActionButton() {
    AudioUtils::PlayButtonSound();
    // The text is handed over first, as Close makes the manager take this view down.
    viewParams.OnActionButton(resultText->Text());
    Close();
}

// Leaves the closing to the manager, so that a running recording is stopped along with the view.
// Without a manager, the view removes itself.
void BaseSpeechRecognitionView::Close() {
    if (ownerManager) ownerManager->RequestStopRecording(true);
    else Destroy();
}

}
