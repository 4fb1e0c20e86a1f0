#include "framework/services/gateway/BaseRemoteServiceBatch.h"
#include "engine/core/Json.h"
#include "engine/core/files/Digest.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Standstill.h"
#include "engine/net/Http.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/IGameConfigManager.h"
#include "framework/core/config/Settings.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/gateway/GameLaunches.h"
#include "framework/services/gateway/IGateway.h"
#include "framework/services/gateway/IGatewayAnalytics.h"

namespace Com::Velquor::Pelmont {
namespace {

constexpr double LongestStandstillSeconds = 5;

Ptr<BaseBatchResponse> TryRead(std::string_view text) {
    try {
        return Text::TrimView(text).starts_with('{') ? FromJson<BaseBatchResponse>(text) : nullptr;
    } catch (const std::exception&) {
        return nullptr;
    }
}

// Logs the request or reply of a failed batch, up to the first member that may hold a secret, such as a token.
void LogFailedPayload(std::string_view text) {
    std::size_t end = text.npos;
    for (const char* secret : {"\"BatchEntries\"", "\"BatchResponses\"", "Token\"", "Secret\""}) end = std::min(end, text.find(secret));
    GameEngine::LogError(
        Format("Batch execution failed with the following payload:\n{0}{1}", text.substr(0, end), end == text.npos ? "" : Url::Masked));
}

}

BaseRemoteServiceBatch::BaseRemoteServiceBatch(BatchSender sender, std::string batchServiceName, std::string batchServiceMethod)
    : sender(std::move(sender)), batchServiceName(std::move(batchServiceName)), batchServiceMethod(std::move(batchServiceMethod)),
      requestId(Digest::NewGuid()) {}

void BaseRemoteServiceBatch::ShiftServices(const List<Ptr<IRemoteService>>& first) {
    for (int i = 0; i < first.Count(); ++i) services.Insert(i, first[i]);
}

std::string BaseRemoteServiceBatch::BatcherURL() const {
    using Url::Escape;
    return Format("{0}{1}/{2}?playerId={3}&secret={4}&gv={5}&lv={6}&gcv={7}&platform={8}&idfa={9}", GameEngine::Gateway()->GatewayRoot(),
                  batchServiceName, batchServiceMethod, sender.playerId.empty() ? "none" : Escape(sender.playerId),
                  Escape(sender.playerSecret), Escape(sender.gameVersion), Escape(sender.localizationVersion),
                  Escape(sender.gameConfigVersion), Escape(sender.platform), IGatewayAnalytics::AdvertisingId());
}

std::string BaseRemoteServiceBatch::MaskedEntries(const IRemoteServiceBatch& batch) {
    List<std::string> entries;
    for (const auto& service : batch.ServicesList()) entries.Add(service->MaskedURL(true));
    return Text::Join(entries, BatchDelimiter);
}

int BaseRemoteServiceBatch::TimeOutInSeconds() { return Settings::IntOr("ServiceTimeoutSeconds", 30); }

Routine BaseRemoteServiceBatch::Execute() {
    if (services.IsEmpty()) {
        GameEngine::LogError("Could not execute empty batch.  Aborting.");
        co_return;
    }
    batchURLsList.Clear();
    for (const auto& service : services) batchURLsList.Add(service->BuildURL(true));

    FormFields form;
    form.Set("batch", Text::Join(batchURLsList, BatchDelimiter));
    standstillWhenSent = StandstillSeconds();
    Answer<HttpResponse> answer;
    Http::Send({.method = "POST",
                .url = BatcherURL(),
                .body = Url::EncodeForm(form),
                .headers = {{"Content-Type", "application/x-www-form-urlencoded"}, {RequestIdHeader, requestId}, GameLaunches::Header()},
                .timeoutSeconds = double(TimeOutInSeconds())},
               answer);
    co_await answer;
    if (isDestroyed || !answer.HasCome()) co_return;

    const HttpResponse& http = answer.value;
    if (http.IsSuccessful()) {
        ProcessResponse(http.body, http.status);
    } else {
        GameEngine::LogError(Format("Failed to execute service batch [{0}]\nhttp code[{1}]\nErr[{2}]\nBatch[{3}]", Url::Mask(BatcherURL()),
                                    http.status, http.error, MaskedEntries(*this)));
        Report(false, nullptr, true, http.status);
    }
}

void BaseRemoteServiceBatch::ProcessResponse(const std::string& text, std::int64_t httpCode) {
    batchResponse = TryRead(text);
    if (!batchResponse) {
        LogFailedPayload(text);
        return Report(false, nullptr, true, httpCode);
    }

    const BaseBatchResponse& reply = *batchResponse;
    if (!reply.RequiredGameConfigVersion.empty() || !reply.RequiredLocalizationVersion.empty()) {
        GameEngine::LogEntry("Gateway returned a required game config version [" + reply.RequiredGameConfigVersion +
                             "] and/or localization version [" + reply.RequiredLocalizationVersion +
                             "] invoking corresponding managers to download required version(s).");
        // Leaves out `Report`, so that the gateway goes on waiting for this batch. It then sends nothing more until the game has reloaded.
        GameEngine::GetService<IGameConfigManager>()->OnNewConfigRequired(reply.RequiredGameConfigVersion,
                                                                          reply.RequiredLocalizationVersion);
    } else if (reply.IsSuccessful() || reply.ResultCode == BaseServiceErrorCodes::BATCH_ENTRY_ERROR) {
        // Ignores the time in a reply that has lain unread while the device slept.
        const bool isFresh = StandstillSeconds() - standstillWhenSent < LongestStandstillSeconds;
        if (isFresh && reply.ServerTimestamp >= 0) ServerTime::RefreshServerOffset(reply.ServerTimestamp);
        ProcessEntries(httpCode);
    } else {
        if (!GameEngine::Gateway()->IsHandledBatchError(reply.ResultCode)) LogFailedPayload(text);
        Report(false, batchResponse, true, httpCode);
    }
}

void BaseRemoteServiceBatch::ProcessEntries(std::int64_t httpCode) {
    const BaseBatchResponse& reply = *batchResponse;
    for (int i = 0; i < services.Count(); ++i) {
        if (i >= reply.BatchEntries.Count() || i >= reply.BatchResponses.Count() || reply.BatchEntries[i] != batchURLsList[i]) {
            GameEngine::LogError("Batch execution failed.  The response is out of sync.");
            return Report(false, nullptr, true, httpCode);
        }
        const Ptr<IRemoteService> service = services[i];
        service->ProcessResponse(reply.BatchResponses[i]);
        if (const auto response = service->Response(); !response || !response->IsSuccessful()) {
            GameEngine::LogError("A service in the batch returned an error [" + (response ? response->ErrorMsg : "N/A") +
                                 "].  Aborting batch processing.");
            Report(false, response, false, httpCode);
            break; // no `return`, as the report below sends the calls after this one again
        }
    }
    Report(true, nullptr, false, httpCode);
}

void BaseRemoteServiceBatch::Report(bool success, Ptr<IServiceResponse> failedResponse, bool isBatchError, std::int64_t httpCode) {
    // A service's callback may have destroyed the gateway, and with it this batch.
    if (!isDestroyed) GameEngine::Gateway()->OnBatchExecuted(*this, success, std::move(failedResponse), isBatchError, httpCode);
}

void BaseRemoteServiceBatch::Destroy(bool destroyServices) {
    if (std::exchange(isDestroyed, true)) return;
    if (destroyServices)
        for (const auto& service : services) service->Destroy();
    services.Clear();
}

}
