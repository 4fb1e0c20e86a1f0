#include "game/data/player/PlayerRecordsController.h"

#include "framework/core/GameEngine.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/data/player/PlayerShare.h"

namespace Com::Velquor::Corvane {

// The plain values come first, so that the listeners of the others' events see them.
void PlayerRecordsController::TakeRecords(const FetchPlayerServiceResponse& reply, RecordsRoad road) {
    serviceMessages = reply.ServiceMessages;
    terms = reply.TermsNConditionsResponse;
    showUpdateButtonConfig = reply.ShowUpdateButtonConfig;
    if (road != RecordsRoad::Validation) targetManifestVersion = reply.ManifestVersion;
    // A record that comes later in his first run of the game no longer says so.
    if (road != RecordsRoad::FullSync) isFirstLogin |= reply.IsFirstLogin;
    if (road == RecordsRoad::Fetch) abTests = reply.ABTests;

    PlayerShare::Distribute(reply, road);
    SetVIPStatusTO(reply.VIPStatusTO);
}

void PlayerRecordsController::SetVIPStatusTO(Ptr<Backend::VIPStatusTO> status) {
    if (vipStatus) {
        if (!status || vipStatus->IsIdentical(*status)) return;
        status->PointsDelta = Saturate::Subtract(status->CurrentVIPPoint, vipStatus->CurrentVIPPoint);
    }
    vipStatus = status;
    GameEngine::Dispatch<BasePlayerStateEvent>(BasePlayerStateEvent::OnVipStatsToUpdate, status);
}

}
