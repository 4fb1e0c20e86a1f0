#include "backend/BackendCore.h"
#include "backend/Printable.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include <filesystem>

// What the backend serves beside the gateway: the environment description, the CDN, and two routes for the client's logger. One takes log
// messages, the other returns the player's country and city.
namespace Com::Velquor::Server {
namespace {

HostReply Environment(BackendCore& core, const RouteRequest& request) {
    constexpr std::string_view extension = ".json";
    if (!request.path.ends_with(extension)) return {.status = 404};
    return {.body = JsonValue::Object({{"Version", request.path.substr(0, request.path.size() - extension.size())},
                                       {"Gateway", core.GatewayUrl()},
                                       {"Cdn", JsonValue::Array({core.CdnUrl()})},
                                       {"LoggerGateway", core.RootUrl() + "logger/"},
                                       {"AllowDetailedLogToServer", true},
                                       {"MaxLogToServerErrorCount", 50}})
                        .ToText()};
}

// Reads a file in `folder`. A path that leads out of it, by ".." or by a symbolic link, gives nothing.
std::optional<std::string> ReadBelow(const std::string& folder, const std::string& path) {
    if (!Files::IsSafePath(path)) return std::nullopt;
    std::error_code error;
    const std::string root = std::filesystem::canonical(folder, error),
                      file = std::filesystem::canonical(Files::Combine(folder, path), error);
    if (error || !file.starts_with(root + "/") || !std::filesystem::is_regular_file(file, error)) return std::nullopt;
    return Files::Read(file);
}

HostReply CdnFile(BackendCore& core, const RouteRequest& request) {
    std::optional<std::string> bytes = ReadBelow(core.CdnFolder(), Url::Unescape(request.path));
    if (!bytes) return {.status = 404};
    return {.body = std::move(*bytes), .contentType = request.path.ends_with(".json") ? "application/json" : "application/octet-stream"};
}

HostReply ClientLog(BackendCore& core, const RouteRequest& request) {
    FormFields form = Url::DecodeForm(request.http.body);
    const std::string player = form.Ensure("PID");
    const List<std::string> entries = Text::Split(form.Ensure("logs"), "@!@"), types = Text::Split(form.Ensure("types"), "@!@");
    if (const auto print = core.Options().print)
        for (int i = 0; i < std::min(entries.Count(), types.Count()); ++i)
            print(Printable(Format("client {0} {1}: {2}", player, types[i], entries[i])));
    return {.body = "{}"};
}

HostReply Location(BackendCore&, const RouteRequest&) {
    return {.body = R"({"ip":"127.0.0.1","country_name":"Development","region_name":"Loopback","city":"Localhost"})"};
}

const Route routes[] = {{"GET", "/Environment/", Environment},
                        {"GET", "/cdn/", CdnFile},
                        {"POST", "/logger/clientLogger/log", ClientLog},
                        {"GET", "/location", Location}};

}
}
