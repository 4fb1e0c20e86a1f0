/*
 * Answers the client's requests to found, join, leave, run and browse clans. A change passes
 * through a fixed chain of refusals first, then goes to the shared clan rules such as Apply, Admit
 * or Dismiss, and the reply is built last so that it shows the new state. Requests that need an
 * admin share one gate, which finds the clan, checks the caller's role and turns the action's
 * error code into a reply. Founding a clan and asking to join one also set a time for the bots to
 * act. Pages, searches and member lists have reply types of their own.
 */
#include "backend/Dates.h"
#include "backend/DueHook.h"
#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "backend/players/Bots.h"
#include "engine/core/text/Text.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/features/clans/server/ClanRules.backend.h"

// The services that the client calls. Each checks whether the player may do it. If not, the reply has an error code and his unchanged
// records.
namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

using ClanCodes = ServicesErrorCodes;

constexpr int MostJoinRequests = 5; // how many clans a player may ask within the seconds of the setting ClanJoinRequestTimeoutDuration
constexpr std::int64_t FoundingPauseMs = 10 * Dates::MinuteMs;
// The first two are handed to WakeBots, which keeps an earlier time if the clan has one. So a bot
// may act sooner than after 8 or 25 seconds, but these calls never postpone it.
constexpr int SecondsUntilAnswer = 8, SecondsUntilFirstApplicant = 25, MostSearchResults = 100;

// HasWordOf compares these entries with lower-case words made of the letters a to z. An entry with
// a capital, digit, space or hyphen would never match.
const List<std::string> RudeWords{"arse", "bastard", "bitch", "crap", "damn", "fuck", "fucking", "shit"};
const List<std::string> ReservedWords{"admin", "corvane", "moderator", "support", "velquor"};

// Looks for whole words, so that harmless words which contain a listed one pass. Other characters
// than letters become spaces first: "Damn-Good" turns into "damn good" and matches "damn", while
// "Scrap" stays one word and doesn't match "crap".
bool HasWordOf(const List<std::string>& words, const std::string& text) {
    std::string letters = Text::ToLower(text);
    std::ranges::replace_if(
        letters, [](char one) { return one < 'a' || one > 'z'; }, ' ');
    return Text::Split(letters, ' ').Any([&](const std::string& word) { return words.Contains(word); });
}

// Reads the player's clan and membership at the moment of the call, so it must run after the
// change that the reply reports. The profanity result is derived from the code. A reserved word
// has a different code and leaves it at `None`.
ClanServiceResponse ActionReply(Call& call, int code = ClanCodes::NO_ERROR) {
    const ClansSlice own = ClansSliceOf(call);
    const auto profanity = code == ClanCodes::CLANS_PROFANITY_DETECTED ? ProfanityResultEnum::Profane : ProfanityResultEnum::None;
    ClanServiceResponse reply;
    reply.ClanActionResult = Create<ClanActionResult>(ClanActionResult{own.ClanTO, own.PlayerClanInfoTO, int(profanity), code});
    return reply;
}

// Founding a clan

bool IsClanName(Call& call, const std::string& name) {
    const int length = int(name.size());
    // The position is passed along with the character, so the same character can be allowed in one
    // place of a name and refused in another.
    for (int i = 0; i < length; ++i)
        if (!IsClanNameCharacter(i, char32_t(name[i]))) return false;
    return length >= call.Config().WholeSetting("ClansNameMinChars") && length <= call.Config().WholeSetting("ClansNameMaxChars");
}

// A logo has seven parts joined by "&": banner, colour, symbol, two colours, pattern, colour.
// DrawLogo joins the logos of bot clans in the same order, so a change of the format must be made
// in both.
bool IsClanLogo(Call& call, const std::string& logo) {
    using enum ClanLogoPartEnum;
    const List<ClanLogoPartEnum> kinds{Banner, None, Symbol, None, None, Pattern, None}; // `None` stands for a colour
    const List<std::string> parts = Text::Split(logo, '&');
    // Stops at the shorter of the two lists, so neither is read beyond its end. A logo with five
    // good parts or with eight gets through the loop and is refused by the comparison of the
    // counts below.
    for (int i = 0; i < parts.Count() && i < kinds.Count(); ++i) {
        const Ptr<ClanLogoVO> row = call.Config().Rows<ClanLogoVO>("ClanLogo").Get(parts[i]);
        // The size is tested before the first character is read, so an empty part is never
        // indexed. "#12aBc9" is a colour; "#12aBc" is too short and "#12aBcG" has a character that
        // isn't hexadecimal.
        const bool isColor =
            parts[i].size() == 7 && parts[i][0] == '#' && parts[i].find_first_not_of("0123456789ABCDEFabcdef", 1) == logo.npos;
        // For a place that needs a picture, the row must exist and be of the right kind. A
        // symbol's id in the place of the banner is refused.
        if (kinds[i] == None ? !isColor : !row || row->LogoPartEnum() != kinds[i]) return false;
    }
    return parts.Count() == kinds.Count();
}

