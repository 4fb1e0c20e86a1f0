#pragma once
#include "framework/core/events/GameEvents.h"
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

struct DeepLinkEvents {
    static constexpr const char* OnDeepLinkReceived = "DeepLinksManagerEvent.OnDeepLinkReceived";
    static constexpr const char* OnInvitationalDeepLinkReceived = "DeepLinksManagerEvent.OnInvitationalDeepLinkReceived";
    static constexpr const char* OnPendingDeepLinksFound = "DeepLinksManagerEvent.OnPendingDeepLinksFound";
    static constexpr const char* OnVerifiedDeepLinksFound = "DeepLinksManagerEvent.OnVerifiedDeepLinksFound";
};

class DeepLinksManagerEvent : public BaseGameEvent, public DeepLinkEvents {
public:
    explicit DeepLinksManagerEvent(std::string_view eventType, std::string_view id = {}) : BaseGameEvent(eventType), DeeplinkId(id) {}

    std::string DeeplinkId; // of a reward that was received
};

// The links that lead into the game.
class IDeepLinks : public virtual IGameService {
public:
    // Also gets the link that led to the installation.
    virtual void onDeeplink(const std::string& url) = 0;

    // Each of these two answers once, and is empty if nothing waits. This is the code of the last invitational link, which anybody may have
    // written.
    virtual std::string TakeInvitationalId() = 0;
    // The reward whose link opened the game.
    virtual std::string TakeLoginSourceId() = 0;
};

}
