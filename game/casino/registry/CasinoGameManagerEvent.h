#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/CasinoGamesEnum.h"

namespace Com::Velquor::Corvane {

// A game has had its first spin of this run. Triggers count it under the name of its id.
class CasinoGameManagerEvent : public BaseCountEvent {
public:
    static constexpr const char* OnSessionSlotFirstSpin = "CasinoGameManagerEvent.OnSessionSlotFirstSpin";

    CasinoGameManagerEvent(std::string_view eventType, CasinoGamesEnum gameType, std::int64_t amount)
        : BaseCountEvent(eventType, NameOf(gameType), amount), GameType(gameType), Amount(amount) {}

    CasinoGamesEnum GameType;
    std::int64_t Amount;
};

}
