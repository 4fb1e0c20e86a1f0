#pragma once
#include "framework/core/services/IGameService.h"
#include "framework/services/gateway/IRemoteServiceBatch.h"

namespace Com::Velquor::Pelmont {

// Sends all calls to the game's backend: GameEngine::Gateway()->InvokeService(Create<SomeService>(...)).
class IGateway : public virtual IGameService {
public:
    virtual const std::string& GatewayRoot() const = 0; // ends with "/"
    virtual void InvokeService(Ptr<IRemoteService> service) = 0;
    // True if `service` is the last call that was made, and `Outdate` hasn't been called since. Only then does its reply show the player's
    // data as they are now, so that the client may take them over or compare them with its own.
    virtual bool IsLatest(const IRemoteService& service) const = 0;
    // Makes `IsLatest` false for all calls that are still unanswered. Call this if the player's data have changed without a call.
    virtual void Outdate() = 0;

    // Batches and services call these two functions when they have ended.
    virtual void OnBatchExecuted(IRemoteServiceBatch& batch, bool success, Ptr<IServiceResponse> failedResponse, bool isBatchError,
                                 std::int64_t httpResponseCode = 200) = 0;
    virtual void OnServiceExecuted(IRemoteService& service, bool success, Ptr<IServiceResponse> response,
                                   std::int64_t httpResponseCode = 200) = 0;
    // Calls are sent together, in batches. Returns whether the game itself reacts to this error of a batch, for instance with a message
    // about maintenance. The batch isn't sent again then.
    virtual bool IsHandledBatchError(int resultCode) const = 0;

    virtual std::string PlayerId() const = 0;
    virtual std::string GameConfigVersion() const = 0;
};

}
