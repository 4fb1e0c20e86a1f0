/*
 * Carries a raid request from its address to its outcome. `Send` gives it to the gateway, `Invoke`
 * builds the URL and headers and waits for the answer, and `ProcessResponse` reads a successful
 * body. Success, a failed exchange and an unreadable body all finish in `End`, which tells first
 * the caller and then the gateway.
 */
#include "game/features/raids/RaidsGateway.h"

#include "engine/core/text/Text.h"
#include "engine/net/PatientHttp.h"
#include "engine/net/Url.h"
#include "framework/core/localization/ILocalizationManager.h"
#include "framework/core/performance/IPerformanceManager.h"
#include "framework/services/gateway/BatchRecords.h"
#include "framework/services/gateway/GameLaunches.h"
#include "game/CorvaneEngine.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/features/raids/RaidsManager.h"

namespace Com::Velquor::Corvane {

// Asks for the token anew for each request, so one that an earlier reply has renewed is used at
// once. An empty token is logged, but the request still goes out.
void RaidsGateway::AddAuthorizationHeader(HttpRequest& request) const {
    const std::string token = authHeaderFunc();
    if (token.empty()) GameEngine::LogError("Missing Auth Header for Raid. Request will likely fail.");
    request.headers.Add({"Authorization", "Bearer " + token});
}

std::string RaidsGateway::PlayerId() const { return CorvaneEngine::PlayerId(); }
std::string RaidsGateway::GameConfigVersion() const { return GameEngine::Gateway()->GameConfigVersion(); }
std::string RaidsGateway::LocalizationVersion() const { return GameEngine::LocalizationManager()->Version(); }

void RaidRequest::Send(Ptr<RaidRequest> request) { Raids().Gateway()->InvokeService(std::move(request)); }

std::string RaidRequest::BuildURL(bool omitGateway) const {
    std::string url = Format("{0}/{1}/{2}/{3}", omitGateway ? "" : Raids().Gateway()->GatewayRoot(), ServiceName(), ServiceMethod(),
                             Url::Escape(CorvaneEngine::PlayerId()));
    // Escaping keeps a slash inside an argument from starting a new part of the path. Commas are
    // put back because they separate the values of a list: "1,2" is escaped to "1%2c2" and then
    // restored.
    for (const std::string& argument : address.arguments) url += "/" + Text::Replace(Url::Escape(argument), "%2c", ",");
    return url;
}

Routine RaidRequest::Invoke() {
    HttpRequest request{.method = address.httpMethod, .url = BuildURL(false)};
    Raids().Gateway()->AddAuthorizationHeader(request);
    request.headers.Add(GameLaunches::Header());
    if (request.method == "POST") {
        request.headers.Add({"Content-Type", "application/x-www-form-urlencoded"});
        // The server recognises a repeated request by this id, and doesn't carry it out twice.
        request.headers.Add({RequestIdHeader, Raids().LatestSpinToken()});
    }
    Answer<HttpResponse> answer;
    Http::SendPatiently(request, answer);
    co_await answer;
    // `Destroy` may have run during the wait. Leaving here skips `End`, so neither the caller nor
    // the gateway hears of this request.
    if (isDestroyed || !answer.HasCome()) co_return;

    // Must be set before `TakeResponse`, which copies the status and the error from it.
    exchange = answer.value;
    if (exchange.IsSuccessful()) co_return ProcessResponse(exchange.body);
    GameEngine::LogError("Failed to execute service [{0}] \n{1}", request.url, exchange.error);
    // An empty JSON object yields a response with no data from the server, so the caller still
    // gets an object that holds the status and error.
    TakeResponse("{}");
    End(false);
}

void RaidRequest::TakeResponse(std::string_view text) {
    response = ReadResponse(text);
    // Status 409 means that the player has meanwhile played on another device.
    response->ResultCode = exchange.status == 409 ? ServicesErrorCodes::SLOTS_SPIN_USING_MULTIPLE_DEVICE : exchange.status;
    response->ErrorMsg = exchange.error;
}

void RaidRequest::ProcessResponse(std::string_view text) {
    try {
        TakeResponse(text);
    } catch (const std::exception& failure) {
        GameEngine::LogError("Failed to parse service response of type [{0}].\n{1}\n{2}", ResponseTypeName(), failure.what(),
                             BuildURL(true));
        // If reading threw, `response` was never assigned and stays null. Returning here also
        // leaves the call out of the performance count.
        return End(false);
    }
    if (const auto* performance = GameEngine::FindService<IPerformanceManager>(); performance && performance->RemoteServiceCallCounter())
        performance->RemoteServiceCallCounter()->IncrementCallCount();
    // A reply that was read without trouble can still count as a failure, since the response
    // itself decides.
    End(response->IsSuccessful());
}

void RaidRequest::End(bool success) {
    // Emptying the member before the call ensures that the callback runs at most once.
    std::exchange(onAnswered, {})(PtrTo(this));
    Raids().Gateway()->OnServiceExecuted(*this, success, response);
}

void RaidRequest::Destroy() {
    isDestroyed = true;
    onAnswered = {};
}

}
