#pragma once
#include "engine/net/IHost.h"
#include <chrono>
#include <memory>

namespace Com::Velquor::Server {

// Serves HTTP and web sockets on a port of 127.0.0.1. It has no thread of its own: requests are answered only while `RunFor` runs.
class HttpServer {
public:
    explicit HttpServer(int port = 0); // 0: a free one. Throws when the port is taken.
    ~HttpServer();

    int Port() const;
    std::string Authority() const { return "127.0.0.1:" + std::to_string(Port()); }

    // Serves requests for that long, then calls `host.OnTick`. `host` must be the same in every call, as open connections refer to it.
    void RunFor(IHost& host, std::chrono::milliseconds time);

private:
    struct Listener;
    std::unique_ptr<Listener> listener;
};

}
