#pragma once
#include "framework/services/gateway/BaseRemoteService.h"
#include "game/GameModeEnum.h"
#include "game/casino/services/SlotsServiceResponse.h"

// The calls of slotsService. `dataType` is the machine's record, TypeOf<MooseBucksSlotDataSTO>(); an empty battle id or parameter
// travels as "null". A reply that claims success without its slot data counts as unreadable.
namespace Com::Velquor::Corvane {

class SlotsSpinService : public BaseRemoteService<BaseSpinSlotsServiceResponse> {
public:
    SlotsSpinService(const Type& dataType, std::string_view slotConfigId, std::int64_t betMultiplier, std::string_view competitiveGameId,
                     int additionalBetIndex, LobbyTypeEnum lobbyType, std::string_view additionalParams, RemoteServiceCallback onSuccess,
                     RemoteServiceCallback onFail);

    Ptr<BaseSlotDataSTO> SpinData() const { return TypedResponse()->SlotData; }
    // After the callbacks, keeps the token and hands the features their shares.
    void ProcessResponse(std::string_view text) override;

protected:
    Ptr<IServiceResponse> ReadResponse(std::string_view text) const override;
};

class RequestNewGameService : public BaseRemoteService<RequestNewGameServiceResponse> {
public:
    RequestNewGameService(const Type& dataType, std::string_view slotConfigId, std::string_view competitiveGameId,
                          std::int64_t betMultiplier, LobbyTypeEnum lobbyType, RemoteServiceCallback onSuccess,
                          RemoteServiceCallback onFail);

protected:
    Ptr<IServiceResponse> ReadResponse(std::string_view text) const override;
};

class RequestResumeGameService : public BaseRemoteService<RequestResumeGameServiceResponse> {
public:
    RequestResumeGameService(const Type& dataType, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail,
                             std::string method = "requestResumeGame");

protected:
    Ptr<IServiceResponse> ReadResponse(std::string_view text) const override;
};

class RequestResumeCompetitiveGameService : public RequestResumeGameService {
public:
    RequestResumeCompetitiveGameService(const Type& dataType, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
        : RequestResumeGameService(dataType, std::move(onSuccess), std::move(onFail), "requestResumeCompetitiveGame") {}
};

class PurchaseFreeGameService : public BaseRemoteService<PurchaseFreeGameServiceResponse> {
public:
    PurchaseFreeGameService(const Type& dataType, std::string_view slotConfigId, std::int64_t betMultiplier, int hyperBonusIndex,
                            int additionalBetIndex, LobbyTypeEnum lobbyType, std::string_view additionalParam,
                            RemoteServiceCallback onSuccess, RemoteServiceCallback onFail);

    Ptr<BaseSlotDataSTO> SpinData() const { return TypedResponse()->SlotData; }

protected:
    Ptr<IServiceResponse> ReadResponse(std::string_view text) const override;
};

class CancelResumeGameService : public BaseRemoteService<BaseServiceResponse> {
public:
    CancelResumeGameService(RemoteServiceCallback onSuccess, RemoteServiceCallback onFail);
};

}
