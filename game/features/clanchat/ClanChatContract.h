#pragma once
#include "framework/core/services/IGameService.h"
#include "game/features/clanchat/ChatRecords.h"

namespace Com::Velquor::Corvane {

// Shows the other members of the player's clan what he is doing.
class IChatStatus : public virtual IGameService {
public:
    virtual void SendChatPlayerStatus(PlayerStatusEnum status, const std::string& meta = {}) = 0;
};

// The clan's chat at the side of a machine's screen. A machine finds it with `topBar.GetInChildren<IChatPanel>()`, which returns null if
// the player has no clan.
class IChatPanel {
public:
    virtual ~IChatPanel() = default;

    // Closes the chat if `enable` is false. If it is true, opens the chat again if it was open before. For a machine that needs the whole
    // screen for a while.
    virtual void ToggleChatPanelIfApplicable(bool enable) = 0;
};

}
