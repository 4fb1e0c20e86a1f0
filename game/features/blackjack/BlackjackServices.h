#pragma once
#include "game/data/gateway/BackendService.h"
#include "game/features/blackjack/BlackjackRecords.h"

namespace Com::Velquor::Corvane {

// isCIVT
inline constexpr BackendService<BaseBlackjackServiceResponse, bool> BlackjackStartNewGameService{"BlackjackService", "requestNewGame"};

// gameId, bet, betLevelIndex, betMultiplierIndex, isCIVT, bjToken
inline constexpr BackendService<BaseBlackjackServiceResponse, std::string, std::int64_t, int, int, bool, SecretField>
    BlackjackRequestStartRoundService{"BlackjackService", "requestStartRound"};

// gameId, actionCode, isCIVT, bjToken
inline constexpr BackendService<BaseBlackjackServiceResponse, std::string, int, bool, SecretField> BlackjackRequestPlayerActionService{
    "BlackjackService", "requestPlayerAction"};

// playerId, gameId
inline constexpr BackendService<BaseServiceResponse, std::string, std::string> BlackjackCancelResumeService{
    "BlackjackService", "requestCancelResume", ServiceFields::Only};

}
