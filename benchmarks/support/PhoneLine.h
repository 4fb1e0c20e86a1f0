#pragma once
#include <cstdint>
#include <memory>
#include <string>

namespace Com::Velquor {

// A phone's line to a server on this machine: 2 Mbit/s for all connections together, and an answer takes 0.3 s. A new connection needs two
// trips before its first request, as with https. A thread carries the bytes.
class PhoneLine {
public:
    explicit PhoneLine(int serverPort);
    ~PhoneLine();

    // Where the phone finds the server.
    std::string Authority() const;
    // Down to the phone, so far.
    double Megabytes() const;
    // Ends all connections, as when the game ends.
    void Break();

private:
    struct Carrier;
    std::unique_ptr<Carrier> carrier;
};

}
