/*
 * Declares the views of the debug console: a log parser with a view that steps through spins, the
 * panels for macros, and a viewer for symbol animations. `MacrosView` ties the macro panels
 * together by holding a reference to each. The classes list their controls in FIELDS, while values
 * set at run time stay out of it. Only `CorvaneSlotLogExecutorView` has methods of its own.
 */
#pragma once
#include "framework/ui/debugging/BaseDebugConsoleView.h"
#include "game/Corvane.h"

// The parts of the testers' console that belong to this game. These classes only hold the controls, which an IDebugConsole uses.
namespace Com::Velquor::Corvane {

class CorvaneDebugConsoleView : public BaseDebugConsoleView {
    FIELDS(CorvaneDebugConsoleView, BaseDebugConsoleView)
};

ENUM(CorvaneLogParserEntryTypeEnum, TransitionToCasino, Spin)

struct CorvaneLogParserEntry {
    // The class name in front keeps this event name apart from those of other classes.
    static constexpr const char* OnLogSpinCheatExecuted = "CorvaneLogParserEntry.OnLogSpinCheatExecuted";
};

class CorvaneLogParserView : public BaseLogParserView {
    FIELDS(CorvaneLogParserView, BaseLogParserView)
};

// Replays a log of spins, one by one.
class CorvaneSlotLogExecutorView : public BaseLogExecutorView {
public:
    // Expects a `CorvaneLogParserView`, since the owner is cast to that type. Each call starts
    // again at the first entry, index 0.
    void Populate(Ref<BaseLogParserView> owner) override;

    // Set by `Populate` and therefore not named in FIELDS, unlike the controls below.
    Ref<CorvaneLogParserView> OwnerParserView;
    int currentLogIndex = 0;

    Ref<Label> nextCommandText;
    Ref<Button> executeButton, skipButton;

private:
    // Passes over an entry by moving the index alone: from 2 to 3, for example. It neither
    // executes the entry nor changes `nextCommandText`.
    void OnSkipClick() { ++currentLogIndex; }

    FIELDS(CorvaneSlotLogExecutorView, BaseLogExecutorView, nextCommandText, executeButton, skipButton)
};

struct MacroButtonView : BaseViewComponent {
    Ref<Label> nameText;
    Ref<Button> deleteButton, playButton, yesButton, noButton;

    FIELDS(MacroButtonView, BaseViewComponent, nameText, deleteButton, playButton, yesButton, noButton)
};

struct MacrosListView : BaseViewComponent {
    Ref<Button> recordButton, refreshButton, cancelButton;
    Ref<SceneObject> macrosContainer, macroButtonsContainer;
    // A template and not a finished button, as the number of macros is known only at run time.
    Ptr<Template> macroButtonTemplate;
    Ref<Label> messageText;

    FIELDS(MacrosListView, BaseViewComponent, recordButton, refreshButton, cancelButton, macrosContainer, macroButtonsContainer,
           macroButtonTemplate, messageText)
};

struct MacrosNewMacroView : BaseViewComponent {
    Ref<SceneObject> inputContainer;
    Ref<Label> messageText;
    Ref<Button> yesButton, noButton;
    Ref<InputField> inputText;

    FIELDS(MacrosNewMacroView, BaseViewComponent, inputContainer, messageText, yesButton, noButton, inputText)
};

// COMPONENT and `MacrosView` refer to this type by its exact name, so a rename has to reach both.
struct MacrosRecodringProgressView : BaseViewComponent {
    Ref<Button> saveButton, cancelButton;

    FIELDS(MacrosRecodringProgressView, BaseViewComponent, saveButton, cancelButton)
};

struct MacrosPlayingView : BaseViewComponent {
    Ref<Button> cancelButton;
    Ref<Label> statusText;

    FIELDS(MacrosPlayingView, BaseViewComponent, cancelButton, statusText)
};

struct MacrosPlaybackEndView : BaseViewComponent {
    Ref<Button> confirmButton;

    FIELDS(MacrosPlaybackEndView, BaseViewComponent, confirmButton)
};

struct MacrosView : BaseMacrosView {
    // Whoever listens for the end of a playback should use this constant and not repeat the text,
    // so that both sides keep the same name.
    static constexpr const char* MACRO_PLAYBACK_ENDED_EVENT_NAME = "MacrosView.OnMacroPlaybackEnded";

    Ref<SceneObject> spinner;
    // The panels are held by their own types, so code that has this view can reach a control
    // directly, such as `listMacrosView->recordButton`.
    Ref<MacrosListView> listMacrosView;
    Ref<MacrosNewMacroView> newMacroView;
    Ref<MacrosRecodringProgressView> recordingView;
    Ref<MacrosPlayingView> playingView;
    Ref<MacrosPlaybackEndView> playbackEndView;

    FIELDS(MacrosView, BaseMacrosView, spinner, listMacrosView, newMacroView, recordingView, playingView, playbackEndView)
};

// Shows the animations of all symbols, one by one.
struct CheatSymbolAnimationView : BaseViewComponent {
    Ref<SceneObject> symbolParent;
    Ref<Button> nextButton, previousButton, closeButton;
    Ref<Label> infoText;

    FIELDS(CheatSymbolAnimationView, BaseViewComponent, symbolParent, nextButton, previousButton, closeButton, infoText)
};

}
