#include "backend/Dates.h"
#include "backend/DueHook.h"
#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "backend/players/Bots.h"
#include "backend/players/ShownText.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/features/gifts/Gifts.backend.h"
#include "game/features/inbox/Inbox.backend.h"
#include "game/features/social/SocialRecords.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// The player to whom an account outside the game, such as one in the social network, is linked. This never changes. The documents that all
// players share have one of these for each linked account.
struct AccountOwner {
    std::string PlayerId;

    FIELDS(AccountOwner, void, PlayerId)
};

// The coins that the player has got for linking an account, until he has fetched a balance that includes them. If the client repeats its
// request, the reply names them again.
struct LinkBonus {
    std::int64_t Unfetched = 0;

    FIELDS(LinkBonus, void, Unfetched)
};

// Whether the player has got the inbox message that asks him to sign in. He gets it once. Without an account, he would lose his progress
// together with his device.
struct SignInReminder {
    bool WasPosted = false;

    FIELDS(SignInReminder, void, WasPosted)
};

constexpr const char* ReminderTemplate = "FbLogin";
constexpr std::int64_t ReminderAfterDays = 1, ReminderForDays = 7;

// An account in the social network or, if `isSocial` is false, with the device's own sign-in.
struct OutsideAccount : StandInAccount {
    std::string Key() const { return Format("{0} {1}", isSocial ? "social" : "platform", id); }
    bool HasOneOfItsKind(const PlayerStatsTO& stats) const { return isSocial ? stats.FacebookId != 0 : !stats.AppleId.empty(); }

    bool isSocial = true;
};

OutsideAccount SocialAccountOf(const std::string& token) {
    const List<std::string> parts = Text::Split(token, '.');
    const OutsideAccount account{{parts.Count() == 3 ? Parse::Long(parts[1]).value_or(0) : 0}};
    if (account.id < 1 || account.IsFriend() || !token.starts_with(account.TokenStart()))
        throw Refusal("The social network does not know this token");
    return account;
}

OutsideAccount PlatformAccountOf(const std::string& userId) { return {{Parse::Long(userId).value_or(0)}, false}; }

// Links the account to the player. If it is his first account, he gets its name, and from the social network also its picture.
void Attach(Call& call, const OutsideAccount& account, const std::string& name) {
    call.Core().Store().Shared().Get<AccountOwner>(account.Key())->PlayerId = call.Player().Id();
    PlayerStatsTO& stats = Account(call).Stats();
    if (!name.empty() && stats.FacebookId == 0 && stats.AppleId.empty()) stats.CallSign = ShownText(name);
    if (account.isSocial) {
        stats.FacebookId = account.id;
        stats.IsProfileSet = 1;
    } else {
        stats.AppleId = ToText(account.id);
    }
    TakeBackMessages(call, ReminderTemplate);
}

void RemindGuest(Call& call) {
    const PlayerStatsTO& stats = call.Player().Peek<PlayerStatsTO>();
    const bool isGuest = stats.FacebookId == 0 && stats.AppleId.empty();
    if (!isGuest || call.Player().Peek<SignInReminder>().WasPosted) return;
    if (call.Now() < Dates::FromText(stats.Created) + ReminderAfterDays * Dates::DayMs) return;
    if (!call.Config().Rows<InboxTemplateVO>("InboxTemplate").Contains(ReminderTemplate)) return;
    call.Player().Get<SignInReminder>()->WasPosted = true;
    PostToInbox(call, {.TemplateId = ReminderTemplate, .ExpiryTimeStamp = (call.Now() + ReminderForDays * Dates::DayMs) / 1000});
}

Call MakeSeasonedPlayer(BackendCore& core, const OutsideAccount& account) {
    Call call(core);
    call.CreatePlayer();
    Attach(call, account, account.FirstName());
    PlayerStatsTO& stats = Account(call).Stats();
    stats.Level = 24;
    stats.RegularCurrency = 18'450'000;
    stats.PremiumCurrency = stats.LifeTimePremiumCurrency = 120;
    stats.Created = Dates::ToText(call.Now() - 90 * Dates::DayMs);
    stats.LastCommunication = Dates::ToText(call.Now() - 3 * Dates::DayMs);
    return call;
}

std::optional<Call> OwnerOf(BackendCore& core, const OutsideAccount& account) {
    Player& shared = core.Store().Shared();
    if (shared.Has<AccountOwner>(account.Key())) return CallOf(core, shared.Get<AccountOwner>(account.Key())->PlayerId);
    if (account.id == StandInAccount::TakenId) return MakeSeasonedPlayer(core, account);
    return std::nullopt;
}

