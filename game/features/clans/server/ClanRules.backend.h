#pragma once
#include "game/features/clans/Clans.backend.h"

// What players, bots and the developer's commands can do in a clan. These functions don't check whether somebody may do it.
namespace Com::Velquor::Server {

// Which clan a player is in or has asked to join. It is stored outside of his account, as other players can change it. The bots that belong
// to a clan from its beginning have no ClanMembership.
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

// How many players can wait for an answer to their request to join the same clan.
constexpr int MostPendingMembers = 10;

bool IsBot(std::string_view playerId);
Ptr<ClanMembership> MembershipOf(Call& call, const std::string& playerId);
// The clan and the membership of the calling player, for a reply.
Corvane::ClansSlice ClansSliceOf(Call& call);
// A player or a bot, as an entry in a clan's list of members.
Ptr<Corvane::ClanMemberInfoTO> MemberInfoOf(Call& call, const std::string& playerId);
// Notes that the member is here now. The list of members shows when each was last seen.
void SeeMember(Call& call, Clan& clan, const std::string& playerId);
bool IsFull(Call& call, const Clan& clan);
bool HasApplied(const Clan& clan, const std::string& playerId);

// Creates a clan without members, as if it had been founded at `time`.
Ptr<Clan> FoundClan(Call& call, const std::string& name, const std::string& logo, std::int64_t time);
void SettleClan(Call& call, Clan& clan, bool countsBots);

// Each of these functions also tells the members, with `AnnounceClanChange`.
void Apply(Call& call, Clan& clan, const std::string& playerId);
void Reject(Call& call, Clan& clan, const std::string& playerId, const std::string& adminId);
// Makes the player a member, and withdraws his requests to other clans. Without an `adminId`, nobody had to accept him.
void Admit(Call& call, Clan& clan, const std::string& playerId, const std::string& adminId = {});
// Ends a membership. Without an `adminId`, the member has left by himself. If the clan has no admin then, the player with the highest
// contribution becomes one, or else a bot. A clan without members is removed.
void Dismiss(Call& call, Clan& clan, const std::string& playerId, const std::string& adminId = {});
void SetAdmin(Call& call, Clan& clan, const std::string& playerId, bool isAdmin, const std::string& adminId);

// The piggy bank, in ClanBank.backend.cpp. After a member has broken it, the others can break it too for some time, the frenzy.

const Corvane::ClanPiggyBankConfigVO& BankRowOf(Call& call, std::int64_t level);
std::int64_t FrenzyMs(Call& call);
// Adds coins to the clan's piggy bank, up to its capacity. A broken bank gets none until `EndFrenzy` starts a new one.
void FillBank(Call& call, Clan& clan, std::int64_t coins);
void EndFrenzy(Call& call, Clan& clan);
// Breaks the clan's piggy bank for a member who has paid for it, and returns how many coins he gets.
std::int64_t BreakBank(Call& call, Clan& clan, const std::string& memberId);
// Shares a member's purchase with his clan: the other members get coins by inbox, and the clan gets `points`. Returns the coins for each of
// them.
std::int64_t SharePurchase(Call& call, Clan& clan, const std::string& memberId, std::int64_t coinsBought, std::int64_t points);

// The functions for bots, defined in ClanBots.backend.cpp.

void FoundBotClans(Call& call);
// Lets the clan's bots act again after this many seconds, unless they are due to act earlier.
void WakeBots(Call& call, const Clan& clan, int seconds);

}
