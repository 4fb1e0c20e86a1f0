#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The player's VIP status itself is in PlayerStatsStateController, because his gems depend on it.
class IVIP : public virtual IGameService {
public:
    virtual void OpenVIPProfile() = 0;
};

// The chat with a VIP's personal host, which is reached through the settings.
class IInGameHostManager : public virtual IGameService {
public:
    static constexpr const char* UnreadMessageUpdated = "InGameHostManager.UnreadMessageUpdated";

    virtual bool HasValidUserData() const = 0;
    virtual int UnreadMessageCount() const = 0;
    virtual void ShowSupport(Delegate<void()> onClose) = 0;
};

}
