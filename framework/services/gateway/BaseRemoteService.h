#pragma once
#include "engine/core/Json.h"
#include "engine/core/TypeName.h"
#include "framework/services/gateway/IRemoteService.h"
#include "framework/services/gateway/ServiceUtils.h"

namespace Com::Velquor::Pelmont {

// A request to a service of the backend. Derive new ones from `BaseRemoteService`, which knows the type of the reply.
class RemoteService : public Object, public virtual IRemoteService {
public:
    RemoteService(std::string serviceName, std::string serviceMethod, ServiceFields fields, RemoteServiceCallback onSuccess,
                  RemoteServiceCallback onFail);

    const std::string& ServiceName() const override { return serviceName; }
    const std::string& ServiceMethod() const override { return serviceMethod; }
    std::string ServiceVersion() const override { return "v1"; }
    Ptr<IServiceResponse> Response() const override { return response; }
    Routine Invoke() override;
    void ProcessResponse(std::string_view text) override;
    std::string BuildURL(bool ommitGateway) const override { return Address(ommitGateway, false); }
    std::string MaskedURL(bool ommitGateway) const override { return Address(ommitGateway, true); }
    void Destroy() override;
    bool HasEnded() const override { return isDestroyed; }
    bool IsRecoverable() const override { return false; }
    bool AttemptRecovery() override { return false; }

protected:
    virtual Ptr<IServiceResponse> ReadResponse(std::string_view text) const = 0;
    virtual std::string ResponseTypeName() const = 0;
    // Called after a reply was read, successful or not, and before the callbacks.
    virtual void PostProcessResponse() {}
    virtual void InvokeCallbacks(bool success);

private:
    static float SampleRate();
    std::string Address(bool ommitGateway, bool maskSecrets) const;

    std::string serviceName, serviceMethod;
    ServiceFields fields;
    Ptr<IServiceResponse> response;
    RemoteServiceCallback onSuccess, onFail;
    bool isDestroyed = false;
    std::int64_t startTime; // the `Ticks` of a DateTime
    bool shouldSample;
};

// A call whose reply is a T:
//
//     struct AcceptTCService : BaseRemoteService<BaseServiceResponse> {
//         AcceptTCService(std::string version, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
//             : BaseRemoteService("playerService", "acceptTC", ServiceFields::WithPlayer({version, true}), onSuccess, onFail) {}
//     };
//
// With `Use<Base, Derived>()` as `instead`, the reply's members of type Ptr<Base> are created as Derived.
template <class T> class BaseRemoteService : public RemoteService {
public:
    BaseRemoteService(std::string serviceName, std::string serviceMethod, ServiceFields fields, RemoteServiceCallback onSuccess = {},
                      RemoteServiceCallback onFail = {}, Instead instead = {})
        : RemoteService(std::move(serviceName), std::move(serviceMethod), std::move(fields), std::move(onSuccess), std::move(onFail)),
          instead(instead) {}

    Ptr<T> TypedResponse() const { return Cast<T>(Response()); }

protected:
    Ptr<IServiceResponse> ReadResponse(std::string_view text) const override { return FromJson<T>(text, instead); }
    std::string ResponseTypeName() const override { return TypeName<T>(); }

private:
    Instead instead;
};

}
