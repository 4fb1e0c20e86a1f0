#include "backend/dev/DevCommand.h"
#include "engine/core/text/Text.h"
#include <set>

namespace Com::Velquor::Server {
namespace {

// Whether a web page has sent the request, as any page could make the developer's browser send commands to this port. The request then has
// an `Origin` header, or it names another host than this one.
bool IsFromWebPage(const BackendCore& core, const HttpRequest& request) {
    const std::string& own = core.Options().authority;
    return request.headers.Any([&](const HttpHeader& header) {
        if (!Text::EqualsIgnoreCase(header.name, "Host")) return Text::EqualsIgnoreCase(header.name, "Origin");
        return header.value != own && !Text::EqualsIgnoreCase(header.value, Text::Replace(own, "127.0.0.1", "localhost"));
    });
}

// Runs a developer's command. It stands in the address, as in "/dev/fail/13", or in the body, as "fail 13".
const Route commandRoute("POST", "/dev/", [](BackendCore& core, const RouteRequest& request) -> HostReply {
    if (IsFromWebPage(core, request.http)) return {.status = 403, .body = "Web pages give no commands\n", .contentType = "text/plain"};
    std::string line;
    for (const std::string& word : Text::Split(request.path, '/')) line += Url::Unescape(Text::Replace(word, "+", "%2b")) + " ";
    const std::string* playerId = request.query.Find("playerId");
    try {
        return {.body = core.Command(line + request.http.body, playerId ? *playerId : "") + "\n", .contentType = "text/plain"};
    } catch (const std::exception& refusal) {
        return {.status = 400, .body = std::string(refusal.what()) + "\n", .contentType = "text/plain"};
    }
});

const DevCommand help("help", [](Call&, const DevCommand::Words&) {
    std::set<std::string_view> usages;
    for (const DevCommand* command : DevCommand::All()) usages.insert(command->usage);
    return Text::Join(usages, "\n");
});

}
}
