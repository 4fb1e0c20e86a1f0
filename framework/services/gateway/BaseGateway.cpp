#include "framework/services/gateway/BaseGateway.h"
#include "engine/core/Clock.h"
#include "engine/core/Json.h"
#include "engine/core/text/Text.h"
#include "engine/net/PatientHttp.h"
#include "engine/net/Url.h"
#include "framework/core/GameEngine.h"
#include "framework/core/state/IPlayerStateManager.h"
#include "framework/services/gateway/BaseRemoteServiceBatch.h"
#include "framework/services/gateway/IGatewayAnalytics.h"
#include "framework/ui/view/BaseViewComponent.h"

namespace Com::Velquor::Pelmont {

// Runs the calls as routines of a scene object, so that they end without a callback when the game reloads.
class GatewayViewComponent : public BaseViewComponent {
public:
    void Run(Routine call) { Start(Await(std::move(call))); }

private:
    Routine Await(Routine call) { co_await call; }

    FIELDS(GatewayViewComponent, BaseViewComponent)
};

COMPONENT(GatewayViewComponent)

BaseGateway::BaseGateway(std::string root, std::string serviceName, std::string serviceMethod, int executionIntervalFrames, int failRetries,
                         float retriesIntervalSeconds, float retriesIntervalMultiplier)
    : gatewayRoot(std::move(root)), batchServiceName(std::move(serviceName)), batchServiceMethod(std::move(serviceMethod)),
      gatewayView(SceneObject::Create("Gateway")->Add<GatewayViewComponent>()),
      allowBatching(!batchServiceName.empty() && !batchServiceMethod.empty()), executionIntervalFrames(executionIntervalFrames),
      framesSinceLastCall(executionIntervalFrames), failRetries(failRetries), retriesIntervalSeconds(retriesIntervalSeconds),
      retriesIntervalMultiplier(retriesIntervalMultiplier) {
    GameEngine::LogEntry(Format("BaseGateway initialized gatewayRoot:[{0}], batchServiceName:[{1}], batchServiceMethod[{2}], "
                                "executionIntervalFrames[{3}], failRetries[{4}]",
                                gatewayRoot, batchServiceName, batchServiceMethod, executionIntervalFrames, failRetries));
}

std::string BaseGateway::ServiceReport() const {
    return Format("Gateway [{0}] idle [{1}] suspended [{2}] retry [{3}/{4}]", gatewayRoot, IsIdle(), suspendExecution, currentRetry,
                  failRetries);
}

void BaseGateway::InvokeService(Ptr<IRemoteService> service) {
    latest = service.Get();
    if (allowBatching) {
        CollectingBatch().AddService(std::move(service));
    } else if (IsIdle() && !suspendExecution && framesSinceLastCall >= executionIntervalFrames) {
        return Execute(std::move(service));
    } else {
        servicesQueue.Add(std::move(service));
    }
    CheckNextExecution();
}

IRemoteServiceBatch& BaseGateway::CollectingBatch() {
    if (!queuedBatch) {
        BatchSender sender{PlayerId(),
                           PlayerSecret(),
                           GameEngine::GameVersion(),
                           LocalizationVersion(),
                           GameConfigVersion(),
                           GameEngine::CurrentPlatform()};
        queuedBatch = Create<BaseRemoteServiceBatch>(std::move(sender), batchServiceName, batchServiceMethod);
    }
    return *queuedBatch;
}

void BaseGateway::CheckNextExecution() {
    const bool mayStart = allowBatching ? queuedBatch && !executingBatch : !executingService;
    if (mayStart && !suspendExecution) GameEngine::AddOnUpdateListener({this, &BaseGateway::UpdateNextExecutionTime});
}

void BaseGateway::StopPacing() { GameEngine::RemoveOnUpdateListener({this, &BaseGateway::UpdateNextExecutionTime}); }

void BaseGateway::UpdateNextExecutionTime(float) {
    if (++framesSinceLastCall < executionIntervalFrames) return;

    if (queuedBatch && !executingBatch) {
        StopPacing();
        executingBatch = std::exchange(queuedBatch, nullptr);
        gatewayView->Run(executingBatch->Execute());
    } else if (!servicesQueue.IsEmpty() && !executingService) {
        StopPacing();
        const Ptr<IRemoteService> next = servicesQueue.First();
        servicesQueue.RemoveAt(0);
        Execute(next);
    }
}

void BaseGateway::Execute(Ptr<IRemoteService> service) {
    executingService = std::move(service);
    gatewayView->Run(executingService->Invoke());
}

void BaseGateway::OnBatchExecuted(IRemoteServiceBatch& batch, bool success, Ptr<IServiceResponse> failedResponse, bool isBatchError,
                                  std::int64_t httpResponseCode) {
    const Ptr<IRemoteServiceBatch> ended = std::exchange(executingBatch, nullptr);
    framesSinceLastCall = 0;

    if (failedResponse && IsHandledBatchError(failedResponse->ResultCode)) {
        HandleExecutionError(failedResponse, httpResponseCode);
    } else if (isBatchError) {
        LogBatchError(batch, httpResponseCode);
        const bool isShortOutage = NoteOutage(httpResponseCode);
        if ((currentRetry < failRetries || isShortOutage) && MaySendAgain(batch)) return Retry(batch);
        GameEngine::LogError("Service batch execution returned an HTTP error and all retries failed.");
        HandleExecutionError(failedResponse, httpResponseCode);
        // Unless the failure has suspended the gateway, the game goes on, and each caller in the batch must get an answer.
        if (failedResponse && !suspendExecution)
            for (const auto& service : List<Ptr<IRemoteService>>(batch.ServicesList())) service->ProcessResponse(ToJson(*failedResponse));
    } else if (success) {
        ResetRetries();
        PreBatchDestructionOnSuccess(batch);
        if (!suspendExecution && MaySendAgain(batch)) SendUnanswered(batch);
        batch.Destroy();
        CheckNextExecution();
    }
}

bool BaseGateway::NoteOutage(std::int64_t httpResponseCode) {
    if (httpResponseCode != 0) outageSince.reset();
    else if (!outageSince) outageSince = Clock::RealTime();
    return outageSince && Clock::RealTime() - *outageSince < Http::PatienceSeconds;
}

// Whether the player who made these calls is still signed in. If another player is, the backend would count the calls for that one.
bool BaseGateway::MaySendAgain(const IRemoteServiceBatch& batch) const {
    return batch.SenderId().empty() || batch.SenderId() == PlayerId();
}

void BaseGateway::SendUnanswered(IRemoteServiceBatch& batch) {
    const auto unanswered = batch.ServicesList().Where([](const Ptr<IRemoteService>& service) { return !service->HasEnded(); });
    if (unanswered.IsEmpty()) return;
    CollectingBatch().ShiftServices(unanswered);
    batch.Destroy(false);
}

void BaseGateway::Retry(IRemoteServiceBatch& batch) {
    IRemoteServiceBatch& resend = CollectingBatch();
    resend.ShiftServices(batch.ServicesList());
    resend.SetRequestId(batch.RequestId());
    batch.Destroy(false);

    currentRetry = std::min(currentRetry + 1, failRetries);
    const float seconds = retriesIntervalSeconds * retriesIntervalMultiplier * float(currentRetry);
    framesSinceLastCall = -int(seconds * Clock::FramesPerSecond);
    GameEngine::LogError(Format("Service batch execution returned an HTTP error. Retrying execution [{0}/{1}] after [{2}] seconds.",
                                currentRetry, failRetries, seconds));
    CheckNextExecution();
}

void BaseGateway::OnServiceExecuted(IRemoteService& service, bool success, Ptr<IServiceResponse> response, std::int64_t httpResponseCode) {
    const Ptr<IRemoteService> ended = std::exchange(executingService, nullptr);
    service.Destroy();
    framesSinceLastCall = 0;

    if (success || (service.IsRecoverable() && service.AttemptRecovery())) CheckNextExecution();
    else HandleExecutionError(std::move(response), httpResponseCode);
}

void BaseGateway::HandleExecutionError(Ptr<IServiceResponse>, std::int64_t) {
    StopPacing();
    suspendExecution = true;
    if (auto* state = GameEngine::FindService<IPlayerStateManager>()) state->RequestStateSyncOnNextStartup();
}

void BaseGateway::LogBatchError(const IRemoteServiceBatch& batch, std::int64_t httpResponseCode) {
    auto* analytics = GameEngine::FindService<IGatewayAnalytics>();
    if (!analytics) return;
    try {
        analytics->LogBatchError(Url::Mask(batch.BatcherURL()), BaseRemoteServiceBatch::MaskedEntries(batch), httpResponseCode);
    } catch (const std::exception& failure) {
        GameEngine::LogError(failure);
    }
}

void BaseGateway::Destroy() {
    StopPacing();
    for (auto* slot : {&executingBatch, &queuedBatch})
        if (const auto batch = std::exchange(*slot, nullptr)) batch->Destroy();
    if (executingService) servicesQueue.Add(std::exchange(executingService, nullptr));
    for (const auto& service : servicesQueue) service->Destroy();
    servicesQueue.Clear();
}

}
