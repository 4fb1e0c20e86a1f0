#include "backend/Dates.h"
#include "backend/players/Account.h"
#include "backend/players/Bots.h"
#include "engine/core/text/Format.h"
#include "engine/core/text/Parse.h"
#include "game/data/gateway/CorvaneSocketsEventsEnum.h"
#include "game/features/clans/server/ClanRules.backend.h"
#include "game/features/dailyrewards/DailyRewards.backend.h"
#include "game/features/gifts/Gifts.backend.h"
#include "game/features/inbox/Inbox.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;
using Change = ClanUpdateMessageTypeEnum;

namespace {

// The points, and the coins in the piggy bank, that the busiest bot (its `zeal` is 1) brings its clan in an hour.
constexpr double BotPointsPerHour = 2, BotSavingsPerHour = 60'000;
constexpr int SecondsUntilBotsStir = 90;

Player& ClanStore(Call& call) { return call.Core().Store().Shared(); }
List<Ptr<ClanLevelVO>> ClanLevels(Call& call) { return call.Config().Rows<ClanLevelVO>("ClanLevels").Values(); }
std::int64_t CycleMs(Call& call) {
    return std::max<std::int64_t>(1, call.Config().WholeSetting("ClanXPResetDurationInDays")) * Dates::DayMs;
}
// The time at which a member was last seen, as the clan's record has it: in Unix seconds, rounded down to full hours. So the stored record
// doesn't change each time that a member is seen.
std::int64_t LastSeen(std::int64_t time) { return (time - time % Dates::HourMs) / 1000; }

// Reads a setting of the clans, or returns an empty text if the configuration doesn't have it. `Config().Setting` would throw, but some
// code that needs these settings also runs with a configuration that has no clans.
std::string SettingOrNothing(Call& call, const std::string& key) {
    const auto row = call.Config().Rows<Pelmont::SettingVO>("Settings").Get(key);
    return row ? row->Value : "";
}

Ptr<ClanLevelVO> LevelByPoints(Call& call, std::int64_t points) {
    Ptr<ClanLevelVO> reached;
    for (const Ptr<ClanLevelVO>& level : ClanLevels(call))
        if (level->XPRequired <= points && (!reached || level->ClanLevel > reached->ClanLevel)) reached = level;
    return reached;
}

// Adds the points and coins that the clan's bots have earned for it between `since` and `time`, in full hours.
void CountBots(Call& call, Clan& clan, std::int64_t since, std::int64_t time) {
    const std::int64_t from = since / Dates::HourMs, to = time / Dates::HourMs;
    if (to <= from) return;
    const Bots bots(call);
    std::int64_t points = 0;
    for (const Ptr<ClanMemberInfoTO>& member : clan.Members)
        if (const std::optional<Bot> bot = bots.Find(member->PlayerId)) {
            const auto earnedBy = [&](std::int64_t hour) { return std::int64_t(bot->zeal * BotPointsPerHour * double(hour)); };
            member->Contribution += earnedBy(to) - earnedBy(from);
            points += earnedBy(to) - earnedBy(from);
            member->LastSeenTimestamp =
                std::max(member->LastSeenTimestamp, LastSeen(time - std::int64_t(0.5 / (bot->zeal * bot->zeal) * Dates::HourMs)));
            FillBank(call, clan, std::int64_t(bot->zeal * BotSavingsPerHour) * (to - from));
        }
    AddClanXp(call, clan, {}, points);
}

// Ends the clan's cycle: gives it the rank for which its points are enough, perhaps a lower one than before, and sets the points to 0.
void EndCycle(Call& call, Clan& clan) {
    clan.Level = LevelByPoints(call, std::exchange(clan.XP, 0))->ClanLevel;
    for (const Ptr<ClanMemberInfoTO>& member : clan.Members) member->Contribution = 0;
    clan.LevelResetTime += CycleMs(call);
    FillBank(call, clan, 0);
}

void Notify(Call& call, const Clan& clan, const std::string& playerId, const std::string& textKey) {
    if (std::optional<Call> asPlayer = IsBot(playerId) ? std::nullopt : CallOf(call.Core(), playerId))
        PostToInbox(*asPlayer, {.Title = textKey + "InboxTitle",
                                .Description = textKey + "InboxBody",
                                .TemplateId = "ClanNotification",
                                .ClanName = clan.ClanName,
                                .ClanLogo = clan.Logo});
}

// If the inbox has many rewards from the clan, replaces them by one message. After a month away, a player would find a hundred.
void JoinEarlierRewards(Call& call) {
    constexpr int MostMessages = 10;
    if (InboxOf(call)->ClanRewardsMessageCount < MostMessages) return;
    List<Ptr<StorageItemSTO>> rewards;
    for (const char* kind :
         {"ClanLevelUp", "ClanSharePurchase", "ClanQuestItemCoinCollection", "ClanQuestItemScratcherCollection", "ClanQuestCollection"})
        for (const Ptr<InboxMessageTO>& message : TakeBackMessages(call, kind)) rewards.AddRange(message->Rewards);
    PostLeftovers(call, "ClanLeftovers", rewards);
}

void Withdraw(Call& call, Clan& clan, const std::string& playerId) {
    clan.PendingMembers.RemoveAll([&](const auto& request) { return request->PlayerId == playerId; });
    MembershipOf(call, playerId)->PendingClans.Remove(clan.ClanId);
}

void Dissolve(Call& call, Clan& clan) {
    if (clan.IsPiggyBankBroken) EndFrenzy(call, clan); // gives a chest to each player who has broken the clan's piggy bank
    while (!clan.PendingMembers.IsEmpty()) Withdraw(call, clan, std::string(clan.PendingMembers.Last()->PlayerId));
    ClanStore(call).Get<ClanRegister>()->ClanIds.Remove(clan.ClanId);
    ClanStore(call).Remove<Clan>(std::string(clan.ClanId));
}

// If all admins have been away for a week, makes another member an admin, so that requests to join are answered. The owner stays the same.
void StandInForLeader(Call& call, Clan& clan) {
    const auto isNoHelp = [&](const std::string& id) { return IsBot(id) || IsAway(call, clan, id); };
    if (clan.Admins.All(IsBot) || !clan.Admins.All(isNoHelp)) return;
    if (const std::string oldest = clan.PlayerIds().Find(std::not_fn(isNoHelp)); !oldest.empty())
        SetAdmin(call, clan, oldest, true, oldest);
}

void AddClansSlice(Call& call, FetchPlayerServiceResponse& payload) {
    if (const Ptr<Clan> clan = ClanOf(call)) {
        SeeMember(call, *clan, call.Player().Id());
        StandInForLeader(call, *clan);
        WakeBots(call, *clan, SecondsUntilBotsStir);
    }
    payload.Slices.Add(ClansSliceOf(call));
}

const PlayerPayloadHook clansSlice(AddClansSlice);
const ClanLevelHook loginBonus([](Call& call) { return ClanIdOf(call).empty() ? 0 : ClanOf(call)->Level; });
const GiftHook clanMates({.clanMates = [](Call& call) {
    const Ptr<Clan> clan = ClanOf(call);
    return clan ? clan->Members.Select([](const auto& member) { return member->PlayerId; }) : List<std::string>();
}});
const ItemKeeper clanPoints({.keeps = [](Call& call, const std::string& itemId) { return itemId == SettingOrNothing(call, "ClanXpId"); },
                             .count = [](Call& call, const std::string&) { return ClanIdOf(call).empty() ? 0 : ClanOf(call)->XP; },
                             .add =
                                 [](Call& call, const std::string&, std::int64_t points) {
                                     if (const Ptr<Clan> clan = ClanOf(call)) AddClanXp(call, *clan, call.Player().Id(), points);
                                 }});

}

