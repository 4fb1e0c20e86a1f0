#pragma once
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "game/analytics/sinks/JsonLinesAnalyticsSink.h"
#include "tests/support/EngineTest.h"

namespace Com::Velquor::Corvane {

// How many spins were reported to analytics with exactly this `gameId`, and with `property` in their JSON. The setting
// "AnalyticsSpinResultBatchSize" must be 1, as one report otherwise covers several spins.
inline int ReportedSpins(std::string_view gameId, std::string_view property = {}) {
    EngineTest::StepSeconds(2);
    return Text::Split(Files::Read(JsonLinesAnalyticsSink::DefaultPath()).value(), '\n').Count([&](const std::string& line) {
        return Text::Contains(line, "Amplitude") && Text::Contains(line, Format("\"{0}\"", gameId)) && Text::Contains(line, property);
    });
}

}
