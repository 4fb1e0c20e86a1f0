#pragma once
#include "engine/core/Delegate.h"

namespace Com::Velquor {

enum class LogKind { Plain, Warning, Assertion, Error, Exception };

struct LogMessage {
    LogKind kind = LogKind::Plain;
    std::string text;
    std::string stack;
    // Lets a logger that both writes and listens know its own messages.
    const void* sender = nullptr;

    bool IsError() const { return kind >= LogKind::Assertion; }
};

// The one road of all messages: to the console, the framework's logger, the cook's list of faults and the tests.
class Log {
public:
    static void Info(std::string text) { Write({LogKind::Plain, std::move(text)}); }
    static void Warning(std::string text) { Write({LogKind::Warning, std::move(text)}); }
    static void Error(std::string text) { Write({LogKind::Error, std::move(text)}); }
    // From a worker thread it reaches only the console.
    static void Write(LogMessage message) noexcept;

    static Listeners<const LogMessage&>& Written();
    // Messages of this kind and worse are printed; warnings by default.
    static void SetConsoleLevel(LogKind least);
    static void SilenceConsole();

    // While it lives, messages begin with a place in the content, such as "button.template.jsonc:12".
    class Place {
    public:
        explicit Place(std::string place);
        Place(const Place&) = delete;
        ~Place();

    private:
        std::string outer;
    };
};

}
