#pragma once
#include "engine/core/Routine.h"
#include "game/analytics/sinks/IAnalyticsSink.h"

namespace Com::Velquor::Corvane {

// The sink for the desktop. Writes one JSON line for each call into a file, at the latest after a second. As the lines name the player,
// only the owner can read the file.
//   {"time":1767225600000,"service":"Amplitude","call":"logEvent","event":"store_open","properties":{"game_fps":30}}
class JsonLinesAnalyticsSink : public Object, public IAnalyticsSink {
public:
    // How large the file may grow. Then it is renamed to "<path>.old", in place of the last file of that name.
    static constexpr std::int64_t MaxFileSize = 8 << 20;

    // The file "analytics.jsonl" in the device's data folder.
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
