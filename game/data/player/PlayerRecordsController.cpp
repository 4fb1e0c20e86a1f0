#include "game/data/player/PlayerRecordsController.h"

#include "framework/core/GameEngine.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/data/player/FeatureState.h"

namespace Com::Velquor::Corvane {

// Takes over all of the player's records from a reply. Those for which an event is sent come last, so that its listeners find the others up
// to date.
void PlayerRecordsController::TakeRecords(const FetchPlayerServiceResponse& reply) {
    serviceMessages = reply.ServiceMessages;
    terms = reply.TermsNConditionsResponse;
    showUpdateButtonConfig = reply.ShowUpdateButtonConfig;
    targetManifestVersion = reply.ManifestVersion;
    isFirstLogin |= reply.IsFirstLogin; // stays true: only the first reply of a session says so
    abTests = reply.ABTests;

    FeatureState::Distribute(reply);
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
