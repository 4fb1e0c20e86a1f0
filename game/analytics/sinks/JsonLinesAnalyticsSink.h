#pragma once
#include "engine/core/Routine.h"
#include "game/analytics/sinks/IAnalyticsSink.h"

namespace Com::Velquor::Corvane {

// The desktop's sink: one JSON line for each call, with the backend's time, written within a second. Only the user can read the file, as it
// names the player.
//   {"time":1767225600000,"service":"Amplitude","call":"logEvent","event":"store_open","properties":{"game_fps":30}}
class JsonLinesAnalyticsSink : public Object, public IAnalyticsSink {
public:
    // A file that has reached this size becomes "<path>.old", in place of the one before.
    static constexpr std::int64_t MaxFileSize = 8 << 20;

    // "analytics.jsonl" in the device's data folder.
    static std::string DefaultPath();

    explicit JsonLinesAnalyticsSink(std::string path = DefaultPath()) : path(std::move(path)) {}

    void Send(AnalyticsService service, const AnalyticsCall& call) override;
    void Flush() override;

private:
    std::string path;
    std::string unwritten;
    Running comingFlush;
};

}
