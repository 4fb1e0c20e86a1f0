#pragma once
#include "engine/core/Fields.h"

namespace Com::Velquor::Pelmont {

// The result codes that the batch protocol itself knows; the game adds its own.
struct BaseServiceErrorCodes {
    static constexpr int SUCCESS_CODE = 0, GENERAL_ERROR = 1, NOT_AUTHORIZED = 11, MAINTENANCE = 13, BATCH_ENTRY_ERROR = 30,
                         OUT_OF_DATE_GAME_VERSION = 40, OUT_OF_DATE_GAME_CONFIG_VERSION = 41, GAME_CONFIG_VERSION_NOT_FOUND = 42;
};

// What every reply of the backend begins with.
struct BaseServiceResponse {
    virtual ~BaseServiceResponse() = default;
    virtual bool IsSuccessful() const { return ResultCode == BaseServiceErrorCodes::SUCCESS_CODE; }

    int ResultCode = 0;
    std::string ErrorMsg;
    std::string CustomParam;

    FIELDS(BaseServiceResponse, void, ResultCode, ErrorMsg, CustomParam)
};

using IServiceResponse = BaseServiceResponse;

}
