/*
 * Accepts the calls of the analytics interface and drops what they bring, so callers need no
 * special case when analytics are off. Its one piece of state is a flag that `Init` sets.
 */
#pragma once
#include "framework/services/analytics/IAnalyticsManager.h"

namespace Com::Velquor::Pelmont {

// Analytics that report nothing, for programs that only check a configuration.
class AnalyticsNullImplementation : public Object, public IAnalyticsManager {
public:
    // False until `Init` has run; `Destroy` doesn't reset it.
    bool IsReady() const { return isReady; }
    void Init() override { isReady = true; }
    GameServiceTypeEnum GameServiceType() const override { return GameServiceTypeEnum::Core; }
    std::string ServiceReport() const override { return {}; }
    void Destroy() override {}
    void ResumeSession() override {}
    void PauseSession() override {}
    // The caller's dictionary stays as it was, with no common data added.
    void RecordCustomEvent(std::string_view, Ptr<AnalyticsData>) override {}
    void RecordMonetizationEvent(const List<AnalyticsValue>&) {}
    AnalyticsData EventsCommonData() const override { return {}; }
    AnalyticsData EventsEssentialData() const override { return {}; }
    // Reads the same as an id that the platform hasn't told yet.
    std::optional<std::string> GetAdvertisingId() const override { return std::nullopt; }

private:
    bool isReady = false;
};

}
