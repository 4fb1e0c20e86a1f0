#pragma once
#include "game/casino/services/SlotsServiceResponse.h"
#include "game/data/gateway/BackendService.h"

// The calls of slotsService. Those that answer slot data take the machine's record, TypeOf<MooseBucksSlotDataSTO>(), through
// `WithSlotData`; their replies succeed only with it.
namespace Com::Velquor::Corvane {

// A machine's calls say what they wait for by themselves.
inline CallOptions WithSlotData(const Type& dataType, CallOptions options = {.hasSpinner = false}) {
    options.instead = {&TypeOf<BaseSlotDataSTO>(), &dataType};
    return options;
}

// The row, the bet's multiplier, the battle, the side bet, the machine's own parameters, the token and the lobby.
inline constexpr BackendService<BaseSpinSlotsServiceResponse, std::string, std::int64_t, FieldOrNull, int, FieldOrNull, SecretField,
                                std::string_view>
    SlotsSpinService{"slotsService", "spinV2"};
// The row, the battle, the bet's multiplier and the lobby.
inline constexpr BackendService<RequestNewGameServiceResponse, std::string, FieldOrNull, std::int64_t, std::string_view>
    RequestNewGameService{"slotsService", "requestNewGameV2"};
inline constexpr BackendService<RequestResumeGameServiceResponse> RequestResumeGameService{"slotsService", "requestResumeGame"};
inline constexpr BackendService<RequestResumeGameServiceResponse> RequestResumeCompetitiveGameService{"slotsService",
                                                                                                      "requestResumeCompetitiveGame"};
inline constexpr BackendService<BaseServiceResponse> CancelResumeGameService{"slotsService", "cancelResumeGameSession"};
// The row, the bet's multiplier, the offer, the side bet, the machine's own parameter and the lobby.
inline constexpr BackendService<PurchaseFreeGameServiceResponse, std::string, std::int64_t, int, int, FieldOrNull, std::string_view>
    PurchaseFreeGameService{"slotsService", "purchaseFreeGameV2"};

}
