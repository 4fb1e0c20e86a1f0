#pragma once
#include "engine/core/Routine.h"
#include "framework/services/gateway/BaseServiceResponse.h"

namespace Com::Velquor::Pelmont {

// One request to the backend: what it calls, its URL and its reply.
class IRemoteService {
public:
    virtual ~IRemoteService() = default;

    virtual const std::string& ServiceName() const = 0;
    virtual const std::string& ServiceMethod() const = 0;
    virtual std::string ServiceVersion() const = 0;
    virtual Ptr<IServiceResponse> Response() const = 0; // empty until a reply has been read
    virtual Routine Invoke() = 0;                       // sends this request alone, not in a batch
    virtual void ProcessResponse(std::string_view text) = 0;
    virtual std::string BuildURL(bool ommitGateway) const = 0;
    virtual std::string MaskedURL(bool ommitGateway) const = 0; // the URL without its secrets, for logs and reports
    virtual void Destroy() = 0;
    virtual bool HasEnded() const = 0; // true once it was answered or destroyed: it calls no callback any more
    virtual bool IsRecoverable() const = 0;
    virtual bool AttemptRecovery() = 0;
};

// A function that a request to the backend calls when it has succeeded or failed. Each request has one for either case, and calls only one
// of them, once. It calls neither if the gateway gives up or is destroyed.
using RemoteServiceCallback = Delegate<void(Ptr<IRemoteService>)>;

template <class T> Ptr<T> ResponseOf(const Ptr<IRemoteService>& service) { return Cast<T>(service->Response()); }

}
