#pragma once

#include "tools/cook/art/Formula.h"

#include <map>

namespace Com::Velquor::Cook {

// The functions for colours, gradients and blurs that the formulas of art files can call. Gradients and blurs are SVG elements, which
// `Definitions` returns.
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
