#pragma once
#include "backend/Call.h"
#include "backend/slots/SlotSession.h"
#include "game/features/battles/BattlesRecords.h"

namespace Com::Velquor::Server {

using Corvane::CorvaneSocketsEventsEnum;
using Corvane::Backend::CompetitiveGameCostInfo;
using Corvane::Backend::CompetitiveGameInfoSTO;
using Corvane::Backend::CompetitivePlayerInfo;

// A player who waits for an opponent, and then for both to say that they are ready.
struct BattleSearch {
    std::string PlayerId, Title;
    CompetitiveGameCostInfo Cost;
    int Spins = 0;
    std::int64_t DueAt = 0; // when a bot steps in, or once an opponent is found, when the player's answer is late
    std::string OpponentId;
    bool IsReady = false;

    FIELDS(BattleSearch, void, PlayerId, Title, Cost, Spins, DueAt, OpponentId, IsReady)
};

// What the backend knows of a player in a battle, besides his entry in its record.
struct BattleSide {
    std::string PlayerId, Title;
    std::int64_t HeardAt = 0, MovedAt = 0;
    bool HasSeenAll = false;
    std::int64_t NextMoveAt = 0; // a bot's
    // The state of the player's machine in this battle. It is separate, as he may play elsewhere meanwhile, on another device or as a bot
    // in several battles.
    Ptr<SlotSession> Session = Create<SlotSession>();
    Ptr<BetStates> States = Create<BetStates>();

    FIELDS(BattleSide, void, PlayerId, Title, HeardAt, MovedAt, HasSeenAll, NextMoveAt, Session, States)
};

// How the bots of battles play, by a developer's command. With `absent`, a search waits for a player.
ENUM(BattleBotFate, usual, win, lose, tie, stall, absent)

struct RunningBattle {
    CompetitiveGameInfoSTO Record;
    CompetitiveGameCostInfo Cost;
    List<BattleSide> Sides;

    FIELDS(RunningBattle, void, Record, Cost, Sides)
};

struct BattleHall {
    List<BattleSearch> Searches;
    List<Ptr<RunningBattle>> Battles;
    std::int64_t BattlesBegun = 0;
    bool IsSuspended = false;
    BattleBotFate BotFate = BattleBotFate::usual;

    FIELDS(BattleHall, void, Searches, Battles, BattlesBegun, IsSuspended, BotFate)
};

inline Ptr<BattleHall> BattleHallOf(const Call& call) { return call.Core().Store().Shared().Get<BattleHall>(); }
// Empty while the calling player is in none.
Ptr<RunningBattle> BattleOf(Call& call);
// Takes the stakes of both players, who must be able to pay them, and tells them.
void BeginBattle(const Call& call, const BattleSearch& first, const BattleSearch& second);
// Gives a bot that has never battled a record of battles that suits it.
void SeasonBattleBot(Call& bot);
// The machines of the battle room, by their names in CasinoGamesEnum.
List<std::string> BattleGames(const Call& call);

// Sends to the device on which the player battles. Another one would take a search or a start for its own.
inline void PushToFighter(const Call& call, const std::string& playerId, CorvaneSocketsEventsEnum event, JsonValue data = {}) {
    call.Core().Sockets().Answer(playerId, int(event), std::move(data));
}

}
