#pragma once
#include "framework/services/gateway/BatchRecords.h"
#include "framework/services/gateway/IRemoteServiceBatch.h"

namespace Com::Velquor::Pelmont {

// Who sends a batch, and with which versions.
struct BatchSender {
    std::string playerId, playerSecret, gameVersion, localizationVersion, gameConfigVersion, platform;
};

// Several service calls that are sent to the backend in one HTTP request. The response has their replies, in the same order.
class BaseRemoteServiceBatch : public Object, public virtual IRemoteServiceBatch {
public:
    BaseRemoteServiceBatch(BatchSender sender, std::string batchServiceName, std::string batchServiceMethod);

    const std::string& SenderId() const override { return sender.playerId; }
    const std::string& BatchServiceName() const override { return batchServiceName; }
    const std::string& BatchServiceMethod() const override { return batchServiceMethod; }
    const List<Ptr<IRemoteService>>& ServicesList() const override { return services; }
    void AddService(Ptr<IRemoteService> service) override { services.Add(std::move(service)); }
    void ShiftServices(const List<Ptr<IRemoteService>>& first) override;
    std::string BatcherURL() const override;
    const std::string& RequestId() const override { return requestId; }
    void SetRequestId(std::string id) override { requestId = std::move(id); }
    Routine Execute() override;
    void Destroy(bool destroyServices = true) override;
    Ptr<BaseBatchResponse> BatchResponse() const override { return batchResponse; }

    // The paths of a batch's services with their secrets masked, for logs and reports.
    static std::string MaskedEntries(const IRemoteServiceBatch& batch);

protected:
    virtual void ProcessResponse(const std::string& text, std::int64_t httpCode);

private:
    static int TimeOutInSeconds();
    void ProcessEntries(std::int64_t httpCode);
    void Report(bool success, Ptr<IServiceResponse> failedResponse, bool isBatchError, std::int64_t httpCode);

    BatchSender sender;
    std::string batchServiceName, batchServiceMethod, requestId;
    List<Ptr<IRemoteService>> services;
    List<std::string> batchURLsList;
    Ptr<BaseBatchResponse> batchResponse;
    double standstillWhenSent = 0;
    bool isDestroyed = false;
};

}
