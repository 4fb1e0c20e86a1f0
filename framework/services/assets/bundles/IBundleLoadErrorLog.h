#pragma once
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

// Hears of each download that ended a bundle's load. The game's analytics register themselves under this key.
class IBundleLoadErrorLog : public virtual IGameService {
public:
    virtual void LogBundleLoadError(const std::string& bundleUrl, const std::string& error, std::int64_t httpResponseCode) = 0;
};

}
