#include "tests/support/TestBackend.h"
#include "backend/Call.h"
#include "engine/core/text/Text.h"
#include "engine/net/InProcess.h"
#include "framework/services/gateway/BatchRecords.h"
#include <algorithm>

namespace Com::Velquor {

TestBackend::TestBackend(std::string cookedFolder, std::string dataFolder)
    : options{HostName, std::move(dataFolder), std::move(cookedFolder)} {
    Start();
}

void TestBackend::Start() {
    core = Create<Server::BackendCore>(options);
    if (options.cookedFolder.empty()) core->Config().Use(JsonValue::Object({})); // no tables, for the features that look into them unasked
    InProcess::Mount(HostName, Ref<IHost>(this, core->GetWatch()));              // connections last only as long as this core
}

void TestBackend::Kill() { core = nullptr; }

Server::Player& TestBackend::AddPlayer(const std::string& id, std::int64_t secret) const {
    Server::Player& player = Server::Call(*core).CreatePlayer(id, secret);
    core->Store().Commit();
    core->SetLatestPlayerId(id);
    return player;
}

int TestBackend::CountRequests(std::string_view part) const {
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
