#pragma once
#include "framework/core/logging/BaseLogger.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor {
class Button;
class InputField;
class Label;
}

namespace Com::Velquor::Pelmont {

// Lets a tester page through log entries, newest first, and mail them.
class BaseDebugLogViewer : public BaseViewComponent {
public:
    void OpenLog(std::string_view title, List<BaseLogEntry> logList);
    // +1 is the next entry, -1 the previous one; it wraps around.
    virtual void CycleLogEntry(int direction);
    void CloseLogViewer();
    void EmailCurrentLog();

protected:
    void OnComponentReady() override;

private:
    void ShowEntry(int index);

    std::string currentTitle;
    List<BaseLogEntry> currentList;
    int currentIndex = 0;

    Ref<SceneObject> viewerContainer, emailStatsContainer;
    Ref<Label> titleText, contentText, entriesCountText, emailStatsMsgText;
    Ref<Button> closeButton, nextEntryButton, previousEntryButton, emailButton;
    Ref<InputField> emailInputfield;
    std::string defaultRecipient;

    FIELDS(BaseDebugLogViewer, BaseViewComponent, viewerContainer, titleText, contentText, entriesCountText, closeButton, nextEntryButton,
           previousEntryButton, emailButton, emailInputfield, emailStatsContainer, emailStatsMsgText, defaultRecipient)
};

}
