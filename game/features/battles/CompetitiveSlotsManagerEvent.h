#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/features/battles/BattlesRecords.h"
#include "game/features/emotes/EmotesRecords.h"

namespace Com::Velquor::Corvane {

// An event of the player's search for an opponent, or of his battle.
class CompetitiveSlotsManagerEvent : public BaseGameEvent {
public:
    static constexpr const char *OnFindGameRequestSent = "CompetitiveSlotsManagerEvent.OnFindGameRequestSent",
                                *OnFindGameRequestFailed = "CompetitiveSlotsManagerEvent.OnFindGameRequestFailed",
                                *OnCompetitiveDisabled = "CompetitiveSlotsManagerEvent.OnCompetitiveDisabled",
                                *OnPlayerReadyRequest = "CompetitiveSlotsManagerEvent.OnPlayerReadyRequest",
                                *OnCancelFindGameSuccess = "CompetitiveSlotsManagerEvent.OnCancelFindGameSuccess",
                                *OnNewGameReadyToStart = "CompetitiveSlotsManagerEvent.OnNewGameReadyToStart",
                                *OnGameUpdateMessage = "CompetitiveSlotsManagerEvent.OnGameUpdateMessage",
                                *OnLocalSpinPay = "CompetitiveSlotsManagerEvent.OnLocalSpinPay",
                                *OnDisconnectedFromMatch = "CompetitiveSlotsManagerEvent.OnDisconnectedFromMatch",
                                *OnValidGameResponse = "CompetitiveSlotsManagerEvent.OnValidGameResponse",
                                *OnInvalidGameResponse = "CompetitiveSlotsManagerEvent.OnInvalidGameResponse",
                                *OnPlayerReconnectedToMatchMessage = "CompetitiveSlotsManagerEvent.OnPlayerReconnectedToMatchMessage",
                                *OnGameCompleted = "CompetitiveSlotsManagerEvent.OnGameCompleted",
                                *OnRequestSendEmoteSuccess = "CompetitiveSlotsManagerEvent.OnRequestSendEmoteSuccess",
                                *OnInboundEmoteReceived = "CompetitiveSlotsManagerEvent.OnInboundEmoteReceived";

    explicit CompetitiveSlotsManagerEvent(std::string_view eventType, Ptr<CompetitiveGameInfoSTO> game = {},
                                          bool isInvalidLocalState = false)
        : BaseGameEvent(eventType), CompetitiveGameInfoSto(std::move(game)), IsInvalidLocalState(isInvalidLocalState) {}
    CompetitiveSlotsManagerEvent(std::string_view eventType, Ptr<Backend::EmoteInfoVO> emote)
        : BaseGameEvent(eventType), EmoteInfoVo(std::move(emote)) {}

    Ptr<Backend::EmoteInfoVO> EmoteInfoVo;
    Ptr<CompetitiveGameInfoSTO> CompetitiveGameInfoSto;
    // Whether the backend has counted spins of the player that his machine has not shown.
    bool IsInvalidLocalState = false;
};

}
