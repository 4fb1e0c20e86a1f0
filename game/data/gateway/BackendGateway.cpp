#include "game/data/gateway/BackendGateway.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/Settings.h"
#include "framework/core/localization/ILocalizationManager.h"
#include "game/data/gateway/IPlayerIdentity.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/data/player/FeatureState.h"
#include "game/data/player/OutsidePayer.h"

namespace Com::Velquor::Corvane::Backend {

using Codes = ServicesErrorCodes;

bool BackendGateway::IsLatest(const IRemoteService& service) const {
    return BaseGateway::IsLatest(service) && !OutsidePayer::IsAnyPaying();
}

bool BackendGateway::IsHandledBatchError(int code) const {
    return code == Codes::MAINTENANCE || code == Codes::BATCH_ENTRY_ERROR || code == Codes::OUT_OF_DATE_GAME_VERSION ||
           code == Codes::OUT_OF_DATE_GAME_CONFIG_VERSION || code == Codes::PLAYER_NOT_FOUND || code == Codes::PLAYER_BANNED;
}

std::string BackendGateway::PlayerId() const {
    const auto* identity = GameEngine::FindService<IPlayerIdentity>();
    return identity ? identity->PlayerId() : "";
}

std::string BackendGateway::PlayerSecret() const {
    const auto* identity = GameEngine::FindService<IPlayerIdentity>();
    return std::to_string(identity ? identity->PlayerSecret() : IPlayerIdentity::NoSecret);
}

std::string BackendGateway::GameConfigVersion() const { return Settings::TextOr("ConfigVersion", ""); }

std::string BackendGateway::LocalizationVersion() const {
    const auto localization = GameEngine::LocalizationManager();
    return localization ? localization->Version() : "";
}

void BackendGateway::PreBatchDestructionOnSuccess(IRemoteServiceBatch& batch) { FeatureState::Distribute(*batch.BatchResponse()); }

void BackendGateway::HandleExecutionError(Ptr<IServiceResponse> failedResponse, std::int64_t httpResponseCode) {
    if (IsSuspended()) return; // the error popup is already open: a failed call and its batch may both report the failure
    if (failedResponse && (Codes::IsStoreError(failedResponse->ResultCode) || Codes::IsSoftError(failedResponse->ResultCode))) {
        ResetRetries();
        return CheckNextExecution();
    }
    BaseGateway::HandleExecutionError(failedResponse, httpResponseCode);
    errorHandler.HandleExecutionError(failedResponse, httpResponseCode);
}

}
