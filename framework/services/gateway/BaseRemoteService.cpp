#include "framework/services/gateway/BaseRemoteService.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/DateTime.h"
#include "engine/core/values/Random.h"
#include "engine/net/Http.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/core/performance/IPerformanceManager.h"
#include "framework/services/gateway/IGateway.h"
#include "framework/services/gateway/IGatewayAnalytics.h"

namespace Com::Velquor::Pelmont {

RemoteService::RemoteService(std::string serviceName, std::string serviceMethod, ServiceFields fields, RemoteServiceCallback onSuccess,
                             RemoteServiceCallback onFail)
    : serviceName(std::move(serviceName)), serviceMethod(std::move(serviceMethod)), fields(std::move(fields)),
      onSuccess(std::move(onSuccess)), onFail(std::move(onFail)), startTime(DateTime::UtcNow().Ticks()),
      shouldSample(Random::Shared().Chance(SampleRate())) {}

float RemoteService::SampleRate() { return Settings::FloatOr("AnalyticsServiceRequestSampleRate", 0); }

std::string RemoteService::Address(bool ommitGateway, bool maskSecrets) const {
    std::string url = ommitGateway ? "" : GameEngine::Gateway()->GatewayRoot();
    url.append(serviceName).append("/").append(serviceMethod);
    if (fields.addPlayerId || fields.addGameConfigVersion || !fields.values.IsEmpty())
        url.append("/").append(ServiceUtils::PrepFields(fields.addPlayerId, fields.addGameConfigVersion, fields.values, maskSecrets));
    return url;
}

Routine RemoteService::Invoke() {
    Answer<HttpResponse> answer;
    Http::Post(BuildURL(false), answer);
    co_await answer;
    if (isDestroyed || !answer.HasCome()) co_return;

    if (answer.value.IsSuccessful()) {
        ProcessResponse(answer.value.body);
    } else {
        GameEngine::LogError(Format("Failed to execute service [{0}] \n{1}", MaskedURL(false), answer.value.error));
        InvokeCallbacks(false);
    }
}

void RemoteService::ProcessResponse(std::string_view text) {
    const auto millisecondsSinceStart = [this] { return (DateTime::UtcNow().Ticks() - startTime) / TimeSpan::TicksPerMillisecond; };
    const std::int64_t arrival = millisecondsSinceStart();
    try {
        response = nullptr;
        if (const std::string_view json = Text::TrimView(text); !json.empty() && json != "null") {
            response = ReadResponse(json);
            PostProcessResponse();
        }
    } catch (const std::exception& failure) {
        GameEngine::LogError(
            Format("Failed to parse service response of type [{0}].\n{1}\n{2}", ResponseTypeName(), failure.what(), MaskedURL(true)));
        return InvokeCallbacks(false);
    }

    if (const auto* performance = GameEngine::FindService<IPerformanceManager>())
        if (const auto counter = performance->RemoteServiceCallCounter()) counter->IncrementCallCount();
    InvokeCallbacks(response && response->IsSuccessful());
    if (auto* analytics = shouldSample ? GameEngine::FindService<IGatewayAnalytics>() : nullptr)
        analytics->LogServiceMethodResponseTime(serviceMethod, arrival, millisecondsSinceStart());
}

void RemoteService::InvokeCallbacks(bool success) {
    const RemoteServiceCallback callback = success ? onSuccess : onFail;
    onSuccess = onFail = {};
    callback(PtrTo(this));
    if (const auto gateway = GameEngine::Gateway()) gateway->OnServiceExecuted(*this, success, response);
}

void RemoteService::Destroy() {
    isDestroyed = true;
    onSuccess = onFail = {};
}

}
