#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A spin for which client and server have added up different wins.
struct OutOfSyncSpin {
    std::string gameId;
    std::string gameName = "None"; // the name in CasinoGamesEnum
    std::int64_t serverWins = 0, clientWins = 0, betLevel = 0;
    bool isHighRoller = false;
    std::string battleId, serverSlotData, clientSlotFace;
};

// What the error handler reports to analytics. Without a registered service of this type it reports nothing.
class IBackendErrorAnalytics : public virtual IGameService {
public:
    virtual void LogServiceErrorEvent(int resultCode, const std::string& responseName, std::int64_t httpResponseCode) = 0;
    virtual void RecordOutOfSyncSpin(const OutOfSyncSpin& spin) = 0;
};

}
