#pragma once
#include "framework/core/services/IGameService.h"
#include "framework/services/gateway/IRemoteServiceBatch.h"

namespace Com::Velquor::Pelmont {

// Sends all calls to the game's backend: GameEngine::Gateway()->InvokeService(Create<SomeService>(...)).
class IGateway : public virtual IGameService {
public:
    virtual const std::string& GatewayRoot() const = 0; // ends with "/"
    virtual void InvokeService(Ptr<IRemoteService> service) = 0;
    // True if no service was asked for after this one, and the player has not changed otherwise. Else a reply with his whole record is out
    // of date already: it can neither replace what is known nor be compared with it.
    virtual bool IsLatest(const IRemoteService& service) const = 0;
    // Call it if the player has changed otherwise: `IsLatest` is then false for all calls under way.
    virtual void Outdate() = 0;

    // Batches and services report their ends here.
    virtual void OnBatchExecuted(IRemoteServiceBatch& batch, bool success, Ptr<IServiceResponse> failedResponse, bool isBatchError,
                                 std::int64_t httpResponseCode = 200) = 0;
    virtual void OnServiceExecuted(IRemoteService& service, bool success, Ptr<IServiceResponse> response,
                                   std::int64_t httpResponseCode = 200) = 0;
    virtual bool IsHandledBatchError(int resultCode) const = 0; // if true, the error is fatal at once, and nothing is sent again

    virtual std::string PlayerId() const = 0;
    virtual std::string GameConfigVersion() const = 0;
};

}
