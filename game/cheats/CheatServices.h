/*
 * Describes backend requests as constants, each made of a service name, a method name and a
 * function that wraps the values to send. The template argument fixes the type of the value, so a
 * wrong one fails to compile. Two response types add their own data to the base response.
 */
#pragma once
#include "game/data/gateway/BackendService.h"

// Requests to the backend that only testers' commands send.
namespace Com::Velquor::Corvane {

// Adds the player's id to the values and leaves the other settings of `ServiceFields` at their
// defaults.
inline ServiceFields WithPlayerOnly(List<ServiceField> values) { return {.addPlayerId = true, .values = std::move(values)}; }

// These requests expect no data beyond the base response, so only the type of the sent field
// varies.
template <class Field> using HolidayEventCheatService = BackendService<BaseServiceResponse, Field>;

inline constexpr HolidayEventCheatService<std::string> SetCurrentHolidayCalendarDate{"holidayEventCheatService",
                                                                                     "setCurrentHolidayCalendarDate", WithPlayerOnly};
inline constexpr HolidayEventCheatService<int> SetHolidayCalendarClaimCount{"holidayEventCheatService", "setCalendarClaimCount",
                                                                            WithPlayerOnly};
inline constexpr HolidayEventCheatService<std::string> ClearHolidayCalendarClaimForDay{"holidayEventCheatService",
                                                                                       "clearCalendarClaimForDay", WithPlayerOnly};

struct LoadMacrosCheatServiceResponse : BaseServiceResponse {
    List<std::string> MacrosKeysArr;

    FIELDS(LoadMacrosCheatServiceResponse, BaseServiceResponse, MacrosKeysArr)
};

struct ProcessRaffleResponse : BaseServiceResponse {
    Dictionary<std::string, int> Winners;

    FIELDS(ProcessRaffleResponse, BaseServiceResponse, Winners)
};

}
