#pragma once
#include "framework/services/gateway/BaseGateway.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"

namespace Com::Velquor::Corvane::Backend {

// The connection to the backend. Sends all calls in batches and in the player's name, distributes the parts of each reply that concern the
// whole game, and shows fatal errors.
class BackendGateway : public BaseGateway {
public:
    explicit BackendGateway(std::string gatewayRoot) : BaseGateway(std::move(gatewayRoot), "batchExecutor", "executeBatch") {}

    // Whether the balances in the reply to this call are the latest, so that they may be compared with the player's, or replace them. They
    // aren't if another call was made since, or while another server may give or take coins (see OutsidePayer).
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
