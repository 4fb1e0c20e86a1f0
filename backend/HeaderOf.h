#pragma once
#include "engine/net/Http.h"

namespace Com::Velquor::Server {

// Ignores the name's case; empty when the request has none.
std::string HeaderOf(const HttpRequest& request, std::string_view name);

}
