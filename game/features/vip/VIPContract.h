#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Opens the window with the player's VIP status. The status itself is in `PlayerStatsStateController`.
class IVIP : public virtual IGameService {
public:
    virtual void OpenVIPProfile() = 0;
};

// The chat between a VIP player and his personal host. The settings have a button for it.
class IInGameHostManager : public virtual IGameService {
public:
    static constexpr const char* UnreadMessageUpdated = "InGameHostManager.UnreadMessageUpdated";

    virtual bool HasValidUserData() const = 0;
    virtual int UnreadMessageCount() const = 0;
    virtual void ShowSupport(Delegate<void()> onClose) = 0;
};

}
