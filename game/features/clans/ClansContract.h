#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct ClansChatEvents {
    static constexpr const char* OnNewChatMessage = "ClansChatEvent.OnNewChatMessage";
    static constexpr const char* OnIncomingChatEmote = "ClansChatEvent.OnIncomingChatEmote";
    static constexpr const char* OnIncomingChatNotification = "ClansChatEvent.OnIncomingChatNotification";
};

// The player's place in a clan, and what is new there.
class IClans : public virtual IGameService {
public:
    // Whether the backend lets this player see clans at all.
    virtual bool IsClanEnabled() const = 0;
    // Both are empty without a clan.
    virtual std::string ClanId() const = 0;
    virtual std::string ClanName() const = 0;
    virtual bool IsPlayerAdmin() const = 0;
    virtual bool IsPlayerInCurrentClan(std::string_view playerId) const = 0;

    virtual int ClansNotificationCount() const = 0;
    virtual int UnreadChatMessages() const = 0;
};

}
