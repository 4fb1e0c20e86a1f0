#pragma once
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

// What the root needs of the analytics service, which is registered under this key too.
class IAnalyticsSession : public virtual IGameService {
public:
    virtual void PauseSession() = 0;
    virtual void ResumeSession() = 0;
};

}
