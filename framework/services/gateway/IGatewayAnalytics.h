#pragma once
#include "framework/core/services/IGameService.h"
#include <cstdint>
#include <optional>
#include <string>

namespace Com::Velquor::Pelmont {

// The functions of the analytics service that the gateway uses, if a service is registered under this interface.
class IGatewayAnalytics : public virtual IGameService {
public:
    // The advertising id that the registered service gives. Nothing if there is no such service.
    static std::optional<std::string> AdvertisingId();

    virtual std::optional<std::string> GetAdvertisingId() const = 0;
    // Secrets in `batcherUrl` and `batchParam` are masked already.
    virtual void LogBatchError(const std::string& batcherUrl, const std::string& batchParam, std::int64_t httpResponseCode) = 0;
    virtual void LogServiceMethodResponseTime(const std::string& serviceMethod, std::int64_t responseMs, std::int64_t processedMs) = 0;
};

}
