#include "backend/dev/FeatureSwitch.h"

namespace Com::Velquor::Server {
namespace {

struct SwitchedOff {
    List<std::string> Features;

    FIELDS(SwitchedOff, void, Features)
};

const DevCommand allSwitches("features <on|off>", [](Call& call, const DevCommand::Words& words) {
    for (const FeatureSwitch* each : FeatureSwitch::All())
        if (!each->TryTurn(call, words[0])) Throw("Say on or off");
    return std::string("ok");
});

}

bool FeatureSwitch::IsOff(const Call& call) const { return call.Core().Store().Shared().Peek<SwitchedOff>().Features.Contains(name); }

bool FeatureSwitch::TryTurn(const Call& call, std::string_view word) const {
    if (word != "on" && word != "off") return false;
    List<std::string>& off = call.Core().Store().Shared().Get<SwitchedOff>()->Features;
    off.Remove(name);
    if (word == "off") off.Add(name);
    return true;
}

}
