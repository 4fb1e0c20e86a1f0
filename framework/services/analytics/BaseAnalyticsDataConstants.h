#pragma once

namespace Com::Velquor::Pelmont {

// The texts that the catalogue of events and the wrappers must agree on: AE_ an event, AT_ a text's key, ME_ a measure's key.
// A text that only the catalogue uses is written there, where the event is built.
struct BaseAnalyticsDataConstants {
    static constexpr const char* AE_ServerResponseError = "server_response_error";
    static constexpr const char* AT_Email = "email";
    static constexpr const char* ME_GameFps = "game_fps";
};

}
