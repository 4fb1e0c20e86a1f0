#pragma once
#include "game/data/gateway/BackendService.h"
#include "game/features/blackjack/BlackjackRecords.h"

namespace Com::Velquor::Corvane {

// Fields of the request: isCIVT (whether the player plays in an invitational tournament, where he bets chips instead of coins)
inline constexpr BackendService<BaseBlackjackServiceResponse, bool> BlackjackStartNewGameService{"BlackjackService", "requestNewGame"};

// Fields: the game's id, the bet, the indices of the bet level and of the multiplier, whether the player bets chips of an invitational
// tournament, and the token from the latest reply
inline constexpr BackendService<BaseBlackjackServiceResponse, std::string, std::int64_t, int, int, bool, SecretField>
    BlackjackRequestStartRoundService{"BlackjackService", "requestStartRound"};

// Fields: the game's id, what the player does (`BlackjackAction`), whether he has bet chips of an invitational tournament, and the token
// from the latest reply
inline constexpr BackendService<BaseBlackjackServiceResponse, std::string, int, bool, SecretField> BlackjackRequestPlayerActionService{
    "BlackjackService", "requestPlayerAction"};

// Fields: playerId, gameId
inline constexpr BackendService<BaseServiceResponse, std::string, std::string> BlackjackCancelResumeService{
    "BlackjackService", "requestCancelResume", ServiceFields::Only};

}
