#pragma once
#include "framework/services/gateway/BaseGateway.h"

namespace Com::Velquor::Pelmont {

// A gateway for tests without a game. It calls as the player "p 1" with the secret 4242, and tries again after any error but MAINTENANCE.
class TestGateway : public BaseGateway {
public:
    static constexpr const char* Player = "p 1";
    static constexpr std::int64_t Secret = 4242;

    explicit TestGateway(std::string root, bool batches = true)
        : BaseGateway(std::move(root), batches ? "batchExecutor" : "", "executeBatch") {}

    bool IsHandledBatchError(int resultCode) const override { return resultCode == BaseServiceErrorCodes::MAINTENANCE; }
    std::string PlayerId() const override { return player; }
    std::string PlayerSecret() const override { return std::to_string(Secret); }
    std::string GameConfigVersion() const override { return "9.6.0.1"; }
    std::string LocalizationVersion() const override { return "1.2"; }

    std::string player = Player;
};

}
