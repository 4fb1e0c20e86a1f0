#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// What the developer's console can switch off for all players has a class of its own below this one, by whose name that is stored.
struct FeatureSwitch {
    bool IsOff = false;

    FIELDS(FeatureSwitch, void, IsOff)
};

template <class Switch> bool IsSwitchedOff(const Call& call) { return call.Core().Store().Shared().Peek<Switch>().IsOff; }

// For the words "on" and "off"; false for any other.
template <class Switch> bool TrySwitch(const Call& call, std::string_view word) {
    if (word != "on" && word != "off") return false;
    call.Core().Store().Shared().Get<Switch>()->IsOff = word == "off";
    return true;
}

}
