#pragma once
#include "framework/services/gateway/IGateway.h"

namespace Com::Velquor::Pelmont {

class GatewayViewComponent;

// Sends calls to the backend in batches, one at a time and some frames apart. A batch without a proper answer is sent again: `failRetries`
// times, and for at least half a minute if the backend can't be reached, as a device without a network fails at once. If one call of a
// batch fails, the backend doesn't run those after it, so they are sent again in another batch.
// After a fatal error the gateway is suspended: it still accepts calls, but sends nothing until the game restarts. If the constructor
// gets no batch names, each call is a request of its own.
class BaseGateway : public Object, public virtual IGateway {
public:
    BaseGateway(std::string gatewayRoot, std::string batchServiceName, std::string batchServiceMethod, int executionIntervalFrames = 3,
                int failRetries = 3, float retriesIntervalSeconds = 1, float retriesIntervalMultiplier = 1);

    GameServiceTypeEnum GameServiceType() const override { return GameServiceTypeEnum::Core; }
    std::string ServiceReport() const override;
    void Destroy() override;

    const std::string& GatewayRoot() const override { return gatewayRoot; }
    void InvokeService(Ptr<IRemoteService> service) override;
    bool IsLatest(const IRemoteService& service) const override { return latest == &service; }
    void Outdate() override { latest = nullptr; }
    void OnBatchExecuted(IRemoteServiceBatch& batch, bool success, Ptr<IServiceResponse> failedResponse, bool isBatchError,
                         std::int64_t httpResponseCode = 200) override;
    void OnServiceExecuted(IRemoteService& service, bool success, Ptr<IServiceResponse> response,
                           std::int64_t httpResponseCode = 200) override;

    virtual std::string PlayerSecret() const = 0;
    virtual std::string LocalizationVersion() const = 0;

    bool IsSuspended() const { return suspendExecution; }
    bool IsIdle() const { return !queuedBatch && !executingBatch && !executingService && servicesQueue.IsEmpty(); }
    // Whether a call waits to be sent or answered. False while the gateway is suspended, as it then sends nothing.
    bool IsBusy() const { return !IsIdle() && !IsSuspended(); }

protected:
    // Called before a successful batch is destroyed, while its reply can still be read.
    virtual void PreBatchDestructionOnSuccess(IRemoteServiceBatch&) {}
    virtual void CheckNextExecution();
    virtual void UpdateNextExecutionTime(float seconds);
    // Called when a call has failed for good. Suspends the gateway. The next start of the game then takes the player's state from the
    // backend, as the client's may be out of date.
    virtual void HandleExecutionError(Ptr<IServiceResponse> failedResponse, std::int64_t httpResponseCode);

    void ResetRetries() { currentRetry = 0, outageSince.reset(); }

private:
    IRemoteServiceBatch& CollectingBatch();
    // Notes whether the backend could be reached. True if it could not, but only for a short time so far.
    bool NoteOutage(std::int64_t httpResponseCode);
    bool MaySendAgain(const IRemoteServiceBatch& batch) const;
    void Execute(Ptr<IRemoteService> service);
    void Retry(IRemoteServiceBatch& batch);
    void SendUnanswered(IRemoteServiceBatch& batch);
    void StopPacing();
    static void LogBatchError(const IRemoteServiceBatch& batch, std::int64_t httpResponseCode);

    std::string gatewayRoot, batchServiceName, batchServiceMethod;
    Ref<GatewayViewComponent> gatewayView;
    bool allowBatching, suspendExecution = false;
    int executionIntervalFrames;
    int framesSinceLastCall; // negative while a batch waits to be sent again
    int failRetries, currentRetry = 0;
    float retriesIntervalSeconds, retriesIntervalMultiplier;
    std::optional<double> outageSince; // since when the backend can't be reached; empty while it can

    Ptr<IRemoteServiceBatch> queuedBatch, executingBatch;
    List<Ptr<IRemoteService>> servicesQueue;
    Ptr<IRemoteService> executingService;
    const IRemoteService* latest = nullptr; // only compared, never dereferenced, as the service may be gone
};

}
