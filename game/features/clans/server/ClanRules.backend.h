#pragma once
#include "game/features/clans/Clans.backend.h"

// What a player's call, a bot or a command can do in a clan. Rights are checked before.
namespace Com::Velquor::Server {

// A player's place among the clans. It is a shared document, since others change it. The founding bots have none.
struct ClanMembership : Corvane::PlayerClanInfoTO {
    List<std::int64_t> RequestTimes;
    std::int64_t FoundingTime = 0;

    FIELDS(ClanMembership, Corvane::PlayerClanInfoTO, RequestTimes, FoundingTime)
};

struct ClanRegister {
    List<std::string> ClanIds;
    std::int64_t LastNumber = 0;
    bool HasBotClans = false;

    FIELDS(ClanRegister, void, ClanIds, LastNumber, HasBotClans)
};

// A clan has room for so many requests.
constexpr int MostPendingMembers = 10;

bool IsBot(std::string_view playerId);
Ptr<ClanMembership> MembershipOf(Call& call, const std::string& playerId);
// The calling player's two records.
Corvane::ClansShare ClansShareOf(Call& call);
// A player or a bot, as a clan lists him.
Ptr<Corvane::ClanMemberInfoTO> MemberInfoOf(Call& call, const std::string& playerId);
// Notes that the member is playing now.
void SeeMember(Call& call, Clan& clan, const std::string& playerId);
bool IsFull(Call& call, const Clan& clan);
bool HasApplied(const Clan& clan, const std::string& playerId);

// Makes a clan without members, founded at `time`.
Ptr<Clan> FoundClan(Call& call, const std::string& name, const std::string& logo, std::int64_t time);
void SettleClan(Call& call, Clan& clan, bool countsBots);

// Each of these announces itself.
void Apply(Call& call, Clan& clan, const std::string& playerId);
void Reject(Call& call, Clan& clan, const std::string& playerId, const std::string& adminId);
// Makes the player a member, by himself if there is no `adminId`. His other requests are withdrawn.
void Admit(Call& call, Clan& clan, const std::string& playerId, const std::string& adminId = {});
// Ends a membership; without an `adminId` the member leaves by himself. The last admin hands over to the player who has earned the most
// points, or else to a bot, and the last member dissolves the clan.
void Dismiss(Call& call, Clan& clan, const std::string& playerId, const std::string& adminId = {});
void SetAdmin(Call& call, Clan& clan, const std::string& playerId, bool isAdmin, const std::string& adminId);

// The bank (ClanBank.backend.cpp)

const Corvane::ClanPiggyBankConfigVO& BankRowOf(Call& call, std::int64_t level);
std::int64_t FrenzyMs(Call& call); // how long one lasts
// Fills the bank up to its capacity, but not in a frenzy.
void FillBank(Call& call, Clan& clan, std::int64_t coins);
void EndFrenzy(Call& call, Clan& clan);
// Answers the coins that the member gets.
std::int64_t BreakBank(Call& call, Clan& clan, const std::string& memberId);
// Answers the coins that each of the others gets.
std::int64_t SharePurchase(Call& call, Clan& clan, const std::string& memberId, std::int64_t coinsBought, std::int64_t points);

// The bots (ClanBots.backend.cpp)

void FoundBotClans(Call& call);
// The clan's bots will do something within so many seconds, such as answering a request.
void WakeBots(Call& call, const Clan& clan, int seconds);

}
