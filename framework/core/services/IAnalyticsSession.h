#pragma once
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

// The part of the analytics service that GameEngine uses. The service is also registered under this type.
class IAnalyticsSession : public virtual IGameService {
public:
    virtual void PauseSession() = 0;
    virtual void ResumeSession() = 0;
};

}
