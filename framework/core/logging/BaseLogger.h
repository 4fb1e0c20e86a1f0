#pragma once
#include "engine/core/Log.h"
#include "engine/core/values/DateTime.h"
#include "framework/core/logging/IGameLogger.h"
#include "framework/core/logging/LocationRecords.h"

namespace Com::Velquor::Pelmont {

struct BaseLogEntry {
    std::string CompleteContent() const { return DetailedContent.empty() ? Content : Content + "\n" + DetailedContent; }

    DateTime Timestamp;
    float TimeSinceGameStart = 0;
    std::string Content;
    std::string DetailedContent;
    LogEntryTypeEnum LogType = LogEntryTypeEnum::None;
};

// Collects the game's warnings and errors, and those of the engine, and uploads them every few seconds. A failed upload is lost.
class BaseLogger : public Object, public IGameLogger {
public:
    static constexpr const char* InternalLogIdentifier = "@I>";
    static constexpr const char* UnhandledLogIdentifier = "!!UNHANDLED!!>";
    static constexpr const char* BackendLogDelimiter = "@!@";

    // If `loggerServiceURL` or `playerIdDelegate` is empty, entries aren't uploaded until it is set.
    explicit BaseLogger(std::string loggerServiceURL = {}, Delegate<std::string()> playerIdDelegate = {},
                        float backendLoggingIntervalSec = 3, bool allowBackendLogging = true);

    bool AllowBackendLogging() const override { return allowBackendLogging; }
    void SetAllowBackendLogging(bool allow) override { allowBackendLogging = allow; }
    bool AllowDetailedLogToServer() const { return allowDetailedLogToServer; }
    int MaxLogToServerErrorCount() const { return maxLogToServerErrorCount; }
    void SetLoggingGateway(std::string_view url, bool allowDetailedLog, int maxErrorCount) override;
    void SetBackendLoggingFilter(List<std::string> keywords) override { backendFilterKeywords = std::move(keywords); }
    using IGameLogger::Log;
    void Log(std::string_view entry, LogEntryTypeEnum type, std::string_view details = {}, bool isUnhandled = false) override;
    void Destroy() override;

    // Asks a geolocation service where the device is. Until one has answered, uploads say "N/A".
    void QueryLocation(std::string url);

protected:
    virtual void RegisterUnhandledLogsListener();
    virtual void UnregisterUnhandledLogsListener();
    static void LogToConsole(std::string_view message, bool isError = false, bool isWarning = false);

private:
    void CatchLogMessage(const LogMessage& message);
    bool PassesBackendFilter(const BaseLogEntry& entry) const;
    void OnUpdate(float frameTime);
    void Upload();

    List<std::string> backendFilterKeywords;
    std::string loggerServiceURL;
    Delegate<std::string()> playerIdDelegate;
    List<BaseLogEntry> logToBackendEntriesList;
    float backendLoggingIntervalSec;
    float timeSinceLastBackendLog = 0;
    bool isUploading = false;
    Ptr<LocationQueryJsonResponse> locationObject;
    bool allowBackendLogging;
    bool allowDetailedLogToServer = false;
    int maxLogToServerErrorCount = 0;
};

// A logger that also writes every entry to a file, which it empties first.
class BaseLocalFileLogger : public BaseLogger {
public:
    explicit BaseLocalFileLogger(std::string localFilePath);

    const std::string& LocalFilePath() const { return localFilePath; }
    using IGameLogger::Log;
    void Log(std::string_view entry, LogEntryTypeEnum type, std::string_view details = {}, bool isUnhandled = false) override;

private:
    std::string localFilePath;
};

// Only writes to the engine's console.
class BaseEngineLogger : public BaseLogger {
public:
    using IGameLogger::Log;
    void Log(std::string_view entry, LogEntryTypeEnum, std::string_view = {}, bool = false) override { LogToConsole(entry); }
};

}
