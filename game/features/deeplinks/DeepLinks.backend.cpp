#include "game/features/deeplinks/DeepLinks.backend.h"

#include "backend/Dates.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"
#include "engine/core/text/Parse.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/features/deeplinks/DeepLinkRecords.h"

namespace Com::Velquor::Server {
namespace {

using namespace Corvane;
using Codes = ServicesErrorCodes;

// A link that never expires. Each player can use it once.
const RewardLink WelcomeLink{.LinkId = "web-welcome", .Coins = 500'000};

// The reward links for one player, or in the shared store those for everybody.
struct RewardLinks {
    List<RewardLink> Issued;
    List<std::string> ClaimedIds;

    void Issue(const RewardLink& link) {
        Issued.RemoveAll([&](const RewardLink& other) { return other.LinkId == link.LinkId; });
        Issued.Add(link);
    }

    FIELDS(RewardLinks, void, Issued, ClaimedIds)
};

RewardLinks& OwnLinks(Call& call) { return *call.Player().Get<RewardLinks>(); }
RewardLinks& PublicLinks(Call& call) { return *call.Core().Store().Shared().Get<RewardLinks>(); }

std::optional<RewardLink> FindLink(Call& call, const std::string& id) {
    for (const RewardLinks* links : {&OwnLinks(call), &PublicLinks(call)})
        for (const RewardLink& link : links->Issued)
            if (link.LinkId == id) return link;
    return id == WelcomeLink.LinkId ? std::optional(WelcomeLink) : std::nullopt;
}

// The error code that says why the player can't claim the link. 0 if he can. A link without coins, such as one that confirms an e-mail
// address, can be used again and again.
int ObjectionTo(Call& call, const std::string& id) {
    const std::optional<RewardLink> link = FindLink(call, id);
    if (!link) return Codes::DEEPLINK_NOT_FOUND;
    if (link->Coins > 0 && OwnLinks(call).ClaimedIds.Contains(id)) return Codes::DEEPLINK_ALREADY_CLAIMED;
    // A link still works for a day after it has expired, as the player may have tapped it in time while he was at a machine.
    const bool hasExpired = link->ExpiresAt != 0 && call.Now() >= link->ExpiresAt + Dates::DayMs;
    return hasExpired ? Codes::DEEPLINK_EXPIRED : 0;
}

VerifyDeepLinksServiceResponse VerifyLinks(Call& call, const List<std::string>& ids) {
    VerifyDeepLinksServiceResponse reply;
    for (const std::string& id : ids) {
        const int objection = ObjectionTo(call, id);
        (objection ? reply.InvalidIds : reply.ValidIds).Add(id);
        if (objection) reply.ErrorCodes.Add(objection);
    }
    return reply;
}

// Pays the rewards of these links. Checks each link again, as much may have changed since `VerifyLinks`.
AwardDeepLinksServiceResponse AwardLinks(Call& call, const List<std::string>& ids) {
    AwardDeepLinksServiceResponse reply;
    for (const std::string& id : ids) {
        if (ObjectionTo(call, id)) continue;
        const RewardLink link = *FindLink(call, id);
        if (link.Coins > 0) OwnLinks(call).ClaimedIds.Add(id);
        Account(call).Win(link.Coins);
        for (const RewardLinkHook* hook : RewardLinkHook::All()) hook->run(call, link);

        DeepLinkVO& row = *reply.AwardedLinksVOs.Add(Create<DeepLinkVO>());
        row.Id = row.LinkId = id;
        row.RewardType1 = call.Config().Setting("RegularCurrencyId");
        row.RewardAmount1 = link.Coins;
        row.Title = link.Title;
        row.Description = link.Description;
        row.ExpiryDate = link.ExpiresAt;
    }
    reply.PlayerStatsTO = Account(call).RecordForClient();
    return reply;
}

std::string PublishLink(Call& call, const DevCommand::Words& words) {
    const std::int64_t coins = Parse::Long(words[1]).value();
    if (coins < 0) Throw("A link takes nothing away");
    const std::int64_t expiresAt = words.Count() > 2 ? call.Now() + 1000LL * Parse::Int(words[2]).value() : 0;
    PublicLinks(call).Issue({.LinkId = words[0], .Coins = coins, .ExpiresAt = expiresAt});
    return "corvane-vq://reward/" + words[0];
}

std::string OpenLink(Call& call, const DevCommand::Words& words) {
    if (!call.Core().Sockets().Push(call.Player().Id(), StandInLinkSTO::Number, JsonValue::Object({{"Link", words[0]}})))
        Throw("The player is not connected");
    return "ok";
}

const ServiceMethod verifyLinks("deepLinkService/verifyLinks", VerifyLinks);
const ServiceMethod awardLinks("deepLinkService/awardLinks", AwardLinks, RunsOnce);
const DevCommand linkCommands[] = {{"reward <id> <coins> [seconds]", PublishLink}, {"link <address>", OpenLink}};

}

void IssueRewardLink(Call& call, const RewardLink& link) {
    OwnLinks(call).Issue(link);
    OwnLinks(call).ClaimedIds.Remove(link.LinkId);
}

}
