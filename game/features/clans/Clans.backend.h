#pragma once
#include "backend/Call.h"
#include "game/features/clans/ClansRecords.h"
#include "game/features/inbox/InboxRecords.h"

// What other shares may know of the clans, and do to them. Clan points are also an item: granting "ClanXP" adds them to the player's clan.
namespace Com::Velquor::Server {

// A clan as the backend keeps it. Change it in place, and keep it no longer than the call.
struct Clan : Corvane::ClanTO {
    // The members that are no bots.
    List<std::string> PlayerIds() const;

    std::string Desc;
    std::int64_t UpdateStamp = 0; // when its last change was announced
    std::int64_t SettledUntil = 0;
    std::int64_t LastBotPurchaseTime = 0; // when a bot last shared a purchase

    FIELDS(Clan, Corvane::ClanTO, Desc, UpdateStamp, SettledUntil, LastBotPurchaseTime)
};

// These first bring the clan up to date: its bots' points, its cycle and its frenzy. Empty when there is none.
Ptr<Clan> FindClan(Call& call, const std::string& clanId);
Ptr<Clan> ClanOf(Call& call); // the calling player's
// The clans with the most points come first. Those of the bots are founded when this is first asked.
List<Ptr<Clan>> AllClans(Call& call);
// The clan of the calling player; empty without one. It is cheap enough for every spin.
std::string ClanIdOf(Call& call);

// Whether that member has not played for a week.
bool IsAway(Call& call, const Clan& clan, const std::string& memberId);

const Corvane::ClanLevelVO& LevelRowOf(Call& call, const Clan& clan);
// The clan as that player may see it: only an admin gets the requests.
Ptr<Corvane::ClanTO> ClanSeenBy(Call& call, const Clan& clan, const std::string& viewerId);
Corvane::ClanBasicInfoTO BasicInfoOf(const Clan& clan);

// The points count as the contribution of `memberId`, if he is a member. A rank that they reach is paid and announced.
void AddClanXp(Call& call, Clan& clan, const std::string& memberId, std::int64_t points);
// Posts to the inbox of each member but the bots, with the clan's name and logo.
void PostToClan(Call& call, const Clan& clan, Corvane::InboxMessageTO message, const List<std::string>& exceptIds = {});

struct ClanChange {
    Corvane::ClanUpdateMessageTypeEnum type = Corvane::ClanUpdateMessageTypeEnum::None;
    std::string senderId, toPlayerId; // who did it, and to whom
    bool loadInbox = false;
    Ptr<Corvane::QuestTO> quest;
};

// Raises the clan's stamp and tells the hooks. What they push is not undone, so announce last.
void AnnounceClanChange(Call& call, Clan& clan, const ClanChange& change);
// The push that tells one player of it.
JsonValue ClanUpdateFor(Call& call, const Clan& clan, const ClanChange& change, const std::string& viewerId);

// How the chat and the quests follow the clans. `call` may be for any player, or for none.
struct ClanHook : Registered<ClanHook> {
    struct Set {
        // When this is called, a player who was kicked or has left is no member any more.
        void (*changed)(Call&, const Clan&, const ClanChange&) = nullptr;
        void (*purchaseShared)(Call&, const Clan&, const std::string& memberId, std::int64_t coins) = nullptr;
        void (*bankBroken)(Call&, const Clan&, const std::string& memberId) = nullptr;
        // The calling player's `ClanQuestTO`.
        Ptr<Corvane::QuestTO> (*quest)(Call&) = nullptr;
    };
    explicit ClanHook(Set set) : set(set) {}

    Set set;
};

// False after `clan still`: bots then do nothing unless a command says so.
bool AreClanBotsLive(Call& call);

}