// Finding clans and members

bool IsBot(std::string_view playerId) { return playerId.starts_with(PlayerStore::BotPrefix); }

List<std::string> Clan::PlayerIds() const {
    return Members.Select([](const auto& member) { return member->PlayerId; }).Where(std::not_fn(IsBot));
}

Ptr<Clan> FindClan(Call& call, const std::string& clanId) {
    if (clanId.empty() || !ClanStore(call).Has<Clan>(clanId)) return nullptr;
    const Ptr<Clan> clan = ClanStore(call).Get<Clan>(clanId);
    SettleClan(call, *clan, AreClanBotsLive(call));
    return clan;
}

Ptr<ClanMembership> MembershipOf(Call& call, const std::string& playerId) {
    const Ptr<ClanMembership> membership = ClanStore(call).Get<ClanMembership>(playerId);
    membership->PlayerId = playerId;
    return membership;
}

std::string ClanIdOf(Call& call) {
    const std::string& playerId = call.Player().Id();
    return ClanStore(call).Has<ClanMembership>(playerId) ? MembershipOf(call, playerId)->ClanId : "";
}

Ptr<Clan> ClanOf(Call& call) { return FindClan(call, ClanIdOf(call)); }

List<Ptr<Clan>> AllClans(Call& call) {
    const Ptr<ClanRegister> known = ClanStore(call).Get<ClanRegister>();
    if (!std::exchange(known->HasBotClans, true)) FoundBotClans(call);
    List<Ptr<Clan>> clans = known->ClanIds.Select([&](const std::string& id) { return FindClan(call, id); });
    clans.Sort([](const Ptr<Clan>& a, const Ptr<Clan>& b) { return a->XP > b->XP; });
    return clans;
}

