#pragma once
#include "engine/net/Http.h"

namespace Com::Velquor::Server {

// By which a client that has lost the answer sends its request again.
inline constexpr std::string_view RequestIdHeader = "X-Request-ID";

// Ignores the name's case; empty when the request has none.
std::string HeaderOf(const HttpRequest& request, std::string_view name);

}
