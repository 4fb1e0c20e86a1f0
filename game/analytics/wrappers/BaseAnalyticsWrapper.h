#pragma once
#include "framework/services/analytics/IAnalyticsLibraryWrapper.h"
#include "game/analytics/CorvaneAnalyticsDataConstants.h"
#include "game/analytics/sinks/IAnalyticsSink.h"

#include <exception>

namespace Com::Velquor::Corvane {

// The base of the wrappers for the four analytics services. Errors are logged here, so that a service that fails doesn't keep events from
// the others.
class BaseAnalyticsWrapper : public Object, public IAnalyticsLibraryWrapper {
public:
    bool IsReady() const override { return false; }
    void Init(Ref<IAnalyticsManager> owner) override { ownerManager = owner; }
    void ResumeSession() override {}
    void PauseSession() override {}
    void Destroy() override {}
    void RecordCustomEvent(std::string_view eventType, const Ptr<AnalyticsData>& eventData) final;
    void RecordPurchase(const AnalyticsPurchase& purchase) final;

protected:
    BaseAnalyticsWrapper(AnalyticsService service, Ptr<IAnalyticsSink> sink) : sink(std::move(sink)), service(service) {}

    // `eventData` is never null.
    virtual void OnCustomEvent(std::string_view eventType, const Ptr<AnalyticsData>& eventData) = 0;
    virtual void OnPurchase(const AnalyticsPurchase& purchase) = 0;
    virtual void OnError(const std::exception& error) const;

    AnalyticsData GetCommonEventData() const { return ownerManager ? ownerManager->EventsCommonData() : AnalyticsData(); }
    void Send(const AnalyticsCall& call) { sink->Send(service, call); }

    Ptr<IAnalyticsSink> sink;
    Ref<IAnalyticsManager> ownerManager;

private:
    AnalyticsService service;
};

}
