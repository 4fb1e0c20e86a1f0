#pragma once

namespace Com::Velquor::Pelmont {

// Names that several files use: of analytics events (AE_), of their texts (AT_) and of their numbers (ME_).
struct BaseAnalyticsDataConstants {
    static constexpr const char* AE_ServerResponseError = "server_response_error";
    static constexpr const char* AT_Email = "email";
    static constexpr const char* ME_GameFps = "game_fps";
};

}
