#pragma once
#include "backend/Call.h"
#include "backend/slots/SlotSession.h"
#include "game/features/battles/BattlesRecords.h"

namespace Com::Velquor::Server {

using Corvane::CorvaneSocketsEventsEnum;
using Corvane::Backend::CompetitiveGameCostInfo;
using Corvane::Backend::CompetitiveGameInfoSTO;
using Corvane::Backend::CompetitivePlayerInfo;

// A player who searches for an opponent. Once one is found, both have to say that they are ready.
struct BattleSearch {
    std::string PlayerId, Title;
    CompetitiveGameCostInfo Cost;
    int Spins = 0;
    // When a bot becomes the opponent. Once there is an opponent, the time by which the player must have said that he is ready.
    std::int64_t DueAt = 0;
    std::string OpponentId;
    bool IsReady = false;

    FIELDS(BattleSearch, void, PlayerId, Title, Cost, Spins, DueAt, OpponentId, IsReady)
};

// What the backend knows of a player in a battle, besides his `CompetitivePlayerInfo` in `RunningBattle::Record`.
struct BattleSide {
    std::string PlayerId, Title;
    std::int64_t HeardAt = 0, MovedAt = 0;
    bool HasSeenAll = false;
    std::int64_t NextMoveAt = 0; // for a bot: the time of its next spin
    // The state of the machine, for this battle only: the player may also play the machine outside the battle, and a bot can be in several
    // battles.
    Ptr<SlotSession> Session = Create<SlotSession>();
    Ptr<BetStates> States = Create<BetStates>();

    FIELDS(BattleSide, void, PlayerId, Title, HeardAt, MovedAt, HasSeenAll, NextMoveAt, Session, States)
};

// How bots play in battles; a developer's command sets it. `absent`: no bot comes, so a search waits until another player does.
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
// The battle that the calling player is in; null if there is none.
Ptr<RunningBattle> BattleOf(Call& call);
// Takes the stakes of both players, who must be able to pay them, and tells both that the battle begins.
void BeginBattle(const Call& call, const BattleSearch& first, const BattleSearch& second);
// If the bot has never battled, makes up statistics of past battles for it. The more the bot plays (`zeal`), the more battles.
void SeasonBattleBot(Call& bot);
// The machines on which players can battle, as names of `CasinoGamesEnum`.
List<std::string> BattleGames(const Call& call);

// Sends a message only to the device on which the player battles, as his other devices would react to it, too.
inline void PushToFighter(const Call& call, const std::string& playerId, CorvaneSocketsEventsEnum event, JsonValue data = {}) {
    call.Core().Sockets().Answer(playerId, int(event), std::move(data));
}

}
