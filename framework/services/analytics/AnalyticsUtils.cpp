/*
 * Prepares event parameters for services that take only texts and numbers, and reads lists of
 * names from the settings. A second pass over the same dictionary changes nothing, because the
 * first leaves no absent value, flag or enum and has added the frame rate.
 */
#include "framework/services/analytics/AnalyticsUtils.h"

#include "engine/core/text/Text.h"
#include "engine/core/values/Saturate.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/services/analytics/BaseAnalyticsDataConstants.h"

namespace Com::Velquor::Pelmont::AnalyticsUtils {

AnalyticsData& FoolProofParams(AnalyticsData& eventParams) {
    using enum AnalyticsValue::Type;
    for (auto& [key, value] : eventParams) {
        if (value.IsAbsent()) value = NotAvailable;
        else if (value.GetType() == Bool || value.GetType() == Enum) value = value.ToString();
    }
    constexpr const char* fps = BaseAnalyticsDataConstants::ME_GameFps;
    // A frame rate that was given but absent has just become "N/A"; its key exists, so it isn't
    // measured here.
    if (!eventParams.Contains(fps)) eventParams.Set(fps, FramesPerSecond());
    return eventParams;
}

Ptr<AnalyticsData> FoolProofParams(const Ptr<AnalyticsData>& eventParams) {
    // A dictionary that the caller passes is changed in place, not copied.
    Ptr<AnalyticsData> data = eventParams ? eventParams : Create<AnalyticsData>();
    FoolProofParams(*data);
    return data;
}

std::int64_t FramesPerSecond() { return Saturate::RoundToLong(GameEngine::CurrentFPS()); }

List<std::string> NamesInSetting(std::string_view key) {
    // "a & b&" gives "a" and "b".
    return Text::Split(Settings::TextOr(key, ""), '&', Text::Empties::Drop).Select([](const std::string& name) {
        return Text::Trim(name);
    });
}

}
