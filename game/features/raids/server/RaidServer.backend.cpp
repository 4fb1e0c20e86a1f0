// The raid server's methods with the check of the player's token, and cheats for developers.
#include "backend/HeaderOf.h"
#include "backend/Launches.h"
#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "backend/dev/FeatureSwitch.h"
#include "backend/players/Account.h"
#include "engine/core/files/Digest.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/services/gateway/BatchRecords.h"
#include "game/features/raids/server/Raider.backend.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

using Arguments = List<std::string>;

const FeatureSwitch raidSwitch("raid");

// The token with which the player's client proves to the raid server who he is. It is computed from his secret, and not stored, so that no
// dump of his documents shows it.
std::string TokenOf(const Player& player) { return Digest::Sha256Hex(Format("raids {0} {1}", player.Id(), player.Secret())); }

std::int64_t Number(const std::string& text) {
    if (const auto number = Parse::Long(text)) return *number;
    throw Refusal(400, "A number is missing");
}

// Returns the text `wins`, with which a developer orders the next spin's payouts, joined by "+". Throws if one of them doesn't exist.
const std::string& KnownWins(Call& call, const std::string& wins) {
    for (const std::string& win : Text::Split(wins, '+'))
        if (!call.Config().Rows<RaidSlotSymbolsPayoutVO>("RaidSlotSymbolsPayout").Contains(win))
            throw Refusal(400, "There is no such payout");
    return wins;
}

// Carries out the action `act` only once. If the client repeats its last request, it gets the same reply again. Requests with an older or
// unknown id are refused.
template <class Act> std::string Once(Raider& raider, const HttpRequest& http, Act act) {
    RaidLedger& ledger = raider.Ledger();
    const std::int64_t id = Parse::Long(HeaderOf(http, Pelmont::RequestIdHeader)).value_or(0);
    const bool isRepeat = id == ledger.SpentRequestId && http.url == ledger.SpentOn;
    if (id < 1 || id > ledger.LastRequestId || (id <= ledger.SpentRequestId && !isRepeat))
        throw Refusal(409, "That is not the id of the next action");
    if (isRepeat) return ledger.Reply;
    ledger.SpentRequestId = id;
    ledger.SpentOn = http.url;
    return ledger.Reply = ToJson(act());
}

std::string Play(Call& call, const HttpRequest& http, const std::string& method, const Arguments& arguments) {
    Raider raider(call);
    const std::string asked = http.method + " " + method;
    if (asked == "GET raidInfo") return ToJson(raider.Info());
    if (asked == "GET pickEnemyRandomly") return ToJson(raider.PickRandomly());
    if (asked == "GET pickEnemyById") return ToJson(raider.Pick(arguments.At(0)));
    if (asked == "POST spin") return Once(raider, http, [&] { return raider.Spin(Number(arguments.At(0))); });
    if (asked == "POST steal") return Once(raider, http, [&] { return raider.Steal(arguments.At(0)); });
    if (asked == "POST openStash") return Once(raider, http, [&] { return raider.OpenStash(); });
    throw Refusal(404, "There is no such method");
}

std::string Cheat(Call& call, const HttpRequest&, const std::string& method, const Arguments& arguments) {
    Raider raider(call);
    RaidLedger& ledger = raider.Ledger();
    const std::string first = arguments.At(0);
    if (method == "setEconomyItem" && ledger.Items.Contains(first))
        raider.Add(first, Saturate::Subtract(Number(arguments.At(1)), raider.Holds(first)));
    else if (method == "setNextOpponent") ledger.NextOpponent = raider.Pick(first).playerId;
    else if (method == "setNextOpponentsChestValues") ledger.NextChests = Text::Split(first, ',').Select(Number);
    else if (method == "setReelSet") ledger.NextReelSet = Text::Split(first, ',');
    else if (method == "setWinSymbol") ledger.NextWins = {KnownWins(call, first)};
    else throw Refusal(404, "There is no such cheat");
    return ToJson(raider.Info());
}

