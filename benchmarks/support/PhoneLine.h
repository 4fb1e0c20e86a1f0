#pragma once
#include <cstdint>
#include <memory>
#include <string>

namespace Com::Velquor {

// A phone's slow line to a server on this computer: 2 Mbit/s for all connections together, and 0.3 s there and back. A new connection waits
// two such trips before its first request, as with https. A thread carries the bytes.
class PhoneLine {
public:
    explicit PhoneLine(int serverPort);
    ~PhoneLine();

    // The "host:port" at which the phone reaches the server through this line.
    std::string Authority() const;
    // How much the phone has downloaded so far.
    double Megabytes() const;
    // Ends all connections, as when the game ends.
    void Break();

private:
    struct Carrier;
    std::unique_ptr<Carrier> carrier;
};

}
