/*
 * Carries one change of the player's state: the event type says what changed, and the payload is
 * either a number or a VIP record. Each constructor sets one of the two and leaves the other at
 * its default, so a listener must look at the type before it reads the payload.
 */
#pragma once
#include "framework/core/events/GameEvents.h"

namespace Com::Velquor::Corvane::Backend {
struct VIPStatusTO;
}

namespace Com::Velquor::Pelmont {

// Sent when a part of the player's state has changed.
class BasePlayerStateEvent : public BaseGameEvent, public virtual ICountEvent {
public:
    static constexpr const char* OnStateUpdate = "BasePlayerStateEvent.OnStateUpdate";
    static constexpr const char* OnDailyLoginCountUpdate = "BasePlayerStateEvent.OnDailyLoginCountUpdate";
    static constexpr const char* OnNextBonusCountUpdate = "BasePlayerStateEvent.OnNextBonusCountUpdate";
    static constexpr const char* OnProgressivesValuesUpdate = "BasePlayerStateEvent.OnProgressivesValuesUpdate";
    static constexpr const char* OnMysteryProgressivesValuesUpdate = "BasePlayerStateEvent.OnMysteryProgressivesValuesUpdate";
    static constexpr const char* OnVipStatsToUpdate = "BasePlayerStateEvent.OnVipStatsToUpdate";
    static constexpr const char* OnClanToUpdate = "BasePlayerStateEvent.OnClanToUpdate";

    explicit BasePlayerStateEvent(std::string_view eventType, std::int64_t amount = 0) : BaseGameEvent(eventType), Amount(amount) {}
    // `Amount` stays 0 here, so `Count` returns 0 for such an event even though a record came with
    // it.
    BasePlayerStateEvent(std::string_view eventType, Ptr<Corvane::Backend::VIPStatusTO> vipStatsTo)
        : BaseGameEvent(eventType), VipStatsTo(std::move(vipStatsTo)) {}

    std::string ItemId() const override { return {}; }
    std::int64_t Count() const override { return Amount; }

    Ptr<Corvane::Backend::VIPStatusTO> VipStatsTo; // with OnVipStatsToUpdate: the player's new VIP tier and points
    std::int64_t Amount = 0;
};

}