// Returns the first reason that applies, so the order decides which error a player sees if there
// are several. It changes nothing: the price is compared here, but charged by CreateClan.
int WhyNotFound(Call& call, const std::string& clanName) {
    GameConfig& config = call.Config();
    const Account account(call);
    const ClanMembership& membership = *MembershipOf(call, call.Player().Id());
    // Compares the trimmed name, as CreateClan also stores it trimmed. " night owls " is therefore
    // a duplicate of "Night Owls".
    const auto hasTheName = [name = Text::Trim(clanName)](const Ptr<Clan>& other) { return Text::EqualsIgnoreCase(other->ClanName, name); };
    if (!membership.ClanId.empty()) return ClanCodes::CLANS_PLAYER_ALREADY_IN_A_CLAN;
    if (account.VipStatus()->VIPTierVO->Level < config.WholeSetting("CreateClanMinVipLevel")) return ClanCodes::CLANS_PLAYER_LEVEL_TOO_LOW;
    if (account.Holds(config.Setting("CreateClanCostCurrencyId")) < config.WholeSetting("CreateClanCost"))
        return ClanCodes::CLANS_CANNOT_AFFORD_CREATE_CLAN;
    // FoundingTime is 0 until the player founds a clan, so the pause doesn't affect his first one.
    // After founding at 12:00:00, he is refused until 12:09:59 and may try again from 12:10:00.
    if (call.Now() - membership.FoundingTime < FoundingPauseMs) return ClanCodes::CLANS_CREATION_TIMEOUT;
    if (!IsClanName(call, clanName)) return ClanCodes::CLANS_INVALID_CLAN_NAME;
    if (HasWordOf(RudeWords, clanName)) return ClanCodes::CLANS_PROFANITY_DETECTED;
    if (HasWordOf(ReservedWords, clanName)) return ClanCodes::CLANS_FILTERED_WORD_DETECTED;
    return AllClans(call).Any(hasTheName) ? ClanCodes::CLANS_DUPLICATE_NAME : ClanCodes::NO_ERROR;
}

ClanServiceResponse CreateClan(Call& call, const std::string& clanName, const std::string& logo, bool autoAccept) {
    // This condition relies on NO_ERROR being zero. Any other code ends the request before
    // something is charged or stored.
    if (const int refusal = WhyNotFound(call, clanName)) return ActionReply(call, refusal);
    // A bad logo has no error code of its own here, so it is thrown as a Refusal. This must stay
    // above the charge, or the player would pay for a clan that isn't founded.
    if (!IsClanLogo(call, logo)) throw Refusal("There is no such clan logo");
    Account(call).Charge(call.Config().Setting("CreateClanCostCurrencyId"), call.Config().WholeSetting("CreateClanCost"));
    MembershipOf(call, call.Player().Id())->FoundingTime = call.Now();
    const Ptr<Clan> clan = FoundClan(call, Text::Trim(clanName), logo, call.Now());
    clan->AutoAccept = autoAccept;
    // The new clan has no bot yet. When its time comes and a player of the clan is connected,
    // ActIn therefore picks LetBotApply, and a bot asks to join, or joins at once with AutoAccept.
    WakeBots(call, *clan, SecondsUntilFirstApplicant);
    // FoundClan creates a clan without members, so the founder has to be admitted separately. No
    // admin id is passed, as nobody had to accept him.
    Admit(call, *clan, call.Player().Id());
    return ActionReply(call);
}

// Joining and leaving a clan

