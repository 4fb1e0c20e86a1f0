#pragma once
#include "framework/core/services/IGameService.h"
#include "game/features/clanchat/ChatRecords.h"

namespace Com::Velquor::Corvane {

// Tells the player's clan mates where he is.
class IChatStatus : public virtual IGameService {
public:
    virtual void SendChatPlayerStatus(PlayerStatusEnum status, const std::string& meta = {}) = 0;
};

// The clan's chat beside a machine, somewhere below the top bar. A player without a clan has none.
class IChatPanel {
public:
    virtual ~IChatPanel() = default;

    // For a machine that covers the whole screen for a while: shuts the panel, and afterwards opens it again if it was open.
    virtual void ToggleChatPanelIfApplicable(bool enable) = 0;
};

}
