#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"

#include <exception>
#include <string>

namespace Com::Velquor::Pelmont {

ENUM(LogEntryTypeEnum, None, Warning, Error, Log, Trace)

// Receives the log calls of `GameEngine`.
class IGameLogger {
public:
    virtual ~IGameLogger() = default;

    virtual bool AllowBackendLogging() const = 0;
    virtual void SetAllowBackendLogging(bool allow) = 0;
    // An upload carries at most `maxErrorCount` entries, if that is above 0.
    virtual void SetLoggingGateway(std::string_view url, bool allowDetailedLog, int maxErrorCount) = 0;
    // Entries that contain one of the keywords, in any letter case, are not uploaded.
    virtual void SetBackendLoggingFilter(List<std::string> keywords) = 0;
    virtual void Log(std::string_view entry, LogEntryTypeEnum type, std::string_view details = {}, bool isUnhandled = false) = 0;
    void Log(const std::exception& exception) { Log(exception.what(), LogEntryTypeEnum::Error); }
    virtual void Destroy() = 0;
};

}