// Makes the player a member if the clan accepts everybody. Otherwise sends the clan's admins his request to join, unless they have it
// already.
int TryToJoin(Call& call, Clan& clan) {
    const std::string& playerId = call.Player().Id();
    ClanMembership& membership = *MembershipOf(call, playerId);
    // Asking again for the clan he is already in counts as success, so a repeated request does no
    // harm.
    if (!membership.ClanId.empty())
        return membership.ClanId == clan.ClanId ? ClanCodes::NO_ERROR : ClanCodes::CLANS_PLAYER_ALREADY_IN_A_CLAN;
    if (Account(call).Stats().Level < call.Config().WholeSetting("JoinClanMinPlayerLevel")) return ClanCodes::CLANS_PLAYER_LEVEL_TOO_LOW;
    if (IsFull(call, clan)) return ClanCodes::CLANS_CLAN_REACHED_MAX_SIZE;
    if (clan.AutoAccept) {
        Admit(call, clan, playerId);
        return ClanCodes::NO_ERROR;
    }
    // Stands before the limits below, so that asking the same clan twice neither uses up one of
    // the five requests nor fails because the clan's list is full.
    if (HasApplied(clan, playerId)) return ClanCodes::NO_ERROR;

    const std::int64_t since = call.Now() - call.Config().WholeSetting("ClanJoinRequestTimeoutDuration") * 1000;
    // Keeps the requests within the time window. Times in the future, possible after the clock was
    // set back, are dropped too, or they would count for too long. With a setting of 60, requests
    // at seconds 0, 10, 20, 30 and 40 block a sixth at 59, but at 61 the first one has expired.
    membership.RequestTimes.RemoveAll([&](std::int64_t time) { return time < since || time > call.Now(); });
    if (membership.RequestTimes.Count() >= MostJoinRequests) return ClanCodes::CLANS_JOIN_REQUEST_TIMEOUT;
    if (clan.PendingMembers.Count() >= MostPendingMembers) return ClanCodes::CLANS_JOIN_REQUEST_CLAN_AT_LIMIT;
    // Noted after both limits have been passed, so a refused attempt doesn't lengthen the wait.
    // Joining a clan with AutoAccept returns earlier and isn't counted either.
    membership.RequestTimes.Add(call.Now());
    // If all admins are bots, one of them answers the oldest entry in PendingMembers when this
    // time comes. With further requests waiting, ActIn continues after 3 seconds.
    WakeBots(call, clan, SecondsUntilAnswer);
    Apply(call, clan, playerId);
    return ClanCodes::NO_ERROR;
}

// Lets the player join the clan, or ask to join it. If he isn't a member afterwards, the reply has only the clan's id and name.
ClanServiceResponse JoinClan(Call& call, const std::string& clanId) {
    const Ptr<Clan> clan = FindClan(call, clanId);
    if (!clan) return ActionReply(call, ClanCodes::CLANS_CLAN_NOT_FOUND);
    // TryToJoin runs before ActionReply, as its result is the argument. The reply therefore has
    // the full clan if the player was admitted just now.
    const ClanServiceResponse reply = ActionReply(call, TryToJoin(call, *clan));
    if (!reply.ClanActionResult->ClanTO)
        reply.ClanActionResult->ClanTO = Create<ClanTO>(ClanTO{.ClanId = clan->ClanId, .ClanName = clan->ClanName});
    return reply;
}

ClanServiceResponse LeaveClan(Call& call) {
    const Ptr<Clan> clan = ClanOf(call);
    if (!clan) return ActionReply(call, ClanCodes::CLANS_PLAYER_IS_NOT_IN_MEMBERS);
    // Without the setting for several admins, an admin can't leave the others behind. As the last
    // member he can, and Dismiss then removes the empty clan.
    if (clan->Admins.Contains(call.Player().Id()) && clan->MembersCount() > 1 && !call.Config().FlagSetting("IsClanMultiAdminEnabled"))
        return ActionReply(call, ClanCodes::CLANS_PLAYER_ADMIN_CANNOT_LEAVE);
    Dismiss(call, *clan, call.Player().Id());
    return ActionReply(call);
}

// What only an admin may do

// If the calling player is an admin of that clan, calls `action`, which returns an error code.
template <class Action> ClanServiceResponse AsAdminOf(Call& call, const std::string& clanId, Action action) {
    const Ptr<Clan> clan = FindClan(call, clanId);
    if (!clan) return ActionReply(call, ClanCodes::CLANS_CLAN_NOT_FOUND);
    // The role is looked up in the clan that the request names, so being an admin elsewhere
    // doesn't help. The action is finished before the reply is built.
    return ActionReply(call, clan->Admins.Contains(call.Player().Id()) ? action(*clan) : ClanCodes::CLANS_PLAYER_HAS_NO_ADMIN_RIGHT);
}

