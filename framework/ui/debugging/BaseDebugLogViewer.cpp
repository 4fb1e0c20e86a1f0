/*
 * Shows a log one entry at a time and passes it on as a mail. OpenLog takes the list over, and the
 * paging buttons go through CycleLogEntry to ShowEntry, the one place that moves currentIndex.
 * CloseLogViewer empties the list, after which paging does nothing and mailing just logs a
 * warning.
 */
#include "framework/ui/debugging/BaseDebugLogViewer.h"

#include "engine/platform/Device.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/StaticConfig.h"
#include "framework/core/extensions/StringExtensions.h"
#include "framework/core/time/ServerTime.h"

namespace Com::Velquor::Pelmont {

COMPONENT(BaseDebugLogViewer)

void BaseDebugLogViewer::OnComponentReady() {
    Base::OnComponentReady();
    nextEntryButton->OnClick().Add({this, [this] { CycleLogEntry(1); }});
    previousEntryButton->OnClick().Add({this, [this] { CycleLogEntry(-1); }});
    emailButton->OnClick().Add({this, &BaseDebugLogViewer::EmailCurrentLog});
    emailInputfield->SetText(StaticConfig::DefaultLoggerSendToAccount);
    emailStatsContainer->SetActive(false);
}

void BaseDebugLogViewer::OpenLog(std::string_view title, List<BaseLogEntry> logList) {
    // An empty title leaves the log on show untouched.
    if (title.empty()) return GameEngine::LogMissingArgument("title");
    currentTitle = title;
    currentList = std::move(logList);
    titleText->SetText(title);
    contentText->SetText("");
    entriesCountText->SetText("N/A");
    // Starts at the end of the list, where the newest entry is expected. An empty list keeps the
    // placeholders set above.
    if (!currentList.IsEmpty()) ShowEntry(currentList.Count() - 1);
    Show();
}

void BaseDebugLogViewer::CycleLogEntry(int direction) {
    if (currentList.IsEmpty()) return;
    const int index = currentIndex + direction;
    // Wraps at both ends: with 3 entries, 2 + 1 gives 3 and so 0, while 0 - 1 gives -1 and so 2.
    ShowEntry(index < 0 ? currentList.Count() - 1 : index >= currentList.Count() ? 0 : index);
}

// The index must lie within the list, so both callers rule out an empty list first.
void BaseDebugLogViewer::ShowEntry(int index) {
    const BaseLogEntry& entry = currentList[currentIndex = index];
    contentText->SetText(entry.Timestamp.ToString() + "\n" + entry.CompleteContent());
    entriesCountText->SetText(Format("#{0}/{1}", index + 1, currentList.Count()));
}

void BaseDebugLogViewer::CloseLogViewer() {
    Hide();
    currentTitle.clear();
    currentList.Clear();
}

void BaseDebugLogViewer::EmailCurrentLog() {
    using StringExtensions::Escape;
    if (emailInputfield->Text().empty()) return GameEngine::LogWarning("There is no email recipient defined.");
    if (currentList.IsEmpty()) return GameEngine::LogWarning("Current log is empty.");
    std::string body;
    for (const BaseLogEntry& entry : currentList) body += entry.Timestamp.ToString() + ": " + entry.CompleteContent() + "\n\n";
    const std::string subject = currentTitle + " - " + ServerTime::Now().ToString();
    // Subject and body are escaped, as a space, a line break or an & in them would break up the
    // address.
    Device::OpenAddress("mailto:" + emailInputfield->Text() + "?subject=" + Escape(subject) + "&body=" + Escape(body));
}

}
