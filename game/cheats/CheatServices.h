#pragma once
#include "framework/services/gateway/BaseRemoteService.h"
#include "game/Corvane.h"

// The backend's calls for testers.
namespace Com::Velquor::Corvane {

class HolidayEventCheatService : public BaseRemoteService<BaseServiceResponse> {
protected:
    HolidayEventCheatService(const char* method, ServiceField value, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
        : BaseRemoteService("holidayEventCheatService", method, {.addPlayerId = true, .values = {value}}, onSuccess, onFail) {}
};

struct SetCurrentHolidayCalendarDate : HolidayEventCheatService {
    SetCurrentHolidayCalendarDate(const std::string& date, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
        : HolidayEventCheatService("setCurrentHolidayCalendarDate", date, onSuccess, onFail) {}
};

struct SetHolidayCalendarClaimCount : HolidayEventCheatService {
    SetHolidayCalendarClaimCount(int count, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
        : HolidayEventCheatService("setCalendarClaimCount", count, onSuccess, onFail) {}
};

struct ClearHolidayCalendarClaimForDay : HolidayEventCheatService {
    ClearHolidayCalendarClaimForDay(const std::string& date, RemoteServiceCallback onSuccess, RemoteServiceCallback onFail)
        : HolidayEventCheatService("clearCalendarClaimForDay", date, onSuccess, onFail) {}
};

struct LoadMacrosCheatServiceResponse : BaseServiceResponse {
    List<std::string> MacrosKeysArr;

    FIELDS(LoadMacrosCheatServiceResponse, BaseServiceResponse, MacrosKeysArr)
};

struct ProcessRaffleResponse : BaseServiceResponse {
    Dictionary<std::string, int> Winners; // by player id

    FIELDS(ProcessRaffleResponse, BaseServiceResponse, Winners)
};

}
