#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// A spin whose wins, added up by the client, differ from the server's total.
struct OutOfSyncSpin {
    std::string gameId;
    std::string gameName = "None"; // of its CasinoGame value
    std::int64_t serverWins = 0, clientWins = 0, betLevel = 0;
    bool isHighRoller = false;
    std::string battleId, serverSlotData, clientSlotFace;
};

// What the error handler tells the analytics, when a service is registered under this interface.
class IBackendErrorAnalytics : public virtual IGameService {
public:
    virtual void LogServiceErrorEvent(int resultCode, const std::string& responseName, std::int64_t httpResponseCode) = 0;
    virtual void RecordOutOfSyncSpin(const OutOfSyncSpin& spin) = 0;
};

}