bool IsFull(Call& call, const Clan& clan) { return clan.MembersCount() >= call.Config().WholeSetting("ClanMaxSize"); }

bool IsAway(Call& call, const Clan& clan, const std::string& memberId) {
    return clan.GetMemberById(memberId)->LastSeenTimestamp * 1000 < call.Now() - 7 * Dates::DayMs;
}

bool HasApplied(const Clan& clan, const std::string& playerId) {
    return clan.PendingMembers.Any([&](const auto& request) { return request->PlayerId == playerId; });
}

// Telling clients about a clan

Ptr<ClanMemberInfoTO> MemberInfoOf(Call& call, const std::string& playerId) {
    if (const std::optional<Bot> bot = Bots(call).Find(playerId))
        return Create<ClanMemberInfoTO>(ClanMemberInfoTO{playerId, bot->callSign, bot->avatar, 0, LastSeen(call.Now())});
    const Ptr<PlayerStatsTO> stats = CallOf(call.Core(), playerId).value().Player().Get<PlayerStatsTO>();
    return Create<ClanMemberInfoTO>(
        ClanMemberInfoTO{playerId, stats->CallSign, stats->ProfileImage, 0, LastSeen(call.Now()), stats->FacebookId});
}

void SeeMember(Call& call, Clan& clan, const std::string& playerId) {
    const auto member = clan.Members.Find([&](const auto& each) { return each->PlayerId == playerId; });
    if (member) member->LastSeenTimestamp = LastSeen(call.Now());
}

Ptr<ClanTO> ClanSeenBy(Call& call, const Clan& clan, const std::string& viewerId) {
    const Ptr<ClanTO> seen = Create<ClanTO>(static_cast<const ClanTO&>(clan));
    seen->ClanLevelVOByPoints = LevelByPoints(call, clan.XP);
    seen->Sanitize(viewerId);
    return seen;
}

ClanBasicInfoTO BasicInfoOf(const Clan& clan) {
    return {clan.ClanId, clan.ClanName, clan.Desc,           clan.Admins,     clan.Logo,
            clan.XP,     clan.Level,    clan.MembersCount(), clan.AutoAccept, clan.CreatedTimestampUTC};
}

ClansSlice ClansSliceOf(Call& call) {
    const std::string& playerId = call.Player().Id();
    const Ptr<Clan> clan = ClanOf(call);
    if (const Ptr<ClanMemberInfoTO> own = clan ? clan->GetMemberById(playerId) : nullptr) {
        const Ptr<ClanMemberInfoTO> now = MemberInfoOf(call, playerId);
        const auto looksOf = [](const ClanMemberInfoTO& member) {
            return std::tuple(member.Callsign, member.ProfileImage, member.FacebookId);
        };
        if (looksOf(*own) != looksOf(*now)) {
            own->Callsign = now->Callsign;
            own->ProfileImage = now->ProfileImage;
            own->FacebookId = now->FacebookId;
            AnnounceClanChange(call, *clan, {.senderId = playerId});
        }
    }
    const bool isKnown = ClanStore(call).Has<ClanMembership>(playerId);
    return {clan ? ClanSeenBy(call, *clan, playerId) : nullptr,
            Create<PlayerClanInfoTO>(isKnown ? PlayerClanInfoTO(*MembershipOf(call, playerId)) : PlayerClanInfoTO{.PlayerId = playerId}),
            Parse::Bool(SettingOrNothing(call, "AllowClans")).value_or(false)};
}

