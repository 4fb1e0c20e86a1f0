#pragma once
#include "engine/core/Dictionary.h"
#include <string>
#include <string_view>

namespace Com::Velquor {

// The named values of a query or a form, unescaped.
using FormFields = Dictionary<std::string, std::string>;

namespace Url {

// The parts of an address such as "wss://example.test:8443/chat?room=1".
struct Parts {
    std::string scheme; // lower case
    std::string host;
    std::string port;   // the scheme's usual port if the address names none
    std::string target; // path and query; starts with "/"
};
Parts Split(std::string_view url);

// Escapes a text for a web address: letters, digits and ()*-._~ stay, and every other byte becomes %xx in lower case.
std::string Escape(std::string_view text);
// Reverses `Escape`, and turns "+" into a blank. A broken escape such as "%x" stays as it is.
std::string Unescape(std::string_view text);

std::string EncodeForm(const FormFields& fields);
FormFields DecodeForm(std::string_view text);

// The address as it may be logged or reported: passwords and the query values of secrets, tokens and signatures become "***".
std::string Mask(std::string_view url);
inline constexpr const char* Masked = "***";

}
}
