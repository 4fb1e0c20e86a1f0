#pragma once
#include "framework/services/sockets/MessageRecords.h"
#include "game/Corvane.h"
#include "game/data/gateway/CorvaneSocketsEventsEnum.h"

namespace Com::Velquor::Corvane {
struct SlotsConfigVO;
}

namespace Com::Velquor::Corvane::Backend {

struct PlayerStatsTO;

// One of the stakes that a player can pick for a battle.
struct CompetitiveGameCostInfo {
    // The game settings that list the stakes.
    struct Settings {
        std::string multipliers, gemCosts, lockLevels, ranks;
        std::int64_t minBet = 0;
    };
    // Reads the stakes from the settings. Each text in `settings` lists one value for each stake, and a missing value counts as 0.
    static List<CompetitiveGameCostInfo> Tiers(const Settings& settings);

    std::int64_t BetPerSpin() const;
    std::int64_t TotalCost(int spins) const;
    bool operator==(const CompetitiveGameCostInfo&) const = default;

    std::int64_t BetMultiplier = 0;
    int GemCost = 0;
    std::int64_t MinBet = 0;
    int WinRank = 0, LossRank = 0; // the shields that a win brings, and those that a defeat costs; they are the players' points in battles
    int UnlockLevel = 0;

    FIELDS(CompetitiveGameCostInfo, void, BetMultiplier, GemCost, MinBet, WinRank, LossRank, UnlockLevel)
};

// One player's state in a battle.
struct CompetitivePlayerInfo : BaseNodeJSIncomingMessageSTO {
    bool IsYoungerThan(const CompetitivePlayerInfo& other) const { return LastUpdate < other.LastUpdate; }
    // Takes the player's name, picture and record in battles from `stats`.
    void ShowStanding(const PlayerStatsTO& stats);
    Ptr<SlotsConfigVO> SlotConfigVo() const;
    std::string ProfileImageUrl() const;

    std::string GameId, PlayerId, PlayersIds, GameConfigVersion, WinnerId;
    bool IsTie = false;
    std::int64_t MinBet = 0, BetMultiplier = 0;
    int Spins = 0;
    std::int64_t LastUpdate = 0;
    bool IsDone = false;
    std::string Callsign;
    std::int64_t PlayerLevel = 0;
    std::string ProfileImage, SlotsGameEnum;
    int CurrentSpin = 0;
    std::int64_t CurrentBalance = 0, LastMatchesWin = 0, LastTotalAdditionalWins = 0, LastJackpotWin = 0;
    bool WonFreeGame = false;
    int CurrentFreeSpin = 0, TotalFreeSpins = 0;
    std::int64_t Shields = 0, HighestShields = 0, BattlesPlayed = 0, BattlesWon = 0;
    int WinRatio = 0;
    std::int64_t BiggestBattleWin = 0, FacebookId = 0;

    FIELDS(CompetitivePlayerInfo, BaseNodeJSIncomingMessageSTO, GameId, PlayerId, PlayersIds, GameConfigVersion, WinnerId, IsTie, MinBet,
           BetMultiplier, Spins, LastUpdate, IsDone, Callsign, PlayerLevel, ProfileImage, SlotsGameEnum, CurrentSpin, CurrentBalance,
           LastMatchesWin, LastTotalAdditionalWins, LastJackpotWin, WonFreeGame, CurrentFreeSpin, TotalFreeSpins, Shields, HighestShields,
           BattlesPlayed, BattlesWon, WinRatio, BiggestBattleWin, FacebookId)
};

// A battle. The functions that return a player's record return null if the battle has none for him.
struct CompetitiveGameInfoSTO : BaseNodeJSIncomingMessageSTO {
    Ptr<CompetitivePlayerInfo> InfoOf(std::string_view playerId) const;
    Ptr<CompetitivePlayerInfo> OpponentOf(std::string_view playerId) const;
    // Whether the battle is over. A tie is over without a winner.
    bool IsDecided() const { return IsTie || !WinnerId.empty(); }
    std::int64_t TotalBalance() const;
    // What the backend pays `playerId` at the end: the winner gets what both players have won, and after a tie each gets what he has won
    // himself.
    std::int64_t PayoutOf(std::string_view playerId) const;

    // Replaces the record in `PlayersInfo` of the player whom `info` is about. Ignores null.
    void OnSpinMessage(const Ptr<CompetitivePlayerInfo>& info);