void PostToClan(Call& call, const Clan& clan, InboxMessageTO message, const List<std::string>& exceptIds) {
    message.ClanName = clan.ClanName;
    message.ClanLogo = clan.Logo;
    for (const std::string& id : clan.PlayerIds())
        if (std::optional<Call> asMember = exceptIds.Contains(id) ? std::nullopt : CallOf(call.Core(), id)) {
            JoinEarlierRewards(*asMember);
            PostToInbox(*asMember, message);
        }
}

JsonValue ClanUpdateFor(Call& call, const Clan& clan, const ClanChange& change, const std::string& viewerId) {
    ChatClanUpdateMsgSTO update;
    update.ChangeType = ToText(change.type);
    update.ClanId = clan.ClanId;
    update.SenderId = change.senderId;
    update.ToPlayerId = change.toPlayerId;
    if (clan.GetMemberById(viewerId)) update.ClanTo = ClanSeenBy(call, clan, viewerId);
    update.LastClanUpdateMsgBroadcast = clan.UpdateStamp;
    update.ClanQuestTo = change.quest;
    update.LoadInbox = change.loadInbox;
    return JsonValueOf(update);
}

void AnnounceClanChange(Call& call, Clan& clan, const ClanChange& change) {
    clan.UpdateStamp = std::max(clan.UpdateStamp + 1, call.Now());
    for (const ClanHook* hook : ClanHook::All())
        if (hook->set.changed) hook->set.changed(call, clan, change);
}

// Counting the clan's points, and ending what has a time limit: the cycle in which points count for a level, and the time in which members
// can break the clan's piggy bank

const ClanLevelVO& LevelRowOf(Call& call, const Clan& clan) { return *RowOfClanLevel(ClanLevels(call), clan.Level); }

void AddClanXp(Call& call, Clan& clan, const std::string& memberId, std::int64_t points) {
    clan.XP = Saturate::Add(clan.XP, points);
    if (const auto member = clan.GetMemberById(memberId)) member->Contribution = Saturate::Add(member->Contribution, points);
    const std::int64_t earned = LevelByPoints(call, clan.XP)->ClanLevel;
    if (earned <= clan.Level) return;
    while (clan.Level < earned) {
        ++clan.Level;
        const ClanLevelVO& level = LevelRowOf(call, clan);
        PostToClan(call, clan,
                   {.TemplateId = "ClanLevelUp", .Rewards = level.Rewards(), .ClanLevel = clan.Level, .ClanLevelVoId = level.Id});
    }
    FillBank(call, clan, 0);
    AnnounceClanChange(call, clan, {.type = Change::ClanLevelUp, .senderId = memberId, .loadInbox = true});
}

void SettleClan(Call& call, Clan& clan, bool countsBots) {
    while (clan.SettledUntil < call.Now()) {
        std::int64_t until = std::min(call.Now(), clan.LevelResetTime);
        if (clan.IsPiggyBankBroken) until = std::min(until, clan.PiggyBankResetsAt);
        // Set the time first: the hooks that are called below may ask for this clan again, and would start the same work.
        const std::int64_t from = std::exchange(clan.SettledUntil, call.Now());
        if (countsBots) CountBots(call, clan, from, until);
        if (clan.IsPiggyBankBroken && until >= clan.PiggyBankResetsAt) EndFrenzy(call, clan);
        if (until >= clan.LevelResetTime) EndCycle(call, clan);
        clan.SettledUntil = until;
    }
}

// Founding, joining and leaving a clan