// Answers a request <method>/<player>/<arguments>…, if it has that player's token.
template <auto answer> HostReply Serve(BackendCore& core, const RouteRequest& request) {
    Arguments parts = Text::Split(request.path, '/').Select([](const std::string& part) { return Url::Unescape(part); });
    const std::string method = parts.TakeAt(0), playerId = parts.IsEmpty() ? "" : parts.TakeAt(0);
    Player* player = PlayerStore::IsPlayerId(playerId) ? core.Store().Find(playerId) : nullptr;
    if (!player || HeaderOf(request.http, "Authorization") != "Bearer " + TokenOf(*player)) return {.status = 401, .body = "{}"};
    try {
        if (!AcceptLaunch(*player, request.http)) throw Refusal(409, "The game has been started anew since");
        Call call(core, player);
        return {.body = answer(call, request.http, method, parts)};
    } catch (const Refusal& refusal) {
        core.Store().Undo();
        return {.status = refusal.code, .body = JsonValue::Object({{"message", refusal.what()}}).ToText()};
    }
}

const Route routes[] = {
    {"GET", "/raids/rest-api/", Serve<Play>}, {"POST", "/raids/rest-api/", Serve<Play>}, {"POST", "/raids/cheat-api/", Serve<Cheat>}};

void RaidIfDue(Call& call) {
    Player& player = call.Player();
    if (player.Has<RaidLedger>() && Raider::IsDueToBeRaided(player.Peek<RaidLedger>(), call.Now() / 1000)) Raider(call).SufferBotRaid();
}

// Adds to every batch reply the token with which the client proves to the raid server who the player is. Also lets a bot raid him if that
// is due.
const BatchReplyHook token([](Call& call, BaseBatchResponse& reply) {
    if (raidSwitch.IsOff(call)) return;
    reply.Slices.Add(RaidsBatchSlice{TokenOf(call.Player())});
    RaidIfDue(call);
});

const PlayerPayloadHook address([](Call& call, FetchPlayerServiceResponse& payload) {
    payload.EnvironmentMetaDataTO->RaidServerUrl = call.Core().RootUrl() + "raids";
});

bool IsRaidItem(Call& call, const std::string& itemId) {
    const auto& settings = call.Config().Rows<SettingVO>("Settings");
    return std::ranges::any_of(std::array{"Energy", "Coin", "Shield", "Attack", "Chest"}, [&](const char* kind) {
        const Ptr<SettingVO> setting = settings.Get(Format("Raid{0}CurrencyId", kind));
        return setting && setting->Value == itemId;
    });
}

const ItemKeeper items({.keeps = IsRaidItem,
                        .count = [](Call& call, const std::string& itemId) { return Raider(call).Holds(itemId); },
                        .add = [](Call& call, const std::string& itemId, std::int64_t amount) { Raider(call).Add(itemId, amount); }});

// The command `raid`, with which a developer prepares the player's raids. `next` sets what each of the next spins of the raids' slot
// machine wins, such as "RaidSwords+RaidStash" for two prizes at once. `enemy` sets whom he raids next, and `chests` what that enemy's
// chests contain.
std::string Arrange(Call& call, const DevCommand::Words& words) {
    const std::string& what = words[0];
    if (raidSwitch.TryTurn(call, what)) return "ok";
    if (what == "attack") Raider(call).SufferBotRaid();
    else if (what == "enemy") Cheat(call, {}, "setNextOpponent", {words[1]});
    else if (what == "chests") Cheat(call, {}, "setNextOpponentsChestValues", {words[1]});
    else if (what != "next") Throw("That is none of its words");
    else
        for (int i = 1; i < words.Count(); ++i) Raider(call).Ledger().NextWins.Add(KnownWins(call, words[i]));
    return "ok";
}

const DevCommand raidCommand("raid <on|off|attack|enemy id|chests a,b,c|next payout…>", Arrange);

}

}
