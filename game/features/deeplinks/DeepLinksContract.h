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

    std::string DeeplinkId; // for `OnDeepLinkReceived`: the id of the reward
};

// Handles links that open the game, or that the player taps while it runs.
class IDeepLinks : public virtual IGameService {
public:
    // Called for each link, also for the one that led to the installation of the game.
    virtual void onDeeplink(const std::string& url) = 0;

    // These two functions return an id only once, and after that an empty text. `TakeInvitationalId` returns the code of the latest link to
    // an invitational tournament. Don't trust it: anybody can write such a link.
    virtual std::string TakeInvitationalId() = 0;
    // The id of the reward whose link opened the game.
    virtual std::string TakeLoginSourceId() = 0;
};

}
