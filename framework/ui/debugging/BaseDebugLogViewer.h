#pragma once
#include "framework/core/logging/BaseLogger.h"
#include "framework/ui/windows/BaseWindowView.h"

namespace Com::Velquor {
class InputField;
class Label;
}

namespace Com::Velquor::Pelmont {

// Lets a tester page through log entries, newest first, and mail them.
class BaseDebugLogViewer : public BaseWindowView {
public:
    void OpenLog(std::string_view title, List<BaseLogEntry> logList);
    // Shows the next entry (1) or the previous one (-1). After the last entry comes the first again.
    virtual void CycleLogEntry(int direction);
    void CloseLogViewer();
    void Close() override { CloseLogViewer(); }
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
    Ref<Button> nextEntryButton, previousEntryButton, emailButton;
    Ref<InputField> emailInputfield;

    FIELDS(BaseDebugLogViewer, BaseWindowView, viewerContainer, titleText, contentText, entriesCountText, nextEntryButton,
           previousEntryButton, emailButton, emailInputfield, emailStatsContainer, emailStatsMsgText)
};

}
