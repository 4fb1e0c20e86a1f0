#pragma once
#include "backend/Call.h"
#include "game/features/clans/ClansRecords.h"
#include "game/features/inbox/InboxRecords.h"

// What other parts of the backend can ask about the clans, and do to them. They can also give a clan points by granting the player the item
// "ClanXP".
namespace Com::Velquor::Server {

// A clan as the backend stores it. Code that gets one may change it, but must not keep the pointer after the call.
struct Clan : Corvane::ClanTO {
    // The members who are players, not bots.
    List<std::string> PlayerIds() const;

    std::string Desc;
    std::int64_t UpdateStamp = 0; // when `AnnounceClanChange` last told the members of a change
    std::int64_t SettledUntil = 0;
    std::int64_t LastBotPurchaseTime = 0; // when a bot last shared a purchase

    FIELDS(Clan, Corvane::ClanTO, Desc, UpdateStamp, SettledUntil, LastBotPurchaseTime)
};

// `FindClan` and `ClanOf` return null if there is no such clan. Otherwise they first bring the clan up to date, for example by adding the
// points that its bots have earned since the last call.
Ptr<Clan> FindClan(Call& call, const std::string& clanId);
Ptr<Clan> ClanOf(Call& call); // the clan of the calling player
// All clans, those with the most points first. The first call also founds the clans that consist of bots.
List<Ptr<Clan>> AllClans(Call& call);
// The id of the calling player's clan, or an empty text. Unlike `ClanOf`, this is fast enough to be called for every spin.
std::string ClanIdOf(Call& call);

// Whether the member has not played for a week.
bool IsAway(Call& call, const Clan& clan, const std::string& memberId);

const Corvane::ClanLevelVO& LevelRowOf(Call& call, const Clan& clan);
// The clan's record as it may be sent to that player: only an admin gets the requests to join.
Ptr<Corvane::ClanTO> ClanSeenBy(Call& call, const Clan& clan, const std::string& viewerId);
Corvane::ClanBasicInfoTO BasicInfoOf(const Clan& clan);

// Adds points to the clan, as a contribution of `memberId` if he is a member. If the clan reaches a new rank, pays the members its rewards.
void AddClanXp(Call& call, Clan& clan, const std::string& memberId, std::int64_t points);
// Puts the message into the inbox of every member who is a player, with the clan's name and logo.
void PostToClan(Call& call, const Clan& clan, Corvane::InboxMessageTO message, const List<std::string>& exceptIds = {});

struct ClanChange {
    Corvane::ClanUpdateMessageTypeEnum type = Corvane::ClanUpdateMessageTypeEnum::None;
    std::string senderId, toPlayerId; // the player who did it, and the one whom it is about
    bool loadInbox = false;
    Ptr<Corvane::QuestTO> quest;
};

// Tells the members that the clan has changed. A message that has been sent can't be taken back, so call this last.
void AnnounceClanChange(Call& call, Clan& clan, const ClanChange& change);
// The message that tells one player about the change.
JsonValue ClanUpdateFor(Call& call, const Clan& clan, const ClanChange& change, const std::string& viewerId);

// The functions of a feature that are called when something happens in a clan. The `Call` that they get may be of any player, in the clan
// or not, or of none.
struct ClanHook : Registered<ClanHook> {
    struct Set {
        // Called when a clan or its members have changed. A player who has left or was removed is no longer among the members then.
        void (*changed)(Call&, const Clan&, const ClanChange&) = nullptr;
        void (*purchaseShared)(Call&, const Clan&, const std::string& memberId, std::int64_t coins) = nullptr;
        void (*bankBroken)(Call&, const Clan&, const std::string& memberId) = nullptr;
        // Returns the quest of the calling player's clan, which his client gets together with the clan.
        Ptr<Corvane::QuestTO> (*quest)(Call&) = nullptr;
    };
    explicit ClanHook(Set set) : set(set) {}

    Set set;
};

// Whether bots act in clans by themselves. After the command `clan still`, they only do what other commands make them do.
bool AreClanBotsLive(Call& call);

}
