#pragma once
#include "game/casino/services/SlotsServiceResponse.h"
#include "game/data/gateway/BackendService.h"

// The calls of slotsService. If a reply has slot data, the call needs the class of the machine's record, as in
// `WithSlotData(TypeOf<MooseBucksSlotDataSTO>())`.
namespace Com::Velquor::Corvane {

// The options of a call whose reply describes a spin. The description is read as `dataType`, the machine's own class. By default no spinner
// is shown, as every machine shows in its own way that it waits for a reply.
inline CallOptions WithSlotData(const Type& dataType, CallOptions options = {.hasSpinner = false}) {
    options.instead = {&TypeOf<BaseSlotDataSTO>(), &dataType};
    return options;
}

// The arguments are the configuration id, the bet multiplier, the battle id, the extra bet, the machine's own parameters, the `SpinToken`
// of the last reply, and the name of the player's LobbyTypeEnum.
inline constexpr BackendService<BaseSpinSlotsServiceResponse, std::string, std::int64_t, FieldOrNull, int, FieldOrNull, SecretField,
                                std::string_view>
    SlotsSpinService{"slotsService", "spinV2"};
// The arguments are the configuration id, the battle id, the bet multiplier, and the name of the room in which the player is
// (LobbyTypeEnum).
inline constexpr BackendService<RequestNewGameServiceResponse, std::string, FieldOrNull, std::int64_t, std::string_view>
    RequestNewGameService{"slotsService", "requestNewGameV2"};
inline constexpr BackendService<RequestResumeGameServiceResponse> RequestResumeGameService{"slotsService", "requestResumeGame"};
inline constexpr BackendService<RequestResumeGameServiceResponse> RequestResumeCompetitiveGameService{"slotsService",
                                                                                                      "requestResumeCompetitiveGame"};
inline constexpr BackendService<BaseServiceResponse> CancelResumeGameService{"slotsService", "cancelResumeGameSession"};
// The arguments are the configuration id, the bet multiplier, the index of the offer, the extra bet, the machine's own parameter and the
// lobby.
inline constexpr BackendService<PurchaseFreeGameServiceResponse, std::string, std::int64_t, int, int, FieldOrNull, std::string_view>
    PurchaseFreeGameService{"slotsService", "purchaseFreeGameV2"};

}
