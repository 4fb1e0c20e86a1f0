#pragma once
#include "framework/services/gateway/BaseGateway.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"

namespace Com::Velquor::Corvane::Backend {

// The connection to the backend. Sends all calls in batches and in the player's name, distributes the parts of each reply that concern the
// whole game, and shows fatal errors.
class BackendGateway : public BaseGateway {
public:
    explicit BackendGateway(std::string gatewayRoot) : BaseGateway(std::move(gatewayRoot), "batchExecutor", "executeBatch") {}

    // Whether the balances in the call's reply may be compared with the player's, or replace them. False after a later call, and while he
    // may get or lose coins through another server (see SideLine).
    bool IsLatest(const IRemoteService& service) const override;
    bool IsHandledBatchError(int resultCode) const override;
    std::string PlayerId() const override;
    std::string PlayerSecret() const override;
    std::string GameConfigVersion() const override;
    std::string LocalizationVersion() const override;

protected:
    void PreBatchDestructionOnSuccess(IRemoteServiceBatch& batch) override;
    void HandleExecutionError(Ptr<IServiceResponse> failedResponse, std::int64_t httpResponseCode) override;

private:
    BackendGatewayErrorHandler errorHandler;
};

}
