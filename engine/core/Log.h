#pragma once
#include "engine/core/Delegate.h"

namespace Com::Velquor {

enum class LogKind { Plain, Warning, Assertion, Error, Exception };

struct LogMessage {
    LogKind kind = LogKind::Plain;
    std::string text;
    std::string stack;
    // The logger that wrote the message, if any. So a logger that also listens to the log can skip its own messages.
    const void* sender = nullptr;

    bool IsError() const { return kind >= LogKind::Assertion; }
};

// All log messages go through here. The console, the framework's logger, the content build and the tests receive them.
class Log {
public:
    static void Info(std::string text) { Write({LogKind::Plain, std::move(text)}); }
    static void Warning(std::string text) { Write({LogKind::Warning, std::move(text)}); }
    static void Error(std::string text) { Write({LogKind::Error, std::move(text)}); }
    // A message from a worker thread reaches only the console.
    static void Write(LogMessage message) noexcept;

    static Listeners<const LogMessage&>& Written();
    // Sets the least serious kind of message that the console prints. By default that is a warning.
    static void SetConsoleLevel(LogKind least);
    static void SilenceConsole();

    // While this object exists, all log messages begin with this file and line, such as "button.template.jsonc:12", or with none if `file`
    // is empty. The text of `file` must outlive this object.
    class Place {
    public:
        Place(std::string_view file, int line) : file(file), line(line), outer(std::exchange(current, this)) {}
        Place(const Place&) = delete;
        ~Place() { current = outer; }

    private:
        friend class Log;
        static thread_local constinit const Place* current;

        std::string_view file;
        int line;
        const Place* outer;
    };
};

}
