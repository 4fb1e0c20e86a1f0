#pragma once
#include "framework/services/gateway/IRemoteService.h"
#include "game/Corvane.h"

// The requests of the raid server. Each takes its turn at the raids' gateway.
namespace Com::Velquor::Corvane::RaidServices {

struct Callbacks {
    RemoteServiceCallback onSuccess, onFail;
};

void RaidInfo(Callbacks then);
void PickEnemyRandomly(Callbacks then);
void PickEnemyById(const std::string& enemyPlayerId, Callbacks then);
void Spin(std::int64_t betMultiplier, Callbacks then);
void Steal(const std::string& enemyPlayerId, Callbacks then);
void OpenStash(Callbacks then);

// For developers' tools. Each answers a RaidEventInfo.
void SetEconomyItem(const std::string& item, std::int64_t amount, Callbacks then = {});
void SetNextOpponent(const std::string& enemyId, Callbacks then = {});
void SetNextOpponentsChestValues(const List<std::int64_t>& values, Callbacks then = {});
void SetReelSet(const std::string& reelSet, Callbacks then = {});
void SetWinSymbol(const std::string& symbol, Callbacks then = {});

}
