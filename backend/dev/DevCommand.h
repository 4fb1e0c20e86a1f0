#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// A command of the developer's console, defined in its feature's file. It gets the words after its name and returns the answer's text.
// It refuses by throwing, as a missing word does; the answer is then the reason and its usage.
struct DevCommand : Registered<DevCommand> {
    using Words = List<std::string>;
    using Run = std::string (*)(Call&, const Words&);

    // The usage starts with the command's name: "delay <ms>".
    DevCommand(const char* usage, Run run) : usage(usage), run(run) {}
    std::string_view Name() const { return usage.substr(0, usage.find(' ')); }

    std::string_view usage;
    Run run;
};

}
