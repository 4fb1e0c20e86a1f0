#pragma once
#include "framework/core/services/IGameService.h"
#include "game/features/clanchat/ChatRecords.h"

namespace Com::Velquor::Corvane {

// Tells the player's clan mates where he is.
class IChatStatus : public virtual IGameService {
public:
    virtual void SendChatPlayerStatus(PlayerStatusEnum status, const std::string& meta = {}) = 0;
};

}