ClanServiceResponse AcceptRequest(Call& call, const std::string& clanId, const std::string& joineeId) {
    return AsAdminOf(call, clanId, [&](Clan& clan) {
        if (clan.GetMemberById(joineeId)) return ClanCodes::CLANS_PLAYER_ALREADY_IN_A_CLAN;
        if (!HasApplied(clan, joineeId)) return ClanCodes::CLANS_PLAYER_IS_NOT_IN_PENDING_MEMBERS;
        // A refusal for lack of room leaves the request pending, so an admin can accept it later
        // when there is a place.
        if (IsFull(call, clan)) return ClanCodes::CLANS_CLAN_REACHED_MAX_SIZE;
        Admit(call, clan, joineeId, call.Player().Id());
        return ClanCodes::NO_ERROR;
    });
}

ClanServiceResponse RejectRequest(Call& call, const std::string& clanId, const std::string& joineeId) {
    return AsAdminOf(call, clanId, [&](Clan& clan) {
        if (!HasApplied(clan, joineeId)) return ClanCodes::CLANS_PLAYER_IS_NOT_IN_PENDING_MEMBERS;
        Reject(call, clan, joineeId, call.Player().Id());
        return ClanCodes::NO_ERROR;
    });
}

ClanServiceResponse KickMember(Call& call, const std::string& clanId, const std::string& joineeId) {
    // Before the member is removed, pay what he has won in a clan tournament that is over, as only members get that.
    if (std::optional<Call> asMember = IsBot(joineeId) ? std::nullopt : CallOf(call.Core(), joineeId)) SettleWhatIsDue(*asMember);
    return AsAdminOf(call, clanId, [&](Clan& clan) {
        if (!clan.GetMemberById(joineeId)) return ClanCodes::CLANS_PLAYER_IS_NOT_IN_MEMBERS;
        // Protects admins from each other and keeps an admin from kicking himself. An admin has to
        // be demoted before he can be kicked.
        if (clan.Admins.Contains(joineeId)) return ClanCodes::CLANS_PLAYER_CANNOT_KICK_ADMIN;
        Dismiss(call, clan, joineeId, call.Player().Id());
        return ClanCodes::NO_ERROR;
    });
}

// Makes a member an admin, or takes that role from him. The clan's owner always stays an admin.
template <bool IsAdmin> ClanServiceResponse SetRole(Call& call, const std::string& playerId) {
    return AsAdminOf(call, ClanIdOf(call), [&](Clan& clan) {
        if (!clan.GetMemberById(playerId)) return ClanCodes::CLANS_PLAYER_IS_NOT_IN_MEMBERS;
        // The first entry of Admins counts as the owner, so the order of that list matters.
        // Promoting isn't restricted by this, as the condition applies to `SetRole<false>` alone.
        if (!IsAdmin && playerId == clan.Admins.First()) return ClanCodes::CLANS_PLAYER_HAS_NO_ADMIN_RIGHT;
        SetAdmin(call, clan, playerId, IsAdmin, call.Player().Id());
        return ClanCodes::NO_ERROR;
    });
}

// Sets whether the clan accepts everybody who wants to join. If so, all who have asked before become members at once.
ClanServiceResponse SetAutoAccept(Call& call, const std::string& clanId, bool autoAccept) {
    return AsAdminOf(call, clanId, [&](Clan& clan) {
        clan.AutoAccept = autoAccept;
        // Takes the requests from the front until none is left or the clan is full. With three
        // requests and two free places, the third stays pending. The loop relies on Admit removing
        // the request. The id is copied because Admit takes a reference, which would otherwise
        // point into the entry being removed.
        while (clan.AutoAccept && !clan.PendingMembers.IsEmpty() && !IsFull(call, clan))
            Admit(call, clan, std::string(clan.PendingMembers.First()->PlayerId), call.Player().Id());
        AnnounceClanChange(call, clan, {.type = ClanUpdateMessageTypeEnum::AutoAcceptChanged, .senderId = call.Player().Id()});
        return ClanCodes::NO_ERROR;
    });
}

