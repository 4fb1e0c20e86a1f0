#pragma once

#include "tools/cook/art/Formula.h"

#include <map>

namespace Com::Velquor::Cook {

// The functions of formulas that make colours, gradients and blurs. It keeps the definitions that their results refer to.
class Paints {
public:
    ArtValue Call(std::string_view name, const std::vector<ArtValue>& arguments);
    const std::string& Definitions() const { return definitions; }

private:
    std::string Define(const std::string& element, const std::string& rest);

    std::map<std::string, std::string> ids;
    std::string definitions;
};

}
