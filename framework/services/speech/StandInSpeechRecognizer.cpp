/*
 * Plays a speech recogniser by means of a panel into which the player types. Each change of the
 * text counts as a partial result, and the end of the recording brings the final text or an error.
 * The permission is a stored yes or no, set by a question to the player.
 */
#include "framework/services/speech/StandInSpeechRecognizer.h"

#include "engine/platform/Preferences.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/popups/StandInQuestion.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor::Pelmont {

// The panel into which the player types in place of speaking.
class StandInMicrophone : public BaseViewComponent {
public:
    void Populate(Delegate<void(const std::string&)> onHeard, Delegate<void()> onSilence, Delegate<void()> onFailure) {
        speechInput->OnValueChanged().Add(std::move(onHeard));
        // Submitting ends the recording just as the silence button does. The submitted text can be
        // ignored, since onHeard has had each change; StopRecording decides by that text whether
        // anything was said.
        speechInput->OnSubmit().Add({this, [onSilence] { onSilence(); }});
        silenceButton->SetOnClick({this, [onSilence] { AudioUtils::PlayButtonSound(), onSilence(); }});
        failButton->SetOnClick({this, [onFailure] { AudioUtils::PlayButtonSound(), onFailure(); }});
        speechInput->Activate();
    }

private:
    Ref<InputField> speechInput;
    Ref<Button> silenceButton, failButton;

    FIELDS(StandInMicrophone, BaseViewComponent, speechInput, silenceButton, failButton)
};

COMPONENT(StandInMicrophone)

SpeechAuthorizationStatus StandInSpeechRecognizer::AuthorizationStatus() const {
    // No answer yet and a refusal both give NotDetermined, so the next request asks the player
    // again.
    const bool isAllowed = Preferences::GetBool(IsAllowedKey).value_or(false);
    return isAllowed ? SpeechAuthorizationStatus::Authorized : SpeechAuthorizationStatus::NotDetermined;
}

void StandInSpeechRecognizer::RequestMicrophonePermission(Delegate<void(bool)> onAnswer) {
    AskAsStandIn("StandInMicrophoneQuestion", {this, [onAnswer](bool isAllowed) {
                                                   // Stored before the answer is passed on, because the
                                                   // receiver may go on to read AuthorizationStatus.
                                                   Preferences::SetBool(IsAllowedKey, isAllowed);
                                                   onAnswer(isAllowed);
                                               }});
}

void StandInSpeechRecognizer::StartRecording(bool collectPartialResults) {
    // A result still pending from the last recording would otherwise be reported during this one,
    // with `heard` already emptied.
    finishing.Stop();
    heard.clear();
    microphone = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<StandInMicrophone>("StandInMicrophone");
    if (!microphone) return onError("error 3: no microphone");

    const auto hear = [this, collectPartialResults](const std::string& text) {
        heard = text;
        if (collectPartialResults) onPartialResult(heard);
    };
    microphone->Populate({this, hear}, {this, &StandInSpeechRecognizer::StopRecording},
                         {this, [this] { CloseMicrophone(), onError("error 2: the stand-in was told to fail"); }});
}

void StandInSpeechRecognizer::StopRecording() {
    CloseMicrophone();
    // Reports through a delayed call, because the manager sets Idle after StopRecording returns
    // and the result has to follow that. A typed "abc" arrives as the final text, an empty one as
    // error 6.
    finishing = CallAfter(0, {this, [this] { heard.empty() ? onError("error 6: no speech") : onFinalResult(heard); }});
}

void StandInSpeechRecognizer::CloseMicrophone() {
    if (const auto panel = std::exchange(microphone, {})) panel->Hide(true);
}

}
