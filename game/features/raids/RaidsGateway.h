#pragma once
#include "engine/core/TypeName.h"
#include "engine/net/Http.h"
#include "framework/services/gateway/BaseGateway.h"
#include "game/features/raids/RaidsRecords.h"

namespace Com::Velquor::Corvane {

// Sends requests to the raid server, one at a time. After a failure, the game may no longer know the player's true state, so this sends no
// more until the next start of the game, which fetches that state.
class RaidsGateway : public BaseGateway {
public:
    RaidsGateway(std::string gatewayRoot, Delegate<std::string()> authHeaderFunc)
        : BaseGateway(std::move(gatewayRoot), "", ""), authHeaderFunc(std::move(authHeaderFunc)) {}

    // Adds the player's current token to the request's headers.
    void AddAuthorizationHeader(HttpRequest& request) const;

    // The base class needs these functions for batch requests, which this gateway never sends.
    std::string PlayerId() const override;
    std::string PlayerSecret() const override { return {}; }
    std::string GameConfigVersion() const override;
    std::string LocalizationVersion() const override;
    bool IsHandledBatchError(int) const override { return false; }

private:
    Delegate<std::string()> authHeaderFunc;
};

// A raid request's address: <root>/<service>/<method>/<player>/<arguments>…
struct RaidAddress {
    const char *httpMethod, *serviceMethod;
    List<std::string> arguments;
    std::string serviceName;
};

// A request to the raid server. `RaidRemoteService` adds the type of the reply. The request is repeated if the connection breaks or the
// server is busy.
class RaidRequest : public Object, public virtual IRemoteService {
public:
    // `onAnswered` gets no response if the reply can't be read.
    RaidRequest(RaidAddress address, RemoteServiceCallback onAnswered)
        : address(std::move(address)), serviceMethod(this->address.serviceMethod), onAnswered(std::move(onAnswered)) {}
    static void Send(Ptr<RaidRequest> request);

    const std::string& ServiceName() const override { return address.serviceName; }
    const std::string& ServiceMethod() const override { return serviceMethod; }
    std::string ServiceVersion() const override { return "v1"; }
    Ptr<IServiceResponse> Response() const override { return response; }

    Routine Invoke() override;
    void ProcessResponse(std::string_view text) override;
    std::string BuildURL(bool omitGateway) const override;
    std::string MaskedURL(bool omitGateway) const override { return BuildURL(omitGateway); }
    void Destroy() override;
    bool HasEnded() const override { return isDestroyed; }

    bool IsRecoverable() const override { return false; }
    bool AttemptRecovery() override { return false; }

protected:
    virtual Ptr<BaseRaidsServiceResponse> ReadResponse(std::string_view text) const = 0;
    virtual std::string ResponseTypeName() const = 0;

private:
    void TakeResponse(std::string_view text);
    void End(bool success);

    RaidAddress address;
    std::string serviceMethod;
    RemoteServiceCallback onAnswered;
    HttpResponse exchange;
    Ptr<BaseRaidsServiceResponse> response;
    bool isDestroyed = false;
};

template <class T> class RaidRemoteService : public RaidRequest {
public:
    using RaidRequest::RaidRequest;

protected:
    Ptr<BaseRaidsServiceResponse> ReadResponse(std::string_view text) const override { return FromJson<T>(text); }
    std::string ResponseTypeName() const override { return TypeName<T>(); }
};

}
