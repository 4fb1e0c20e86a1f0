/*
 * Puts the current Place in front of a message, prints it to stderr if it is serious enough, and
 * then hands it to the listeners on the main thread.
 */
#include "engine/core/Log.h"

#include <atomic>
#include <cstdio>
#include <unistd.h>

namespace Com::Velquor {

namespace {

// Atomic because worker threads read it in Write too.
std::atomic<int> consoleLevel = int(LogKind::Warning);
thread_local int depth = 0;

bool IsMainThread() {
    // On Linux the main thread's id equals the process id. Each thread asks once and keeps the
    // answer.
    static thread_local const bool isMain = gettid() == getpid();
    return isMain;
}

}

thread_local constinit const Log::Place* Log::Place::current = nullptr;

void Log::Write(LogMessage message) noexcept {
    if (const Place* place = Place::current; place && !place->file.empty())
        message.text = std::string(place->file) + ":" + std::to_string(place->line) + ": " + message.text;
    if (int(message.kind) >= consoleLevel) {
        // Indexed by LogKind, so the order must match that enum.
        static constexpr const char* prefixes[] = {"", "warning: ", "assertion: ", "error: ", "unhandled: "};
        std::fprintf(stderr, "%s%s\n", prefixes[int(message.kind)], message.text.c_str());
    }
    if (!IsMainThread() || depth >= 3) return; // a listener that logs errors itself must not be called for ever
    ++depth;
    Written()(message);
    --depth;
}

Listeners<const LogMessage&>& Log::Written() {
    // Never destroyed, so that destructors of static objects can still log.
    static auto& listeners = *new Listeners<const LogMessage&>;
    return listeners;
}

void Log::SetConsoleLevel(LogKind least) { consoleLevel = int(least); }
void Log::SilenceConsole() { consoleLevel = int(LogKind::Exception) + 1; }

}
