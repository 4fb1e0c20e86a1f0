/*
 * Runs the development backend in the test's own process and records what the client sends to it.
 * `Start` creates a core and mounts it under the host name; `Kill` drops the core, and a later
 * `Start` builds a new one from the same options. The recorded requests belong to this object and
 * not to the core, so they outlast a restart. `WithRows` prepares changed configurations as text.
 */
#include "tests/support/TestBackend.h"
#include "backend/Call.h"
#include "engine/core/JsonScanner.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"
#include "engine/net/InProcess.h"
#include "framework/services/gateway/BatchRecords.h"
#include <algorithm>

namespace Com::Velquor {

std::string WithRows(std::string_view configuration, const JsonValue& rows) {
    std::string json = "{";
    json.reserve(configuration.size() + 10'000);
    const auto write = [&](std::string_view name, std::string_view table) {
        // A size above 1 means that a table already follows the opening brace, so a comma is
        // needed.
        json.append(json.size() > 1 ? ",\"" : "\"").append(name).append("\":").append(table);
    };
    const auto tables = SplitJson(configuration);
    // Tables that don't change are copied as text, without being parsed.
    for (const auto& [name, text] : tables)
        if (!rows.Contains(name)) write(name, text);
    for (const auto& [name, added] : rows.Members()) {
        // A list without rows leaves `known` null, so the table starts as an empty array and is
        // written like that. The same happens for a name that the configuration lacks, which adds
        // a new table.
        const std::string_view* known = added.Items().IsEmpty() ? nullptr : tables.Find(name);
        JsonValue table = known ? JsonValue::Parse(*known) : JsonValue::Array();
        for (const JsonValue& row : added.Items()) {
            const auto hasId = [&](const JsonValue& other) { return other["Id"] == row["Id"]; };
            // A replaced row keeps its position, and a new one goes to the end. Ids 1, 2 with rows
            // 2, 3 give 1, the new 2, 3.
            if (const int at = std::as_const(table).Items().FindIndex(hasId); at >= 0) table.Items()[at] = row;
            else table.Add(row);
        }
        write(name, table.ToText());
    }
    return std::move(json += '}');
}

TestBackend::TestBackend(std::string cookedFolder, std::string dataFolder)
    : options{HostName, std::move(dataFolder), std::move(cookedFolder)} {
    Start();
}

void TestBackend::Start() {
    core = Create<Server::BackendCore>(options);
    // With each batch of requests, the features read their tables. So there must be a configuration, even if it is empty.
    if (!Files::FolderExists(options.cookedFolder + "/cdn/ClientConfigs")) core->Config().Use("{}");
    InProcess::Mount(HostName, Ref<IHost>(this, core->GetWatch())); // after `Kill` this reference is empty, so requests fail
}

JsonValue TestBackend::Table(const std::string& name) const { return JsonValue::Parse(SplitJson(core->Config().Text())[name]); }

void TestBackend::Kill() {
    // From here until `Start`, `Core` and the methods that use it must not be called. The recorded
    // requests can still be read.
    core = nullptr;
    Creation::FreeRetired(); // closes the data file, which the next core may need at once
}

Server::Player& TestBackend::AddPlayer(const std::string& id, std::int64_t secret) const {
    Server::Player& player = Server::Call(*core).CreatePlayer(id, secret);
    // The player is created outside of any request, so the change is committed here.
    core->Store().Commit();
    core->SetLatestPlayerId(id);
    return player;
}

int TestBackend::CountRequests(std::string_view part) const {
    // Counts requests, not occurrences. Only the body is unescaped, so `part` must be given in
    // plain form to match there.
    return int(std::ranges::count_if(
        requests, [&](const HttpRequest& request) { return Text::Contains(request.url + Url::Unescape(request.body), part); }));
}

List<List<std::string>> TestBackend::Batches() const {
    List<List<std::string>> batches;
    for (const HttpRequest& request : requests)
        if (const FormFields form = Url::DecodeForm(request.body); form.Contains("batch"))
            batches.Add(Text::Split(form["batch"], Pelmont::BatchDelimiter));
    return batches;
}

}