    Ptr<CompetitivePlayerInfo> GetCurrentPlayerInfo() const;
    Ptr<CompetitivePlayerInfo> GetOpponentInfo() const;
    bool DidCurrentPlayerWin() const;

    std::string GameId, PlayersIds;
    std::int64_t MinBet = 0, BetMultiplier = 0;
    int Spins = 0;
    std::string WinnerId;
    bool IsTie = false;
    std::int64_t LastUpdate = 0;
    List<Ptr<CompetitivePlayerInfo>> PlayersInfo;

    FIELDS(CompetitiveGameInfoSTO, BaseNodeJSIncomingMessageSTO, GameId, PlayersIds, MinBet, BetMultiplier, Spins, WinnerId, IsTie,
           LastUpdate, PlayersInfo)
};

// What the reply `FetchPlayerServiceResponse` says about battles.
struct BattlesSlice {
    Ptr<CompetitiveGameInfoSTO> CompetitiveInfo;
    std::int64_t RedeemedBattleFee = 0;
    bool IsBattleSuspended = false;

    FIELDS(BattlesSlice, void, CompetitiveInfo, RedeemedBattleFee, IsBattleSuspended)
};

// Messages to the backend. Those without a struct of their own carry only the player's id.

struct BattleMessageData : BaseNodeJSMessageData {
    std::string PID;

    FIELDS(BattleMessageData, BaseNodeJSMessageData, PID)
};
using OutboundPingMessageSTO = BattleMessageData;
using CompetitiveCancelFindGameRequestSTOData = BattleMessageData;
using OutboundResultRenderedMessage = BattleMessageData;

struct CompititiveRequestGameSTOData : BattleMessageData {
    std::int64_t Multiplier = 0;
    std::string BaseGameId;
    int Spins = 0;
    std::string ConfigVersion;

    FIELDS(CompititiveRequestGameSTOData, BattleMessageData, Multiplier, BaseGameId, Spins, ConfigVersion)
};

struct OutboundValidatePlayerReadyMessage : BattleMessageData {
    bool IsReady = false;

    FIELDS(OutboundValidatePlayerReadyMessage, BattleMessageData, IsReady)
};

struct ValidateOngoingGameRequestSTO : BattleMessageData {
    std::string GameId;

    FIELDS(ValidateOngoingGameRequestSTO, BattleMessageData, GameId)
};

struct OutboundEmoteMessageSTO : BattleMessageData {
    std::string EmoteVoId;

    FIELDS(OutboundEmoteMessageSTO, BattleMessageData, EmoteVoId)
};

// Messages from the backend

using InboundValidatePlayerReadyMessage = BaseNodeJSIncomingMessageSTO;

struct InboundCompetitiveErrorMessage : BaseNodeJSIncomingMessageSTO {
    CorvaneSocketErrorCodesEnum ErrorCodeEnum() const { return CorvaneSocketErrorCodesEnum(Error); }

    std::string PID;
    int Error = 0;

    FIELDS(InboundCompetitiveErrorMessage, BaseNodeJSIncomingMessageSTO, PID, Error)
};

struct CompetitiveCancelFindGameResponseSTO : BaseNodeJSIncomingMessageSTO {
    bool Success = false;

    FIELDS(CompetitiveCancelFindGameResponseSTO, BaseNodeJSIncomingMessageSTO, Success)
};

struct CompetitiveGameStartErrorSTO : BaseNodeJSIncomingMessageSTO {
    std::string Message;

    FIELDS(CompetitiveGameStartErrorSTO, BaseNodeJSIncomingMessageSTO, Message)
};

struct ValidateOngoingGameResponseSTO : BaseNodeJSIncomingMessageSTO {
    std::string GameId;
    bool IsValid = false;

    FIELDS(ValidateOngoingGameResponseSTO, BaseNodeJSIncomingMessageSTO, GameId, IsValid)
};

struct PlayerReconnectedInfoSTO : BaseNodeJSIncomingMessageSTO {
    const Ptr<CompetitiveGameInfoSTO>& GetLatestInfo() const { return GameInfo; }

    bool IsValid = false;
    Ptr<CompetitiveGameInfoSTO> GameInfo;

    FIELDS(PlayerReconnectedInfoSTO, BaseNodeJSIncomingMessageSTO, IsValid, GameInfo)
};

struct InboundEmoteMessageSTO : BaseNodeJSIncomingMessageSTO {
    std::string PID, EmoteVoId;

    FIELDS(InboundEmoteMessageSTO, BaseNodeJSIncomingMessageSTO, PID, EmoteVoId)
};

}
