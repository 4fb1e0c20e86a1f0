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

    std::string DeeplinkId; // set only for `OnDeepLinkReceived`
};

// Handles links that open the game, or that the player taps while it runs.
class IDeepLinks : public virtual IGameService {
public:
    // Called for each link, also for the one that led to the installation of the game.
    virtual void onDeeplink(const std::string& url) = 0;

    // Returns the code in the latest link to an invitational tournament, and forgets it: the next call returns an empty text. Anybody can
    // write such a link, so the code may be wrong.
    virtual std::string TakeInvitationalId() = 0;
    // Returns the id of the reward whose link opened the game. The next call returns an empty text.
    virtual std::string TakeLoginSourceId() = 0;
};

}
