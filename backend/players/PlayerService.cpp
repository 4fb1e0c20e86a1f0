#include "backend/Dates.h"
#include "backend/DueHook.h"
#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "backend/players/Bots.h"
#include "backend/players/ProfileHook.h"
#include "backend/players/ShownText.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/DateTime.h"
#include "framework/services/gateway/BatchRecords.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"

namespace Com::Velquor::Server {
namespace {

using namespace Corvane;

constexpr std::int64_t StartingCoins = 1'000'000;

void Equip(Call& call) {
    PlayerStatsTO& stats = *call.Player().Get<PlayerStatsTO>();
    stats.PlayerId = call.Player().Id();
    stats.CallSign = PlayerStatsTO::GuestPrefix + stats.PlayerId.substr(0, 6);
    stats.Level = stats.PiggyBankLevel = stats.NextBonusCount = stats.DailyLoginCount = 1;
    stats.RegularCurrency = StartingCoins;
    stats.Created = stats.LastCommunication = stats.NextBonusDate = Dates::ToText(call.Now());
    stats.BonusExpiryDate = Dates::ToText(call.Now() + Dates::DayMs);
}
const NewPlayerHook equip(Equip);

void AddBalances(Call& call, BaseBatchResponse& reply) {
    const auto& stats = call.Player().Peek<PlayerStatsTO>();
    reply.RegularCurrency = stats.RegularCurrency;
    reply.PremiumCurrency = stats.PremiumCurrency;
    reply.XP = stats.XP;
    reply.InvitationalBalance = stats.InvitationalBalance;
}
const BatchReplyHook balances(AddBalances);

std::string ManifestVersion(const BackendCore& core) {
    const auto index = Files::Read(Files::Combine(core.Options().cookedFolder, "cooked.json"));
    return index ? JsonValue::Parse(*index)["manifestVersion"].AsText() : "";
}

FetchPlayerServiceResponse Payload(Call& call) {
    Account(call).TurnVipPeriod();
    SettleWhatIsDue(call); // this runs before each batch, too, but the player may be new, or have just lost a VIP tier
    const Account account(call);
    account.Stats().LastCommunication = Dates::ToText(call.Now());

    FetchPlayerServiceResponse payload;
    // Adds the secret, which isn't in the player's documents because the command "dump" prints them.
    payload.PlayerTO = account.RecordForClient();
    payload.PlayerAge = (call.DateNow() - DateTime::Parse(account.Stats().Created).ToUniversalTime()).Days();
    payload.ManifestVersion = ManifestVersion(call.Core());
    payload.EnvironmentMetaDataTO = Create<EnvironmentMetaDataTO>();
    payload.EnvironmentMetaDataTO->SocketServerUrl = call.Core().SocketUrl();
    payload.VIPStatusTO = account.VipStatus();
    payload.TermsNConditionsResponse = Create<TermsConfig>();
    payload.TermsNConditionsResponse->AcceptedVersion = call.Player().Get<AcceptedTerms>()->Version;
    payload.TermsNConditionsResponse->FirstTC = payload.TermsNConditionsResponse->AcceptedVersion.empty();
    RunHooks(call, &PlayerPayloadHook::fill, payload);
    return payload;
}

// Remembers the player that was created for a device, until its client first sends his secret. A client that has lost the reply, or was
// killed before it had saved the player, asks again and gets the same one.
struct Unclaimed {
    std::string PlayerId;
    FIELDS(Unclaimed, void, PlayerId)
};

struct FirstDevice {
    std::string DeviceId;
    FIELDS(FirstDevice, void, DeviceId)
};

struct Creation {
    std::string appVersion, platform, callSign, deviceId;
    FIELDS(Creation, void, appVersion, platform, callSign, deviceId)
};

FetchPlayerServiceResponse CreatePlayer(Call& anonymous, const Creation& request) {
    if (request.deviceId.empty()) throw Refusal(ServicesErrorCodes::NEW_PLAYER_NOT_CREATED, "There is no device id");
    PlayerStore& store = anonymous.Core().Store();
    const Ptr<Unclaimed> unclaimed = store.Shared().Get<Unclaimed>(request.deviceId);
    Call call(anonymous.Core(), unclaimed->PlayerId.empty() ? nullptr : store.Find(unclaimed->PlayerId));
    if (!call.HasPlayer()) {
        unclaimed->PlayerId = call.CreatePlayer().Id();
        call.Player().Get<FirstDevice>()->DeviceId = request.deviceId;
        if (!request.callSign.empty()) Account(call).Stats().CallSign = ShownText(request.callSign);
    }
    call.Core().SetLatestPlayerId(call.Player().Id());

    FetchPlayerServiceResponse payload = Payload(call);
    payload.IsFirstLogin = true;
    return payload;
}

FetchPlayerServiceResponse FetchPlayer(Call& call) {
    if (call.Player().Has<FirstDevice>()) {
        call.Core().Store().Shared().Remove<Unclaimed>(call.Player().Get<FirstDevice>()->DeviceId);
        call.Player().Remove<FirstDevice>();
    }
    FetchPlayerServiceResponse payload = Payload(call);
    // `IsFirstLogin` stays true until the player accepts the terms or plays, even if he has closed the game in between.
    const TermsConfig& terms = *payload.TermsNConditionsResponse;
    payload.IsFirstLogin = terms.IsApplicable && terms.FirstTC && payload.PlayerTO->Level == 1 && payload.PlayerTO->XP == 0;
    return payload;
}

// Stores the player's picture. All players get to see it, so it must be one of the game's, or none. The second parameter, a social
// network's id, is ignored.
SavePlayerProfileServiceResponse SaveProfile(Call& call, const std::string&, const std::string& profileImage) {
    const bool isOffered = Text::Split(call.Config().Setting("CompetitiveProfileAvatars"), '&').Contains(profileImage);
    if (!profileImage.empty() && !isOffered) throw Refusal("There is no such picture");
    PlayerStatsTO& stats = *call.Player().Get<PlayerStatsTO>();
    stats.ProfileImage = profileImage;
    stats.IsProfileSet = 1;

    SavePlayerProfileServiceResponse reply;
    reply.CallSign = stats.CallSign;
    reply.ProfileImage = stats.ProfileImage;
    return reply;
}

LoadPlayerProfileServiceResponse LoadProfile(Call& call, const std::string& playerId) {
    if (!call.HasPlayer()) throw Refusal(ServicesErrorCodes::NOT_AUTHORIZED, "There is no player");
    std::optional<Call> asSubject = CallOf(call.Core(), playerId);
    if (!asSubject) throw Refusal("There is no such profile");
    const Account account(*asSubject);
    const PlayerStatsTO& stats = account.Stats();

    auto profile = LoadPlayerProfileServiceResponse::Of(stats);
    profile.PlayerLevel = stats.Level;
    profile.VIPLevel = account.VipLevel();
    profile.BiggestJackpotWon = asSubject->Player().Get<BiggestJackpot>()->Coins;
    if (const auto chests = call.Config().Rows<SettingVO>("Settings").Get("CollectionChestCurrencyIds"))
        for (const std::string& id : Text::Split(chests->Value, '&', Text::Empties::Drop))
            profile.CollectedChests.Add(Create<StorageItemSTO>(StorageItemSTO{id, account.Holds(id)}));
    RunHooks(*asSubject, &ProfileHook::fill, profile);
    return profile;
}

BaseServiceResponse AcceptTerms(Call& call, const std::string& version, bool agrees) {
    if (agrees) call.Player().Get<AcceptedTerms>()->Version = version;
    return {};
}

BaseServiceResponse RecordPopup(Call& call, const std::string& popupId) {
    std::string& shown = call.Player().Get<PlayerStatsTO>()->OneTimePopups;
    if (!Text::Contains(shown, popupId + "&")) shown += popupId + "&";
    return {};
}

const ServiceMethod methods[] = {{"playerService/requestCreateNewPlayer", CreatePlayer, {.lead = Lead::Config}},
                                 {"playerService/fetchPlayer", FetchPlayer},
                                 {"playerService/fetchPlayerState", FetchPlayer},
                                 {"playerService/saveProfile", SaveProfile},
                                 {"playerService/acceptTC", AcceptTerms},
                                 {"playerService/recordOneTimePopup", RecordPopup},
                                 {"leaderBoardService/loadPlayerProfileV2", LoadProfile}};

}
}
