/*
 * Records named steps with the time since Start, and turns them into a text report. The stopwatch
 * and the steps are shared by the whole program, and an empty Stopwatch means that nothing is
 * being recorded.
 */
#include "framework/core/performance/GameTimeLogger.h"

#include "engine/core/values/TimeSpan.h"
#include "framework/core/GameEngine.h"

#include <chrono>

namespace Com::Velquor::Pelmont {

namespace {

struct Checkpoint {
    std::string Message;
    TimeSpan Timestamp;
};

// A clock of its own, because `Clock` stands still during a frame, and much of the start-up happens within one.
std::optional<std::chrono::steady_clock::time_point> Stopwatch;
List<Checkpoint> Logs;

// Reads Stopwatch without a check, so callers must make sure that it is set.
TimeSpan Elapsed() { return TimeSpan::FromSeconds(std::chrono::duration<double>(std::chrono::steady_clock::now() - *Stopwatch).count()); }

}

bool GameTimeLogger::Start(std::string_view message) {
    if (Stopwatch) {
        GameEngine::LogEntry("Stop watch already running");
        return false;
    }
    Logs.Clear();
    Stopwatch = std::chrono::steady_clock::now();
    if (!message.empty()) LogTime(message);
    return true;
}

void GameTimeLogger::LogTime(std::string_view message) {
    if (Stopwatch) Logs.Add({std::string(message), Elapsed()});
}

std::string GameTimeLogger::GetAllReports(std::string_view message, bool reset) {
    if (!Stopwatch) return {};
    // Noted before the total is taken, so the closing step is part of the report.
    if (!message.empty()) LogTime(message);

    std::string report = Format("--------------- RESULT: {0} -------------------\n", Elapsed());
    for (int i = 0; i < Logs.Count(); ++i) {
        AppendFormat(report, "-  {0} @ {1} ", Logs[i].Message, Logs[i].Timestamp);
        // The time since the previous step: steps at 1.2 and 3.0 seconds show 1.8 on the second
        // line. The first has none before it.
        if (i > 0) AppendFormat(report, "[{0}] ", Logs[i].Timestamp - Logs[i - 1].Timestamp);
        report += '\n';
    }
    // Without a reset the stopwatch runs on, and Start keeps returning false.
    if (reset) {
        Logs.Clear();
        Stopwatch.reset();
    }
    return report + "---------------- END ---------------------";
}

}