ClanServiceResponse SetDescription(Call& call, const std::string& clanId, const std::string& desc) {
    return AsAdminOf(call, clanId, [&](Clan& clan) {
        if (Text::Length(desc) > call.Config().WholeSetting("ClansDescMaxChars")) return ClanCodes::CLANS_FAILED_TO_UPDATE_CLAN_DESC;
        // Reserved words are allowed here, unlike in a clan's name, so a description may contain
        // "support".
        if (HasWordOf(RudeWords, desc)) return ClanCodes::CLANS_PROFANITY_DETECTED;
        clan.Desc = Text::Repair(desc);
        return ClanCodes::NO_ERROR;
    });
}

// Information about clans, which every player may request

ClanInfoServiceResponse OwnClanInfo(Call& call) {
    const ClansSlice own = ClansSliceOf(call);
    ClanInfoServiceResponse reply;
    reply.ClanTO = own.ClanTO;
    reply.ClanMemeberTO = own.PlayerClanInfoTO;
    // Other features can supply the clan's quest through a hook. If several hooks have one, the
    // last in the list determines the reply.
    for (const ClanHook* hook : ClanHook::All())
        if (hook->set.quest) reply.ClanQuestTO = hook->set.quest(call);
    return reply;
}

RequestClanMembersServiceResponse ListMembers(Call& call, const std::string& clanId) {
    RequestClanMembersServiceResponse reply;
    // For an unknown clan the list stays empty, and the reply has no error code.
    if (const Ptr<Clan> clan = FindClan(call, clanId)) reply.ClansMembersArr = clan->Members;
    reply.ClansMembersArr.Sort([](const auto& a, const auto& b) { return a->Contribution > b->Contribution; });
    return reply;
}

// Ends at the first index that doesn't exist, so a last page may be shorter, and a start beyond
// the end or below zero gives an empty page.
ClanPageServiceResponse PageOf(const List<Ptr<Clan>>& clans, std::int64_t first, int count) {
    ClanPageServiceResponse reply;
    for (std::int64_t i = first; i < first + count && clans.HasIndex(i); ++i)
        reply.ClansInfoArr.Add(Create<ClanBasicInfoTO>(BasicInfoOf(*clans[i])));
    return reply;
}

ClanPageServiceResponse ListClans(Call& call, int page) {
    constexpr int PageSize = ClanPageServiceResponse::ITEMS_IN_PAGE;
    // Pages are numbered from 1: with 20 clans per page, page 3 would begin at index 40. The
    // number is widened before the arithmetic, so an extreme page from the client can't overflow.
    return PageOf(AllClans(call), (std::int64_t(page) - 1) * PageSize, PageSize);
}

ClanPageServiceResponse SearchClans(Call& call, const std::string& query) {
    const auto matches = [&](const Ptr<Clan>& clan) { return Text::ContainsIgnoreCase(clan->ClanName, query); };
    // A search has one page, with the first 100 matches in the order of AllClans. Further matches
    // are left out without a notice.
    return PageOf(AllClans(call).Where(matches), 0, MostSearchResults);
}

// The parameters of these functions are what the client sends after the method's name. Promoting
// and demoting share one function, and the template argument tells them apart.
const ServiceMethod clanMethods[] = {{"ClanService/requestCreateNewClan", CreateClan, RunsOnce},
                                     {"ClanService/requestJoinClan", JoinClan},
                                     {"ClanService/requestLeaveCurrentClan", LeaveClan, RunsOnce},
                                     {"ClanService/acceptJoinRequest", AcceptRequest, RunsOnce},
                                     {"ClanService/rejectJoinRequest", RejectRequest, RunsOnce},
                                     {"ClanService/kickPlayerFromClan", KickMember, RunsOnce},
                                     {"ClanService/promotePlayerToAdmin", SetRole<true>},
                                     {"ClanService/demoteAdminToMember", SetRole<false>},
                                     {"ClanService/setAutoAccept", SetAutoAccept},
                                     {"ClanService/requestUpdateClanDescription", SetDescription},
                                     {"ClanService/requestClanInfo", OwnClanInfo},
                                     {"ClanService/requestClanMembers", ListMembers},
                                     {"ClanService/requestClansPage", ListClans},
                                     {"ClanService/requestSearchClans", SearchClans}};

}

}
