#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// What the developer's console can switch off for all players, by the command of its name or together with all others:
//
//     const FeatureSwitch puzzleSwitch("puzzle"); // "puzzle off", "features off"
class FeatureSwitch : public Registered<FeatureSwitch> {
public:
    explicit FeatureSwitch(const char* name) : name(name) {}

    bool IsOff(const Call& call) const;
    // For the words "on" and "off"; false for any other.
    bool TryTurn(const Call& call, std::string_view word) const;

    const std::string name;
};

}
