#include "backend/HeaderOf.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server {

std::string HeaderOf(const HttpRequest& request, std::string_view name) {
    return request.headers.Find([&](const HttpHeader& header) { return Text::EqualsIgnoreCase(header.name, name); }).value;
}

}
