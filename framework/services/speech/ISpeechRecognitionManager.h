#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

ENUM(SpeechRecognitionStatusEnum, None, Idle, NotSupported, Recording, Error, NotAvailable)

// Brings the text that was understood: what there is so far while the player still speaks, and the final text at the end.
class SpeechRecognitionEvent : public BaseGameEvent {
public:
    static constexpr const char* OnFinalResultReady = "SpeechRecognitionEvent.OnFinalResultReady";
    static constexpr const char* OnPartialResult = "SpeechRecognitionEvent.OnPartialResult";

    SpeechRecognitionEvent(std::string_view eventType, std::string_view text) : BaseGameEvent(eventType), Text(text) {}

    std::string Text;
};

struct BaseSpeechRecognitionViewParams {
    // Called with the text when the player presses the action button. If this is empty, there is no such button.
    Delegate<void(const std::string& text)> OnActionButton;
    std::string ActionButtonLabelKey;
    int MaxChars = -1;               // negative: no limit
    std::string MaxCharsErrorLocKey; // the key of a text in which {0} is the limit
};

// Voice input for a text field, in a view of its own over the screen.
class ISpeechRecognitionManager : public virtual IGameService {
public:
    virtual bool IsReady() const = 0;
    virtual bool IsAuthorized() const = 0;
    virtual bool IsSupported() const = 0;
    virtual void Init() = 0;
    // Starts a recording. False if one is running already, or if the player must first allow the microphone: the recording then starts by
    // itself once he has.
    virtual bool RequestNewRecording(bool collectPartialResults, const BaseSpeechRecognitionViewParams& viewParams) = 0;
    virtual void RequestStopRecording(bool destroyView = false) = 0;
    virtual SpeechRecognitionStatusEnum CurrentManagerState() const = 0;
};

}
