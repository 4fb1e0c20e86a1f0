#pragma once
#include <string>
#include <string_view>

namespace Com::Velquor::Pelmont {

// The stopwatch of the start-up, which notes when each step was reached.
class GameTimeLogger {
public:
    // False when it runs already.
    static bool Start(std::string_view message = {});
    // Does nothing unless it runs.
    static void LogTime(std::string_view message);
    // Empty unless it runs.
    static std::string GetAllReports(std::string_view message = {}, bool reset = true);
};

}
