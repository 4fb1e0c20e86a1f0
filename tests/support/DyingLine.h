#pragma once
#include "tests/support/Meddler.h"

namespace Com::Velquor {

// A line whose open sockets can die without a word: nothing gets through any more, and neither side is told. New ones work.
struct DyingLine : Meddler {
    struct Wire : Object, ISocketPeer {
        explicit Wire(Ptr<ISocketPeer> client) : client(std::move(client)) {}
        void Send(std::string data, bool isText) override {
            if (!isDeaf) client->Send(std::move(data), isText);
        }
        void Close(std::string reason) override {
            if (!isDeaf) client->Close(std::move(reason));
        }

        Ptr<ISocketPeer> client;
        bool isDeaf = false, isMute = false; // the client
    };

    explicit DyingLine(IHost& backend) : Meddler(backend) { StepIn(); }

    // The last words of the client may still arrive.
    void Die(bool isMute = true) {
        for (const Ptr<Wire>& wire : wires) wire->isDeaf = true, wire->isMute = isMute;
    }

    void OnSocketOpened(Ptr<ISocketPeer> peer, const std::string& target) override {
        backend.OnSocketOpened(wires.Add(Create<Wire>(std::move(peer))), target);
    }
    void OnSocketMessage(ISocketPeer& peer, const std::string& data, bool isText) override {
        if (const Ptr<Wire> wire = WireOf(peer); !wire->isMute) backend.OnSocketMessage(*wire, data, isText);
    }
    void OnSocketClosed(ISocketPeer& peer) override {
        const Ptr<Wire> wire = WireOf(peer);
        wires.Remove(wire);
        backend.OnSocketClosed(*wire);
    }

private:
    Ptr<Wire> WireOf(const ISocketPeer& peer) const {
        return wires.Find([&](const Ptr<Wire>& wire) { return wire->client.Get() == &peer; });
    }

    List<Ptr<Wire>> wires;
};

}
