#pragma once
#include "engine/core/text/Text.h"
#include "engine/net/InProcess.h"
#include "tests/support/TestBackend.h"

#include <functional>

namespace Com::Velquor {

// Stands between the client and the backend. `spoil` can change each reply of a service, `garble` each socket message to the client, and
// `KillSockets` breaks the sockets without telling either side.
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
    void OnSocketOpened(Ptr<ISocketPeer> peer, const std::string& target) override {
        backend.OnSocketOpened(lines.Add(Create<Line>(this, std::move(peer))), target);
    }
    void OnSocketMessage(ISocketPeer& peer, const std::string& data, bool isText) override {
        const Ptr<Line> line = LineTo(peer);
        if (!line || !line->isMute) backend.OnSocketMessage(line ? *line : peer, data, isText);
    }
    void OnSocketClosed(ISocketPeer& peer) override {
        const Ptr<Line> line = LineTo(peer);
        backend.OnSocketClosed(line ? *line : peer);
        lines.Remove(line);
    }
    void OnTick() override { backend.OnTick(); }

    // Lets nothing more through the open sockets, without telling either side. New sockets work. If not `isMute`, the client's messages
    // still arrive.
    void KillSockets(bool isMute = true) {
        for (const Ptr<Line>& line : lines) line->isDeaf = true, line->isMute = isMute;
    }

    IHost& backend;
    std::function<void(JsonValue& answer)> spoil;
    std::function<void(std::string& message)> garble;

private:
    struct Line : ISocketPeer {
        Line(Ref<Meddler> meddler, Ptr<ISocketPeer> peer) : meddler(std::move(meddler)), peer(std::move(peer)) {}
        void Send(std::string data, bool isText) override {
            if (isDeaf) return;
            if (isText && meddler && meddler->garble) meddler->garble(data);
            peer->Send(std::move(data), isText);
        }
        void Close(std::string reason) override {
            if (!isDeaf) peer->Close(std::move(reason));
        }

        const Ref<Meddler> meddler;
        const Ptr<ISocketPeer> peer;
        bool isDeaf = false, isMute = false; // the client receives nothing; what it sends is lost
    };

    // The `Line` between this socket of the client and the backend. Empty if the socket was opened before `StepIn`.
    Ptr<Line> LineTo(const ISocketPeer& peer) const {
        return lines.Find([&](const Ptr<Line>& line) { return line->peer.Get() == &peer; });
    }

    List<Ptr<Line>> lines;
};

}
