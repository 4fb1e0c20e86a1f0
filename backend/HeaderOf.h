#pragma once
#include "engine/net/Http.h"

namespace Com::Velquor::Server {

// The header's value, or an empty text if the request has no such header. Upper and lower case in `name` don't matter.
std::string HeaderOf(const HttpRequest& request, std::string_view name);

}
