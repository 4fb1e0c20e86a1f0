#pragma once
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

// Gets a report of each failed download of a bundle. The game's analytics are registered under this type.
class IBundleLoadErrorLog : public virtual IGameService {
public:
    virtual void LogBundleLoadError(const std::string& bundleUrl, const std::string& error, std::int64_t httpResponseCode) = 0;
};

}
