#pragma once
#include "engine/core/text/Text.h"
#include "engine/net/InProcess.h"
#include "tests/support/TestBackend.h"

#include <functional>

namespace Com::Velquor {

// Stands between the client and the backend, and lets `spoil` change each service's reply that passes.
struct Meddler : Object, IHost {
    explicit Meddler(IHost& backend) : backend(backend) {}

    void StepIn() { InProcess::Mount(TestBackend::HostName, this); }

    HostReply OnRequest(const HttpRequest& request) override {
        HostReply reply = backend.OnRequest(request);
        if (!spoil || !Text::Contains(reply.body, "BatchResponses")) return reply;
        JsonValue batch = JsonValue::Parse(reply.body);
        for (JsonValue& text : batch.Ensure("BatchResponses").Items()) {
            JsonValue answer = JsonValue::Parse(text.AsText());
            spoil(answer);
            text = answer.ToText();
        }
        reply.body = batch.ToText();
        return reply;
    }
    bool AcceptsSocket(const std::string& target) override { return backend.AcceptsSocket(target); }
    void OnSocketOpened(Ptr<ISocketPeer> peer, const std::string& target) override { backend.OnSocketOpened(peer, target); }
    void OnSocketMessage(ISocketPeer& peer, const std::string& data, bool isText) override { backend.OnSocketMessage(peer, data, isText); }
    void OnSocketClosed(ISocketPeer& peer) override { backend.OnSocketClosed(peer); }
    void OnTick() override { backend.OnTick(); }

    IHost& backend;
    std::function<void(JsonValue& answer)> spoil;
};

}
