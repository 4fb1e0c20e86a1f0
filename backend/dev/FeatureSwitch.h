#pragma once
#include "backend/dev/DevCommand.h"

namespace Com::Velquor::Server {

// A feature that the developer's console can switch off for all players, by the feature's own command or together with all others:
//
//     const FeatureSwitch puzzleSwitch("puzzle"); // "puzzle off", "features off"
class FeatureSwitch : public Registered<FeatureSwitch> {
public:
    explicit FeatureSwitch(const char* name) : name(name) {}

    bool IsOff(const Call& call) const;
    // Switches the feature if the word is "on" or "off". Returns false for any other word.
    bool TryTurn(const Call& call, std::string_view word) const;

    const std::string name;
};

// A command that does nothing but switch a feature on or off: `DevCommand("luck <on|off>", SwitchFeature<luckSwitch>)`.
template <const FeatureSwitch& Feature> std::string SwitchFeature(Call& call, const DevCommand::Words& words) {
    if (!Feature.TryTurn(call, words[0])) Throw("Say on or off");
    return "ok";
}

}
