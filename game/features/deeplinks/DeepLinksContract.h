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
    // The lobby is about to show what a link brings: a popup that is none of its windows takes itself away, and continues nothing.
    static constexpr const char* OnDeepLinkAboutToProcess = "DeepLinksManagerEvent.OnDeepLinkAboutToProcess";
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

    // Both answer once, and are empty when none waits. The code of the last invitational link, which anybody may have written:
    virtual std::string TakeInvitationalId() = 0;
    // The reward whose link opened the game.
    virtual std::string TakeLoginSourceId() = 0;
};

// The rewards that links bring.
class IDeepLinkRewards : public virtual IGameService {
public:
    // Whether links are still to be verified.
    virtual bool HasDeepLinksPending() const = 0;
    // Whether the lobby is showing the rewards.
    virtual bool IsDeepLinksViewVisible() const = 0;
};

}