// The player to whom the account is linked. Returns only what other players may see of him, as anybody can ask for this.
GetAppleAccountServiceResponse LookUp(Call& call, const OutsideAccount& account) {
    GetAppleAccountServiceResponse reply;
    std::optional<Call> owner = OwnerOf(call.Core(), account);
    if (!owner) return reply;

    const PlayerStatsTO& stats = Account(*owner).Stats();
    reply.IsAccountExists = true;
    PlayerStatsTO& card = *(reply.Info = Create<PlayerStatsTO>());
    static_cast<Rules::Balances&>(card) = stats;
    card.PlayerId = stats.PlayerId;
    card.CallSign = stats.CallSign;
    card.ProfileImage = stats.ProfileImage;
    card.LastCommunication = stats.LastCommunication;
    card.FacebookId = account.isSocial ? stats.FacebookId : 0;
    return reply;
}

// Links the account to the calling player, if it is free. If it belongs to another player, changes nothing and returns that player. His
// record includes his secret, with which the device can continue as him.
LinkAccountServiceResponse Link(Call& call, const OutsideAccount& account, const std::string& name) {
    Call owner = OwnerOf(call.Core(), account).value_or(call);
    if (!call.Core().Store().Shared().Has<AccountOwner>(account.Key())) {
        if (account.HasOneOfItsKind(Account(call).Stats()))
            throw Refusal(account.isSocial ? ServicesErrorCodes::FB_ACCOUNT_ALREADY_HAS_FB_ID
                                           : ServicesErrorCodes::APPLE_ACCOUNT_ALREADY_HAS_APPLE_ID,
                          "The player is linked to another account");
        Attach(call, account, name);
        const std::int64_t bonus = call.Config().WholeSetting("FacebookIncentiveAmount");
        Account(call).Win(bonus);
        call.Player().Get<LinkBonus>()->Unfetched = bonus;
    }

    LinkAccountServiceResponse reply;
    reply.PlayerStatsTO = Account(owner).RecordForClient();
    if (owner.Player().Id() == call.Player().Id()) reply.LoginBonus = call.Player().Get<LinkBonus>()->Unfetched;
    reply.Slices.Add(InboxSlice{InboxOf(owner)});
    return reply;
}

void NoteBonusFetched(Call& call, FetchPlayerServiceResponse&) {
    if (call.Player().Has<LinkBonus>()) call.Player().Get<LinkBonus>()->Unfetched = 0;
}

GetAppleAccountServiceResponse GetSocialAccount(Call& call, const std::string& playerToken) {
    return LookUp(call, SocialAccountOf(playerToken));
}

LinkAccountServiceResponse LinkSocialAccount(Call& call, const std::string& playerToken) {
    const OutsideAccount account = SocialAccountOf(playerToken);
    return Link(call, account, account.FirstName());
}

struct PlatformUser {
    std::string userId, callSign, email, jwt, authCode;

    FIELDS(PlatformUser, void, userId, callSign, email, jwt, authCode)
};

GetAppleAccountServiceResponse GetPlatformAccount(Call& call, const std::string& userId) { return LookUp(call, PlatformAccountOf(userId)); }

LinkAccountServiceResponse LinkPlatformAccount(Call& call, const PlatformUser& user) {
    const OutsideAccount account = PlatformAccountOf(user.userId);
    if (account.id < 1 || !user.jwt.starts_with(account.TokenStart()))
        throw Refusal(ServicesErrorCodes::APPLE_INVALID_ID_TOKEN, "The token is not this user's");
    return Link(call, account, user.callSign);
}

// The ids of the players to whom these accounts of the social network are linked. Leaves out accounts that aren't linked to any.
List<std::string> SocialFriendsOf(Call& call, const List<std::string>& socialIds) {
    const List<Bot> bots = Bots(call).Draw(StandInAccount::FriendCount, "friends");
    List<std::string> playerIds;
    for (const std::string& socialId : socialIds) {
        const OutsideAccount account{{Parse::Long(socialId).value_or(0)}};
        std::optional<Call> owner = account.IsFriend() ? CallOf(call.Core(), bots[int(account.id - StandInAccount::FirstFriendId)].id)
                                                       : OwnerOf(call.Core(), account);
        if (!owner) continue;
        Account(*owner).Stats().FacebookId = account.id;
        playerIds.Add(owner->Player().Id());
    }
    return playerIds;
}

const ServiceMethod accountMethods[] = {{"playerService/getFacebookAccountInfo", GetSocialAccount, {.lead = Lead::Config}},
                                        {"playerService/linkFacebookAccount", LinkSocialAccount},
                                        {"playerService/getAppleAccountInfo", GetPlatformAccount, {.lead = Lead::Config}},
                                        {"playerService/linkAppleAccount", LinkPlatformAccount}};
const PlayerPayloadHook bonusFetched(NoteBonusFetched);
const DueHook signInReminder(RemindGuest);
const GiftHook socialFriends({.socialFriends = SocialFriendsOf});

}

}