Ptr<Clan> FoundClan(Call& call, const std::string& name, const std::string& logo, std::int64_t time) {
    const Ptr<ClanRegister> known = ClanStore(call).Get<ClanRegister>();
    const std::string id = known->ClanIds.Add(Format("clan{0}", ++known->LastNumber));
    const Ptr<Clan> clan = ClanStore(call).Get<Clan>(id);
    clan->ClanId = id;
    clan->ClanName = name;
    clan->Logo = logo;
    clan->Level = 1;
    clan->CreatedTimestampUTC = time / 1000;
    clan->SettledUntil = time;
    clan->LevelResetTime = time + CycleMs(call);
    FillBank(call, *clan, 0);
    return clan;
}

void Apply(Call& call, Clan& clan, const std::string& playerId) {
    const Ptr<ClanMemberInfoTO> who = MemberInfoOf(call, playerId);
    clan.PendingMembers.Add(Create<ClanPendingMemberInfoTO>(
        ClanPendingMemberInfoTO{playerId, who->Callsign, who->ProfileImage, call.Now() / 1000, who->FacebookId}));
    MembershipOf(call, playerId)->PendingClans.Add(clan.ClanId);
    AnnounceClanChange(call, clan, {.type = Change::MemberRequest, .senderId = playerId});
}

void Reject(Call& call, Clan& clan, const std::string& playerId, const std::string& adminId) {
    Withdraw(call, clan, playerId);
    AnnounceClanChange(call, clan, {.type = Change::MemberRequest, .senderId = adminId, .toPlayerId = playerId});
}

void Admit(Call& call, Clan& clan, const std::string& playerId, const std::string& adminId) {
    const Ptr<ClanMembership> membership = MembershipOf(call, playerId);
    Withdraw(call, clan, playerId);
    for (const std::string& otherId : std::exchange(membership->PendingClans, {}))
        if (const Ptr<Clan> other = FindClan(call, otherId)) Reject(call, *other, playerId, playerId);
    membership->ClanId = clan.ClanId;
    membership->JoinTimestamp = call.Now() / 1000;
    clan.Members.Add(MemberInfoOf(call, playerId));
    if (clan.Admins.IsEmpty()) clan.Admins.Add(playerId);

    if (adminId.empty())
        return AnnounceClanChange(call, clan, {.type = Change::MemberAutoAccepted, .senderId = playerId, .toPlayerId = playerId});
    Notify(call, clan, playerId, "ClanJoinAccepted");
    const ClanChange accepted{.type = Change::MemberAccepted, .senderId = adminId, .toPlayerId = playerId};
    AnnounceClanChange(call, clan, accepted);
    call.Core().Sockets().Push(playerId, int(CorvaneSocketsEventsEnum::CHAT_CLAN_UPDATE_FROM_SERVER),
                               ClanUpdateFor(call, clan, accepted, playerId));
}

void Dismiss(Call& call, Clan& clan, const std::string& playerId, const std::string& adminId) {
    clan.Members.Remove(clan.GetMemberById(playerId));
    clan.Admins.Remove(playerId);
    const Ptr<ClanMembership> membership = MembershipOf(call, playerId);
    membership->ClanId.clear();
    const auto claim = [](const auto& member) {
        return std::tuple(!IsBot(member->PlayerId), member->Contribution, member->LastSeenTimestamp);
    };
    if (clan.Admins.IsEmpty() && !clan.Members.IsEmpty()) clan.Admins.Add(std::ranges::max(clan.Members, {}, claim)->PlayerId);
    WakeBots(call, clan, SecondsUntilBotsStir); // if only bots are admins now, they must answer the requests to join

    if (!adminId.empty()) Notify(call, clan, playerId, "ClanKicked");
    AnnounceClanChange(call, clan,
                       {.type = adminId.empty() ? Change::MemberLeft : Change::MemberKicked,
                        .senderId = adminId.empty() ? playerId : adminId,
                        .toPlayerId = playerId});
    if (clan.Members.IsEmpty()) Dissolve(call, clan);
}

void SetAdmin(Call& call, Clan& clan, const std::string& playerId, bool isAdmin, const std::string& adminId) {
    if (clan.Admins.Contains(playerId) == isAdmin) return;
    if (isAdmin) clan.Admins.Add(playerId);
    else clan.Admins.Remove(playerId);
    AnnounceClanChange(call, clan, {.type = isAdmin ? Change::Promoted : Change::Demoted, .senderId = adminId, .toPlayerId = playerId});
}

}
