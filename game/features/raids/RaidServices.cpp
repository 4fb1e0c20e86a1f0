/*
 * Turns each operation of the raid server into an address, made of an HTTP method, a method name
 * and arguments as text, and hands it with the caller's callbacks to the raid gateway. Plain reads
 * go straight through `Send`, the player's three actions through `Act`, and the developers'
 * requests through `Cheat`. The gateway must already exist, so `RaidsManager::InitializeGateway`
 * has to run before any of these calls.
 */
#include "game/features/raids/RaidServices.h"

#include "engine/core/text/Text.h"
#include "framework/services/gateway/BatchRecords.h"
#include "game/features/raids/RaidsGateway.h"
#include "game/features/raids/RaidsManager.h"

namespace Com::Velquor::Corvane::RaidServices {

namespace {

// By its id the server tells an action that is sent again from a new one.
template <class Reply> class ActionService : public RaidRemoteService<Reply> {
public:
    using RaidRemoteService<Reply>::RaidRemoteService;

private:
    // Reads the token when the headers are prepared, not when the service is created.
    // `UpdateRaidTokens` keeps the old token if a reply brings an empty `nextRequestId`.
    void PrepHeaders(HttpRequest& request) const override {
        RaidRemoteService<Reply>::PrepHeaders(request);
        request.headers.Add({RequestIdHeader, Raids().LatestSpinToken()});
    }
};

template <class Reply, class Service = RaidRemoteService<Reply>> void Send(RaidAddress address, const Callbacks& then) {
    Raids().Gateway()->InvokeService(Create<Service>(std::move(address), then.onSuccess, then.onFail));
}

template <class Reply> void Act(RaidAddress address, const Callbacks& then) { Send<Reply, ActionService<Reply>>(std::move(address), then); }

// The fourth field of the address replaces the service name, and the reply is read as a whole
// `RaidEventInfo`.
void Cheat(const char* method, List<std::string> arguments, const Callbacks& then) {
    Send<RaidEventInfo>({"POST", method, std::move(arguments), "cheat-api"}, then);
}

}

void RaidInfo(Callbacks then) { Send<RaidEventInfo>({"GET", "raidInfo"}, then); }
void PickEnemyRandomly(Callbacks then) { Send<PickEnemyResponse>({"GET", "pickEnemyRandomly"}, then); }
void PickEnemyById(const std::string& enemyPlayerId, Callbacks then) {
    Send<EnemyUserInfo>({"GET", "pickEnemyById", {enemyPlayerId}}, then);
}
void Spin(std::int64_t betMultiplier, Callbacks then) { Act<SpinResponse>({"POST", "spin", {ToText(betMultiplier)}}, then); }
void Steal(const std::string& enemyPlayerId, Callbacks then) { Act<StealResponse>({"POST", "steal", {enemyPlayerId}}, then); }
void OpenStash(Callbacks then) { Act<OpenStashResponse>({"POST", "openStash"}, then); }

void SetEconomyItem(const std::string& item, std::int64_t amount, Callbacks then) { Cheat("setEconomyItem", {item, ToText(amount)}, then); }
void SetNextOpponent(const std::string& enemyId, Callbacks then) { Cheat("setNextOpponent", {enemyId}, then); }
void SetNextOpponentsChestValues(const List<std::int64_t>& values, Callbacks then) {
    // The values travel as one argument: 100 and 250 become "100,250", which `BuildURL` keeps as a
    // single part of the path.
    Cheat("setNextOpponentsChestValues", {Text::Join(values, ",")}, then);
}
void SetReelSet(const std::string& reelSet, Callbacks then) { Cheat("setReelSet", {reelSet}, then); }
void SetWinSymbol(const std::string& symbol, Callbacks then) { Cheat("setWinSymbol", {symbol}, then); }

}
