#pragma once
#include "framework/services/gateway/BaseGateway.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"

namespace Com::Velquor::Corvane::Backend {

// The game's gateway: it always batches, calls as the player, hands out the game-wide fields of every reply and shows fatal errors.
class BackendGateway : public BaseGateway {
public:
    explicit BackendGateway(std::string gatewayRoot) : BaseGateway(std::move(gatewayRoot), "batchExecutor", "executeBatch") {}

    // Also false while coins come or go by a `SideLine`.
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
