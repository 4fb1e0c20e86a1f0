/*
 * Queues warnings and errors and posts them to a server in batches. Entries arrive through Log, or
 * from the engine's log through CatchLogMessage, which passes them on to Log as unhandled. Log
 * filters and queues them and asks for frame updates, and OnUpdate starts an upload once the
 * interval has passed and no other is running. The logger also writes to the engine log that it
 * listens to, so its own messages have to be recognized and skipped.
 */
#include "framework/core/logging/BaseLogger.h"

#include "engine/core/Clock.h"
#include "engine/core/Json.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "engine/net/Http.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/core/time/ServerTime.h"

#include <fstream>

namespace Com::Velquor::Pelmont {

namespace {

// Asked only about unhandled messages. The same words logged by the game itself are still
// uploaded.
bool IsKnownNoise(std::string_view message) {
    return Text::Contains(message, "Releasing render texture that is set as Camera.targetTexture") ||
           Text::Contains(message, "matches more than one atlases");
}

}

BaseLogger::BaseLogger(std::string loggerServiceURL, Delegate<std::string()> playerIdDelegate, float backendLoggingIntervalSec,
                       bool allowBackendLogging)
    : loggerServiceURL(std::move(loggerServiceURL)), playerIdDelegate(std::move(playerIdDelegate)),
      backendLoggingIntervalSec(backendLoggingIntervalSec), allowBackendLogging(allowBackendLogging) {
    // During construction an override in a subclass can't be reached, and the class name makes
    // that plain.
    BaseLogger::RegisterUnhandledLogsListener();
}

void BaseLogger::RegisterUnhandledLogsListener() { Velquor::Log::Written().Add({this, &BaseLogger::CatchLogMessage}); }
// Has to name the same object and method as the Add above, or the listener would stay registered.
void BaseLogger::UnregisterUnhandledLogsListener() { Velquor::Log::Written().Remove({this, &BaseLogger::CatchLogMessage}); }

void BaseLogger::Destroy() {
    GameEngine::RemoveOnUpdateListener({this, &BaseLogger::OnUpdate});
    // Entries still waiting are dropped, without a last upload.
    logToBackendEntriesList.Clear();
    UnregisterUnhandledLogsListener();
}

void BaseLogger::SetLoggingGateway(std::string_view url, bool allowDetailedLog, int maxErrorCount) {
    loggerServiceURL = url;
    allowDetailedLogToServer = allowDetailedLog;
    maxLogToServerErrorCount = maxErrorCount;
    GameEngine::LogEntry("Updated Logger gateway to [{0}] AllowDetailedLogToServer[{1}] MaxLogToServerErrorCount[{2}]", Url::Mask(url),
                         allowDetailedLog, maxErrorCount);
}

void BaseLogger::Log(std::string_view text, LogEntryTypeEnum type, std::string_view details, bool isUnhandled) {
    const bool isUploaded = type == LogEntryTypeEnum::Warning || type == LogEntryTypeEnum::Error;
    if (!isUploaded || !allowBackendLogging || (isUnhandled && IsKnownNoise(text))) return;

    const auto seconds = static_cast<float>(Clock::RealTime());
    // With a real time of 12.5 seconds, Content begins with "12.5: @I>", or with "12.5:
    // !!UNHANDLED!!>" for an engine message. CatchLogMessage knows the logger's own texts by these
    // marks.
    BaseLogEntry entry{.Timestamp = ServerTime::Now(),
                       .TimeSinceGameStart = seconds,
                       .Content = Format("{0}: {1}{2}", seconds, isUnhandled ? UnhandledLogIdentifier : InternalLogIdentifier, text),
                       .DetailedContent = std::string(details),
                       .LogType = type};
    if (!PassesBackendFilter(entry)) return;

    // Keeps only as many entries as one upload may have, so that an error in every frame can't fill the memory.
    if (maxLogToServerErrorCount <= 0 || logToBackendEntriesList.Count() < maxLogToServerErrorCount)
        logToBackendEntriesList.Add(std::move(entry));
    // Asked for again with every entry that gets this far, because the time service may not have
    // existed earlier. Without it the entries wait in the queue.
    if (auto* time = GameEngine::FindService<ITimeManager>()) time->AddOnFrameUpdateListener({this, &BaseLogger::OnUpdate});
}

bool BaseLogger::PassesBackendFilter(const BaseLogEntry& entry) const {
    // Compares with Content, which includes the time and the mark, but not with DetailedContent.
    // With no keywords, everything passes.
    return !backendFilterKeywords.Any([&](const std::string& keyword) { return Text::ContainsIgnoreCase(entry.Content, keyword); });
}

void BaseLogger::CatchLogMessage(const LogMessage& message) {
    // Without this test an error written by LogToConsole would come back here and be queued as
    // unhandled.
    const bool isOwn = message.sender == KeyOfType<GameEngine>() || Text::Contains(message.text, InternalLogIdentifier) ||
                       Text::Contains(message.text, UnhandledLogIdentifier);
    if (isOwn || message.kind == LogKind::Plain || message.kind == LogKind::Assertion) return;
    // Log is virtual, so a subclass receives engine messages too. Every kind left here other than
    // a warning counts as an error.
    Log(message.text, message.kind == LogKind::Warning ? LogEntryTypeEnum::Warning : LogEntryTypeEnum::Error, message.stack, true);
}

void BaseLogger::LogToConsole(std::string_view message, bool isError, bool isWarning) {
    // If both flags are set, the error wins.
    const LogKind kind = isError ? LogKind::Error : isWarning ? LogKind::Warning : LogKind::Plain;
    Velquor::Log::Write({.kind = kind, .text = std::string(message), .sender = KeyOfType<GameEngine>()});
}

void BaseLogger::OnUpdate(float frameTime) {
    // Time counts only while entries wait and no upload runs. With an interval of 3 seconds, the
    // first entry after a quiet spell therefore waits about 3 seconds.
    if (!allowBackendLogging || isUploading || logToBackendEntriesList.IsEmpty()) return;
    timeSinceLastBackendLog += frameTime;
    if (timeSinceLastBackendLog < backendLoggingIntervalSec) return;
    // Reset even if the address or the player id source is missing. The entries then stay queued
    // until a later interval.
    timeSinceLastBackendLog = 0;
    if (!loggerServiceURL.empty() && playerIdDelegate) Upload();
}

void BaseLogger::Upload() {
    // Takes the whole queue, so entries logged during the upload gather for the next one.
    List<BaseLogEntry> entries = std::move(logToBackendEntriesList);
    // Log limits the queue too, but the limit may have been lowered since. With 20 entries queued
    // and a new limit of 5, the first 5 are sent and 15 are dropped.
    if (maxLogToServerErrorCount > 0 && entries.Count() > maxLogToServerErrorCount) entries.Resize(maxLogToServerErrorCount);

    const std::string playerId = playerIdDelegate();
    // The logs and types below are joined in the same order with the same delimiter, so the third
    // type belongs to the third log.
    const FormFields form{
        {"PID", playerId.empty() ? "N/A" : playerId},
        {"platform", GameEngine::CurrentPlatform()},
        {"model", GameEngine::DeviceModel()},
        {"gv", GameEngine::GameVersion()},
        {"gcv", Settings::TextOr("ConfigVersion", "")},
        {"country", locationObject ? locationObject->country_name : "N/A"},
        {"region", locationObject ? locationObject->region_name : "N/A"},
        {"city", locationObject ? locationObject->city : "N/A"},
        {"logs", Text::Join(entries.Select([](const BaseLogEntry& entry) { return entry.CompleteContent(); }), BackendLogDelimiter)},
        {"types", Text::Join(entries.Select([](const BaseLogEntry& entry) { return entry.LogType; }), BackendLogDelimiter)}};
    // Any answer clears the flag, whether the upload succeeded or not, so a failure doesn't block
    // later uploads.
    Http::PostForm(loggerServiceURL, form, {this, [this] { isUploading = false; }});
    isUploading = true;
}

void BaseLogger::QueryLocation(std::string url) {
    Http::Get(std::move(url), {this, [this](const HttpResponse& response) {
                                   // Forgets the former place first, so a failed, unreadable or
                                   // countryless answer makes later uploads say "N/A" rather than
                                   // an outdated location.
                                   locationObject = nullptr;
                                   if (!response.IsSuccessful()) return;
                                   try {
                                       const auto location = FromJson<LocationQueryJsonResponse>(response.body);
                                       if (!location->country_name.empty()) locationObject = location;
                                   } catch (const JsonError&) {
                                       // An unreadable answer is ignored: the location is only an addition to the uploads.
                                   }
                               }});
}

BaseLocalFileLogger::BaseLocalFileLogger(std::string path) : localFilePath(std::move(path)) { Files::Write(localFilePath, ""); }

void BaseLocalFileLogger::Log(std::string_view entry, LogEntryTypeEnum type, std::string_view details, bool) {
    BaseLogger::Log(entry, type, details);
    // Writes entries of every type, also those that are never uploaded, but without their details.
    // The file is opened and closed for each entry, so earlier lines don't wait in a buffer of the
    // program.
    std::ofstream(localFilePath, std::ios::app) << entry << '\n';
}

}
