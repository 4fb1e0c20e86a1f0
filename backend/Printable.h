#pragma once
#include <string>
#include <string_view>

namespace Com::Velquor::Server {

// A client's text as it may reach the terminal: control characters are spelt out, and further lines are indented so that none can pass
// for a line of the backend's.
std::string Printable(std::string_view text);

}
