#pragma once
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/graphics/Canvas.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/debugging/BaseDebugLogViewer.h"
#include "framework/ui/debugging/IDebugConsole.h"

// The parts of a testers' console, for an IDebugConsole to drive.
namespace Com::Velquor::Pelmont {

// A counter of errors, warnings or messages in the corner of the screen.
class BaseDebugConsoleNotificationView : public BaseViewComponent {
public:
    Ref<Button> notificationButton;
    Ref<Label> notificationText;

    FIELDS(BaseDebugConsoleNotificationView, BaseViewComponent, notificationButton, notificationText)
};

// The part of the console that turns a log into steps to replay. A subclass must know the log's format.
class BaseLogParserView : public BaseViewComponent {
public:
    void Populate(Ref<IDebugConsoleView>) { Show(); }
    virtual void ParseLog(Ref<IDebugConsoleView>, const std::string&) { Throw("BaseLogParserView cannot parse a log"); }

    FIELDS(BaseLogParserView, BaseViewComponent)
};

// The part of the console that replays the steps of a log.
class BaseLogExecutorView : public BaseViewComponent {
public:
    virtual void Populate(Ref<BaseLogParserView>) {}

    FIELDS(BaseLogExecutorView, BaseViewComponent)
};

// The console's page for recorded commands, called macros. It is empty: a subclass must fill it.
class BaseMacrosView : public BaseViewComponent {
public:
    virtual void Populate(Ref<IDebugConsoleView>) { Show(); }

    FIELDS(BaseMacrosView, BaseViewComponent)
};

class BaseDebugConsoleView : public BaseViewComponent, public IDebugConsoleView {
public:
    static constexpr const char* EmptyCommandsHistoryMessage = "Commands history is empty or not enabled";
    static constexpr const char* SUB_SCREEN_MACROS = "macros";

    Ref<Canvas> canvas;
    Ref<SceneObject> consolePanel, shortcutsGrid, stringListContent, stringListButtons;
    Ref<InputField> commandInput;
    Ref<Label> outputText, fpsText, miniFpsText, miniCallCountText, miniServerTimeOffsetText, versionText;
    Ref<Button> executeButton, cycleButton, historyButton, listButton, helpButton, copyLogButton, parseLogButton, macrosButton,
        miniFpsButton;
    Ptr<Template> shortcutButtonTemplate, stringListButtonTemplate;
    Ref<BaseDebugConsoleNotificationView> errors, warnings, messages, log;
    Ref<BaseDebugLogViewer> logViewer;
    Ref<BaseLogParserView> logParserView;
    Ref<BaseLogExecutorView> logExecutorView;
    Ref<BaseMacrosView> macrosView;

    FIELDS(BaseDebugConsoleView, BaseViewComponent, canvas, consolePanel, commandInput, outputText, executeButton, cycleButton,
           historyButton, listButton, helpButton, copyLogButton, parseLogButton, macrosButton, shortcutButtonTemplate, shortcutsGrid,
           fpsText, miniFpsButton, miniFpsText, miniCallCountText, miniServerTimeOffsetText, errors, warnings, messages, log, versionText,
           logViewer, stringListContent, stringListButtons, stringListButtonTemplate, logParserView, logExecutorView, macrosView)
};

}
