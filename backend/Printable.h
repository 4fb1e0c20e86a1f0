#pragma once
#include <string>
#include <string_view>

namespace Com::Velquor::Server {

// Makes a client's text safe to print on the terminal: control characters are spelt out, and all lines but the first are indented, so that
// none looks like a line of the backend's own.
std::string Printable(std::string_view text);

}
