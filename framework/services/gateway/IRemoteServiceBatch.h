#pragma once
#include "framework/services/gateway/IRemoteService.h"

namespace Com::Velquor::Pelmont {

struct BaseBatchResponse;

// The calls that go to the backend in one request.
class IRemoteServiceBatch {
public:
    virtual ~IRemoteServiceBatch() = default;

    // The id of the player who sends the batch; empty if he has none yet.
    virtual const std::string& SenderId() const = 0;
    virtual const std::string& BatchServiceName() const = 0;
    virtual const std::string& BatchServiceMethod() const = 0;
    virtual const List<Ptr<IRemoteService>>& ServicesList() const = 0;
    virtual void AddService(Ptr<IRemoteService> service) = 0;
    virtual void ShiftServices(const List<Ptr<IRemoteService>>& services) = 0; // puts them before the others
    virtual std::string BatcherURL() const = 0;
    // The id of this batch. A batch that is sent again keeps its id, so that the backend doesn't run it twice.
    virtual const std::string& RequestId() const = 0;
    virtual void SetRequestId(std::string id) = 0;
    virtual Routine Execute() = 0;
    virtual void Destroy(bool destroyServices = true) = 0;
    virtual Ptr<BaseBatchResponse> BatchResponse() const = 0;
};

}
