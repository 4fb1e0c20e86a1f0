#include "game/casino/services/SlotsServices.h"

#include "game/casino/services/SlotsState.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr const char* Service = "slotsService";

Instead As(const Type& dataType) { return {&TypeOf<BaseSlotDataSTO>(), &dataType}; }
ServiceField OrNull(std::string_view text) { return text.empty() ? ServiceField(std::nullopt) : ServiceField(text); }

template <class Reply> Ptr<IServiceResponse> Needing(Ptr<BaseSlotDataSTO> Reply::*record, const Ptr<IServiceResponse>& reply) {
    if (reply->IsSuccessful() && !((*Cast<Reply>(reply)).*record)) Throw("The reply has no slot data");
    return reply;
}

}

SlotsSpinService::SlotsSpinService(const Type& dataType, std::string_view slotConfigId, std::int64_t betMultiplier,
                                   std::string_view competitiveGameId, int additionalBetIndex, LobbyTypeEnum lobbyType,
                                   std::string_view additionalParams, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
    : BaseRemoteService(
          Service, "spinV2",
          ServiceFields::WithPlayer({slotConfigId, betMultiplier, OrNull(competitiveGameId), additionalBetIndex, OrNull(additionalParams),
                                     ServiceField::Secret(SlotsState::Get().SpinToken()), NameOf(lobbyType)}),
          std::move(onSuccess), std::move(onFail), As(dataType)) {}

Ptr<IServiceResponse> SlotsSpinService::ReadResponse(std::string_view text) const {
    return Needing(&BaseSpinSlotsServiceResponse::SlotData, BaseRemoteService::ReadResponse(text));
}

// A refusal carries none of these records, and must not wipe the player's.
void SlotsSpinService::ProcessResponse(std::string_view text) {
    BaseRemoteService::ProcessResponse(text);
    const Ptr<BaseSpinSlotsServiceResponse> reply = TypedResponse();
    if (!reply || !reply->IsSuccessful()) return;
    SlotsState::Get().SetSpinToken(reply->SpinToken);
    PlayerShare::Distribute({SlotsReply::Spin, *reply->SlotData, reply->Shares});
}

RequestNewGameService::RequestNewGameService(const Type& dataType, std::string_view slotConfigId, std::string_view competitiveGameId,
                                             std::int64_t betMultiplier, LobbyTypeEnum lobbyType, RemoteServiceCallback onSuccess,
                                             RemoteServiceCallback onFail)
    : BaseRemoteService(Service, "requestNewGameV2",
                        ServiceFields::WithPlayer({slotConfigId, OrNull(competitiveGameId), betMultiplier, NameOf(lobbyType)}),
                        std::move(onSuccess), std::move(onFail), As(dataType)) {}

Ptr<IServiceResponse> RequestNewGameService::ReadResponse(std::string_view text) const {
    return Needing(&RequestNewGameServiceResponse::SlotData, BaseRemoteService::ReadResponse(text));
}

RequestResumeGameService::RequestResumeGameService(const Type& dataType, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail,
                                                   std::string method)
    : BaseRemoteService(Service, std::move(method), ServiceFields::WithPlayer(), std::move(onSuccess), std::move(onFail), As(dataType)) {}

Ptr<IServiceResponse> RequestResumeGameService::ReadResponse(std::string_view text) const {
    return Needing(&RequestResumeGameServiceResponse::BaseGameSlotData, BaseRemoteService::ReadResponse(text));
}

PurchaseFreeGameService::PurchaseFreeGameService(const Type& dataType, std::string_view slotConfigId, std::int64_t betMultiplier,
                                                 int hyperBonusIndex, int additionalBetIndex, LobbyTypeEnum lobbyType,
                                                 std::string_view additionalParam, RemoteServiceCallback onSuccess,
                                                 RemoteServiceCallback onFail)
    : BaseRemoteService(Service, "purchaseFreeGameV2",
                        ServiceFields::WithPlayer(
                            {slotConfigId, betMultiplier, hyperBonusIndex, additionalBetIndex, OrNull(additionalParam), NameOf(lobbyType)}),
                        std::move(onSuccess), std::move(onFail), As(dataType)) {}

Ptr<IServiceResponse> PurchaseFreeGameService::ReadResponse(std::string_view text) const {
    return Needing(&PurchaseFreeGameServiceResponse::SlotData, BaseRemoteService::ReadResponse(text));
}

CancelResumeGameService::CancelResumeGameService(RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
    : BaseRemoteService(Service, "cancelResumeGameSession", ServiceFields::WithPlayer(), std::move(onSuccess), std::move(onFail)) {}

}
