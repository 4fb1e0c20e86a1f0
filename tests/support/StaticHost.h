#pragma once
#include "engine/net/InProcess.h"

namespace Com::Velquor::Pelmont {

// A server inside the process that answers with `files`, or with 404, and keeps all requests.
class StaticHost : public Object, public IHost {
public:
    explicit StaticHost(const std::string& hostName) { InProcess::Mount(hostName, this); }

    // The text of each reply, by the path of the request, such as "/config_2".
    Dictionary<std::string, std::string> files;
    List<HttpRequest> requests;
    double delaySeconds = 0;

private:
    HostReply OnRequest(const HttpRequest& request) override {
        requests.Add(request);
        return {.status = files.Contains(request.url) ? 200 : 404, .body = files.Get(request.url), .delaySeconds = delaySeconds};
    }
    bool AcceptsSocket(const std::string&) override { return false; }
    void OnSocketOpened(Ptr<ISocketPeer>, const std::string&) override {}
    void OnSocketMessage(ISocketPeer&, const std::string&, bool) override {}
    void OnSocketClosed(ISocketPeer&) override {}
    void OnTick() override {}
};

}
