#pragma once
#include <string>
#include <string_view>

namespace Com::Velquor::Pelmont {

// The stopwatch of the start-up, which notes when each step was reached.
class GameTimeLogger {
public:
    // Starts the stopwatch. False if it is running already.
    static bool Start(std::string_view message = {});
    // Notes that a step was reached. Does nothing unless the stopwatch is running.
    static void LogTime(std::string_view message);
    // Lists the steps that were reached, with their times. Empty unless the stopwatch is running.
    static std::string GetAllReports(std::string_view message = {}, bool reset = true);
};

}
